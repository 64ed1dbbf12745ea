using Skarn.Net;

namespace Skarn.Client;

/// <summary>
/// Leads new players through the lobby. Each guide is a timeline: it says by itself when it can begin, what it points at and
/// when the player has learned it. One runs at a time, also across scenes.
/// </summary>
public sealed class TrainManager : Component
{
    static TrainManager? s_current;

    readonly HashSet<string> m_Targets = [];
    readonly HashSet<string> m_TryStartTrainOnStop = [];
    Director? m_RuningTrain;

    public TrainDatabase? data;

    static TrainManager() => Application.Ended += static () => s_current = null;

    public static TrainManager? current => s_current ? s_current : null;

    protected override void OnCreated()
    {
        if (data == null || current)
        {
            Node.Destroy();
            return;
        }
        s_current = this;
        Node.KeepAcrossScenes();
        GameManager.Instance?.OnGameStateChanged += OnGameStateChanged;
    }

    protected override void OnDestroyed()
    {
        if (GameManager.HasInstance()) GameManager.Instance.OnGameStateChanged -= OnGameStateChanged;
    }

    /// <summary>Who logs in next may be somebody else: the guide of the former player must not be completed for him.</summary>
    void OnGameStateChanged(GameState oldState, GameState newState)
    {
        if (newState >= GameState.Lobby) return;
        m_TryStartTrainOnStop.Clear();
        StopRun();
    }

    // ---- what guides wait for

    public void AddTarget(string? key)
    {
        if (!string.IsNullOrEmpty(key)) m_Targets.Add(key);
    }

    public void RemoveTarget(string? key)
    {
        if (!string.IsNullOrEmpty(key)) m_Targets.Remove(key);
    }

    public bool HasTarget(string? key) => !string.IsNullOrEmpty(key) && m_Targets.Contains(key);

    // ---- what the server remembers

    public static bool IsCompleted(string key) => NetTrainInfo.Instance?.IsTrainComplete(key) == true;
    public static void StartTrain(string key) => NetTrainInfo.Instance?.StartTrain(key);
    public static void CompleteTrain(string key) => NetTrainInfo.Instance?.CompleteTrain(key);

    /// <summary>For developers.</summary>
    public void SetAllTrainsComplete()
    {
        foreach (var guide in data!.trains) CompleteTrain(guide.Name);
    }

    // ---- starting

    public bool IsRunning() => m_RuningTrain;

    /// <summary>Players without a name are asked for it first.</summary>
    public bool CanRun() =>
        !IsRunning() && NetTrainInfo.Instance != null && NetManager.Instance.netMainPlayer is { } player && (string)player.QueryAttr(PlayerAttr.name) != "";

    /// <summary>The first guide that is not complete and can begin now.</summary>
    public void TryStartTrain()
    {
        if (!CanRun()) return;
        if (Array.Find(data!.trains, guide => !IsCompleted(guide.Name) && CheckTrainCondition(guide)) is { } guide) StartRun(guide);
    }

    /// <summary>Also one that is complete.</summary>
    public void StartTrainDirect(string key)
    {
        StopRun();
        if (Array.Find(data!.trains, guide => guide.Name == key) is { } guide && CheckTrainCondition(guide)) StartRun(guide);
    }

    /// <summary>When this guide has ended, another one may begin at once.</summary>
    public void SetTryStartTrainOnStop(string key) => m_TryStartTrainOnStop.Add(key);

    public static bool CheckTrainCondition(TimelineAsset guide) =>
        guide.Tracks.OfType<TrainConditionTrack>().SelectMany(static track => track.Clips).OfType<TrainConditionAsset>().All(static condition => condition.Check());

    void StartRun(TimelineAsset guide)
    {
        var node = new Node(guide.Name);
        node.KeepAcrossScenes();
        m_RuningTrain = node.Add(new Director { Timeline = guide, PlayOnActivation = false });
        m_RuningTrain.Stopped += OnDirectorStop;
        StartTrain(guide.Name);
        m_RuningTrain.Play();
    }

    // ---- ending

    /// <summary>The player knows it already.</summary>
    public void SkipRun()
    {
        if (!m_RuningTrain) return;
        // First, or the next start might choose the same guide again.
        CompleteTrain(m_RuningTrain.Node.Name);
        StopRun();
    }

    void StopRun()
    {
        if (m_RuningTrain) m_RuningTrain.Stop();
    }

    void OnDirectorStop(Director director)
    {
        var key = director.Node.Name;
        director.Node.Destroy();
        m_RuningTrain = null;
        if (Application.IsRunning && m_TryStartTrainOnStop.Contains(key)) TryStartTrain();
    }
}
