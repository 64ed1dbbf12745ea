namespace Skarn.Server;

/// <summary>Shows an object to clients: the whole of it first, then every change. What is stored they hear of only when it is.</summary>
sealed class Mirror
{
    readonly ServerObject _obj;
    readonly MessageWriter _messages;
    readonly List<Connection> _viewers = [];

    public Mirror(ServerObject obj, MessageWriter messages)
    {
        _obj = obj;
        _messages = messages;
        obj.AttributeChanged += change =>
        {
            if (_viewers.Count > 0) Send(messages.Change(obj, change), obj.Type.IsStored(change.attrName));
        };
        obj.RecordChanged += change =>
        {
            if (_viewers.Count > 0 && obj.Type.ShownRecords.Any(record => record.Name == change.recName)) Send(messages.Change(obj, change), obj.Type.IsStored(change.recName));
        };
    }

    /// <summary>Sends something to all who see the object.</summary>
    public void Send(Packet packet, bool whenStored = false)
    {
        foreach (var viewer in _viewers)
        {
            if (whenStored) viewer.SendWhenStored(packet);
            else viewer.Send(packet);
        }
    }

    public void ShowTo(Connection viewer) => ShowTo(viewer, _messages.AddObject(_obj));

    /// <summary>With a message of its own that holds the whole object.</summary>
    public void ShowTo(Connection viewer, Packet whole)
    {
        viewer.Send(whole);
        _viewers.Add(viewer);
    }

    public void HideFrom(Connection viewer)
    {
        if (_viewers.Remove(viewer)) viewer.Send(_messages.RemoveObject(_obj));
    }
}
