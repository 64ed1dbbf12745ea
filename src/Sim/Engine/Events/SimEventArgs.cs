namespace Skarn.Sim;

public sealed class StartEventArgs(object startInfo) : EventArgs
{
    /// <summary>The battle's set-up, as it was given to the engine.</summary>
    public readonly object startInfo = startInfo;
}

/// <summary>The input of one frame: a part of the frame store's own buffer. Valid only during the handler's call.</summary>
public sealed class FrameEventArgs : EventArgs
{
    public int frame;
    public byte[] data = [];
    public int dataOffset;
    public int dataLength;
}

/// <summary>An event of one object. Used again for the next event: valid only during the handler's call.</summary>
public class SimObjectEventArgs : EventArgs
{
    public ObjectID objId;
}

public sealed class SimObjectBeginMoveEventArgs : SimObjectEventArgs
{
    public MoveType moveType;
}

public sealed class SimObjectMovedEventArgs : SimObjectEventArgs
{
    public MoveResult moveResult;
}

public sealed class SimObjectMoveDistanceThresholdValueEventArgs : SimObjectEventArgs
{
    /// <summary>How many thresholds were passed at once.</summary>
    public int times;
}

public sealed class SimObjectGridChangedEventArgs : SimObjectEventArgs
{
    public Point oldGrid;
    public Point newGrid;
}

public sealed class SimObjectCheckCollideEventArgs : SimObjectEventArgs
{
    /// <summary>Whether the contact stops the object; a handler clears it to let the object pass.</summary>
    public bool result;
    public ObjectID collideObject;
}

public sealed class SimObjectCollideEventArgs : SimObjectEventArgs
{
    /// <summary>What the object ran into; Null when that was no object.</summary>
    public ObjectID collideObject;
}

/// <summary>In the events of area triggers, objId is who came or left.</summary>
public sealed class SimObjectCheckSpringEventArgs : SimObjectEventArgs
{
    /// <summary>Whether the entry counts; a handler clears it to refuse.</summary>
    public bool result;

    /// <summary>The trigger.</summary>
    public ObjectID srcObject;
}

public sealed class SimObjectSpringEventArgs : SimObjectEventArgs
{
    /// <summary>The trigger.</summary>
    public ObjectID srcObject;
}
