namespace Skarn.Client;

/// <summary>All ranks with the player's own among them, and how his former seasons have ended.</summary>
public sealed class HighLadderWindow : Window
{
    readonly HighLadderWindowData m_Data = new();

    /// <summary>The list of the ranks.</summary>
    public ListView ranks = null!;

    protected override void OnInit() => m_Data.BindDataToGameObject(Node);

    protected override void OnShow()
    {
        m_Data.OnShow();
        StartRoutine(ShowOwnRank());
    }

    protected override void OnClose() => m_Data.OnClose();

    /// <summary>A frame later the ranks have their places.</summary>
    Steps ShowOwnRank()
    {
        yield return null;
        if (ranks.content!.Node.Children.ElementAtOrDefault(NetRankInfo.Instance.level) is { } own) ranks.CenterOnItem(own.Get<Rect>());
    }
}
