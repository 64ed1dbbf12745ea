using Skarn.Sim;

namespace Skarn.Client;

/// <summary>
/// The base of what covers the screen while the scene of a battle is loaded. It opens and closes itself: <see cref="LoadingWindow"/>
/// before a battle of two camps, <see cref="VantriLoadingWindow"/> before all others.
/// </summary>
public abstract class BattleLoadingWindow : Window
{
    static bool m_LoadingFinish;

    public Label? tipsText;
    /// <summary>The player's scene is there.</summary>
    public EventList loadingEnd = new();

    /// <summary>A group of texts, of which one is shown, below how the battle is won.</summary>
    protected abstract string Tips { get; }

    public static void Initialize()
    {
        SceneLoadManager.sceneLoadStart += static scene =>
        {
            if (!GameManager.IsBattleScene(scene)) return;
            SceneLoadManager.SetStartWaiting(true);
            m_LoadingFinish = false;
            CoroutineHandler.StartStaticCoroutine(HoldUntilCovered());
        };
        SceneLoadManager.sceneLoadFinish += static scene => m_LoadingFinish |= GameManager.IsBattleScene(scene);
    }

    /// <summary>The scene waits until the window covers it, but not for a window that cannot be had.</summary>
    static Steps HoldUntilCovered()
    {
        yield return CoroutineHandler.StartStaticCoroutine(Open());
        SceneLoadManager.SetStartWaiting(false);
    }

    static Steps Open() => WindowDatabase.LoadWindow(GameManager.Instance.matchType == BattleType.VantriCamp ? nameof(LoadingWindow) : nameof(VantriLoadingWindow), static window =>
    {
        // The player may have left the battle meanwhile, and nothing would take it away at home.
        if (GameManager.Instance.curState >= GameState.EnterBattle) window.Show();
    });

    /// <summary>For a load that has begun before: the window went with the game's former state.</summary>
    public static void CoverAgain() => CoroutineHandler.StartStaticCoroutine(Open());

    protected override void OnShow()
    {
        AudioMixerManager.TransitionTo("Loading", 0);
        if (TextDatabase.current.GetAllTexts(Tips) is not { Length: > 0 } tips) return;
        var goal = TextManager.GetText($"{GameManager.Instance.matchType}Tip");
        tipsText?.text = $"{goal}<br>{TextManager.GetText(tips[Random.Shared.Next(tips.Length)])}";
    }

    protected override void OnClose() => AudioMixerManager.TransitionTo("Normal", 0);

    protected void CloseWhenPlaying()
    {
        if (m_LoadingFinish && GameManager.Instance.curState == GameState.InBattle) Close();
    }
}
