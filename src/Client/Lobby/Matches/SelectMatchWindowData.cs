/*
 * Feeds the choice of battles to the screen: it keeps one MatchButtonData for each name in
 * matchTypes, and bindings fetch it by that name. OnShow starts the watch on the player's level,
 * builds the buttons and starts a routine that updates them every 0.1 seconds; OnHide ends both. A
 * click ends in a new team or in the queue.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>A button for each kind of battle, called as the kind.</summary>
public sealed class SelectMatchWindowData : BindableDataProvider
{
    static readonly string[] matchTypes = ["Vantri", "VantriCamp", "VantriDouble", "VantriEscape"];

    readonly List<MatchButtonData> m_Buttons = [];
    readonly PlayerWatch m_Level;
    Routine? m_UpdateCoroutine;

    public SelectMatchWindowData() => m_Level = new(_ => Refresh(), PlayerAttr.level);

    public void OnShow()
    {
        m_Level.Begin();
        Refresh();
        // A second OnShow without OnHide between them would otherwise leave two loops running.
        m_UpdateCoroutine?.Stop();
        m_UpdateCoroutine = CoroutineHandler.StartStaticCoroutine(Update());
    }

    public void OnHide()
    {
        m_Level.End();
        m_UpdateCoroutine?.Stop();
        m_UpdateCoroutine = null;
    }

    public void Refresh()
    {
        m_Buttons.Clear();
        foreach (var type in matchTypes)
        {
            m_Buttons.Add(new(type, OnClickAction));
            SetChanged(type);
        }
        SetChanged("IsReady");
    }

    /// <summary>The server may still have to say what it offers, and time passes.</summary>
    Steps Update()
    {
        while (true)
        {
            foreach (var button in m_Buttons) button.Update();
            SetChanged("IsReady");
            yield return Wait.Seconds(0.1f);
        }
    }

    static void OnClickAction(string battleType)
    {
        if (!NetQueueInfo.Instance.CheckStartQueue(battleType) || NetTeamInfo.Instance.CheckInTeam()) return;
        // A kind with 2 groups of 3 opens a team; 10 groups of 1 go straight to the queue. A kind
        // without an item fails the pattern and is queued too.
        if (NetBattleInfo.Instance.GetBattleItem(battleType) is { groups: >= 2, groupPlayers: >= 2 }) NetTeamInfo.Instance.CreateTeam(battleType);
        else NetQueueInfo.Instance.QueueBattle(battleType);
    }

    public override IBindableDataProvider? GetData(string key) => m_Buttons.Find(button => button.GetString("ID") == key);

    /// <summary>
    /// Exists is false for an empty list, so without the count no buttons at all would pass as
    /// ready.
    /// </summary>
    public override bool GetBool(string key) => key == "IsReady" && m_Buttons.Count > 0 && !m_Buttons.Exists(static button => button.IsWaiting);
}
