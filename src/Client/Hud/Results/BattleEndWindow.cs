namespace Skarn.Client;

/// <summary>The banner over a battle that has ended.</summary>
public sealed class BattleEndWindow : Window
{
    public enum ResultType { end, victory, defeat, flat }

    /// <summary>How a result looks.</summary>
    [Authored]
    public sealed class ResultTypeInfo
    {
        public ResultType type { get; set; }
        public Sprite? behind { get; set; }
        public Sprite? middle { get; set; }
        public Sprite? forward { get; set; }

        /// <summary>Seen with this result only.</summary>
        public Node? words { get; set; }
    }

    public Button? closeButton;
    public Image? behindImage, middleImage, forwardImage;
    public ResultTypeInfo[] resultTypeInfos = [];

    protected override void OnInit() => closeButton?.onClick += Close;

    /// <summary>Ends when the player has closed the banner, or the battle is left.</summary>
    public static Steps ShowWindow(ResultType result)
    {
        BattleEndWindow? window = null;
        WindowDatabase.ShowWindow<BattleEndWindow>(shown =>
        {
            window = shown;
            shown.Play(result);
        });
        while (window is null && GameManager.Instance.curState == GameState.InBattle) yield return null;
        while (window && window.IsShow) yield return null;
    }

    /// <summary>Without a look for the result the template keeps its own.</summary>
    public void Play(ResultType type)
    {
        if (GetResultStyle(type) is not { } style) return;
        behindImage?.sprite = style.behind;
        middleImage?.sprite = style.middle;
        forwardImage?.sprite = style.forward;
        foreach (var other in resultTypeInfos) other.words?.Active = other == style;
    }

    public ResultTypeInfo? GetResultStyle(ResultType type) => Array.Find(resultTypeInfos, style => style.type == type);
}
