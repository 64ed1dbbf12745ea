using Skarn.Net;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Covers the screen while the scene of a battle is loaded, with the progress that the room knows of. It opens and closes itself.</summary>
public sealed class VantriLoadingWindow : Window
{
    static bool m_LoadingFinish;

    // The number shown follows its target within a second.
    float m_process, m_oldProcess, p, t;
    bool m_allReady, m_continueServer, first = true;

    public Label text = null!;
    public Label? tipsText;
    public Slider? bar;
    /// <summary>The player's scene is there.</summary>
    public EventList loadingEnd = new();

    public static void Initialize()
    {
        SceneLoadManager.sceneLoadStart += static scene =>
        {
            if (!IsResponsible(scene)) return;
            SceneLoadManager.SetStartWaiting(true);
            m_LoadingFinish = false;
            CoroutineHandler.StartStaticCoroutine(Open());
        };
        SceneLoadManager.sceneLoadFinish += static scene => m_LoadingFinish |= IsResponsible(scene);
    }

    // Not built yet: before a battle of two camps players see how far everybody is.
    static bool IsResponsible(string scene) => GameManager.IsBattleScene(scene) && GameManager.Instance.matchType != BattleType.VantriCamp;

    /// <summary>The scene waits until the window covers it, but not for a window that cannot be had.</summary>
    static Steps Open()
    {
        yield return CoroutineHandler.StartStaticCoroutine(WindowDatabase.LoadWindow(nameof(VantriLoadingWindow), static window => window.Show()));
        SceneLoadManager.SetStartWaiting(false);
    }

    protected override void OnShow()
    {
        AudioMixerManager.TransitionTo("Loading", 0);
        if (TextDatabase.current.GetAllTexts("CampLoading") is { Length: > 0 } tips) tipsText?.text = TextManager.GetText(tips[Random.Shared.Next(tips.Length)]);
        ShowProcess();
    }

    protected override void OnClose()
    {
        if (m_continueServer) SimClientNetManager.Instance.continueProcess -= SetProcess;
        AudioMixerManager.TransitionTo("Normal", 0);
    }

    /// <summary>Never back.</summary>
    public void SetProcess(float process) => m_process = Math.Max(m_process, Math.Min(process, 1));

    protected override void OnFixedStep()
    {
        if (!IsShow) return;
        if (!m_continueServer && !m_allReady && FollowRoom()) return;
        if (NetBattleInfo.Instance.battleState == BattleState.running && !m_continueServer) m_process = SceneLoadManager.Progress;
        Animate();
        if (m_LoadingFinish && GameManager.Instance.curState == GameState.InBattle) Close();
    }

    /// <summary>True when the player has come back into a battle that is on its way: what counts then is how far the battle here is behind.</summary>
    bool FollowRoom()
    {
        var room = NetBattleInfo.Instance;
        if (room.battleRoomInfo == null) return false;
        var self = room.selfPlayerItemInRoom;
        if (first && self is { finish: true })
        {
            if (!SimClientNetManager.Instance.continueServer) return false;
            m_continueServer = true;
            SimClientNetManager.Instance.continueProcess += SetProcess;
            (m_oldProcess, m_process, p, t) = (0, 0, 0, 0);
            return true;
        }
        first = false;
        if (self is { finish: false })
        {
            SetProcess(self.progress / 100f);
            return false;
        }
        m_process = 1;
        m_allReady = true;
        loadingEnd.Raise();
        return false;
    }

    void Animate()
    {
        if (m_process > m_oldProcess)
        {
            m_oldProcess = float.Lerp(p, m_process, Math.Min(t, 1));
            t += Time.FixedDelta;
            ShowProcess();
        }
        else
        {
            (t, p) = (0, m_oldProcess);
        }
    }

    void ShowProcess()
    {
        text.text = ((int)(m_oldProcess * 100)).ToString();
        bar?.value = m_oldProcess;
    }
}
