namespace Skarn.Client;

/// <summary>The root of a small 3D set behind the lobby's windows. It hides until somebody enters it.</summary>
public sealed class Stage : Component
{
    const int NotEntered = -1;

    /// <summary>What happens when the stage is entered or left by an entrance.</summary>
    public Entrance[] onEnters = [], onExits = [];
    /// <summary>Where somebody who is shown stands.</summary>
    public Node? startPosition;
    /// <summary>What the stage itself can do, by name.</summary>
    public ActionData[] m_Actions = [];

    [Authored]
    public sealed class Entrance
    {
        public int id;
        public EventList behaviour = new();
    }

    [Authored]
    public sealed class ActionData
    {
        public string key = "";
        public Director? director;
    }

    public int curId { get; private set; } = NotEntered;

    protected override void OnCreated() => Node.Active = false;

    /// <summary>By one entrance after another the stage changes; by the same one it only comes back.</summary>
    public void Enter(int id)
    {
        if (id != curId)
        {
            Raise(onExits);
            curId = id;
            Raise(onEnters);
        }
        Node.Active = true;
    }

    public void Exit()
    {
        Raise(onExits);
        curId = NotEntered;
        Node.Active = false;
    }

    void Raise(Entrance[] entrances) => Array.Find(entrances, entrance => entrance.id == curId)?.behaviour.Raise();

    /// <summary>
    /// The callback hears of every later end of this action until it takes itself off. An action that the stage does not have ends at once,
    /// without a director.
    /// </summary>
    public void PlayAction(string key, Action<Director?>? callback)
    {
        if (Find(key) is not { } director)
        {
            callback?.Invoke(null);
            return;
        }
        director.Stop();
        if (callback != null) director.Stopped += callback;
        director.Play();
    }

    public void StopAction(string key) => Find(key)?.Stop();

    Director? Find(string key) => Array.Find(m_Actions, action => action.key == key)?.director;
}
