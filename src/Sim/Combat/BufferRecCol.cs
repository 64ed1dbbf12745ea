namespace Skarn.Sim;

/// <summary>Columns of "bufferRec": one row for each buffer of a player or NPC.</summary>
public enum BufferRecCol
{
    /// <summary>Key of the configuration.</summary>
    bufferId = 0,

    /// <summary>Tells the buffers of a battle apart.</summary>
    uid = 1,

    /// <summary>The tick from which its life counts.</summary>
    addTime = 2,

    /// <summary>Stacks.</summary>
    amount = 3,
    sender = 4,

    /// <summary>Updates so far.</summary>
    effectCounter = 5,

    /// <summary>It has ended; the row leaves with the next heartbeat.</summary>
    willRemove = 6,
    count = 7,
}
