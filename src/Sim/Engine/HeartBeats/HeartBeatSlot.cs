namespace Skarn.Sim;

/// <summary>All timers of one period, the one due first at the front.</summary>
sealed class HeartBeatSlot(int sepTime)
{
    public readonly int sepTime = sepTime;
    public readonly Queue<HeartBeatInfo> heartBeats = new();

    /// <summary>Takes one out; the others keep their order.</summary>
    public void Remove(HeartBeatInfo heartBeat)
    {
        for (var count = heartBeats.Count; count > 0; count--)
        {
            var next = heartBeats.Dequeue();
            if (next != heartBeat) heartBeats.Enqueue(next);
        }
    }

    public void ToString(StateText sb)
    {
        sb.Line("\t sepTime:"u8, sepTime).Append("\t heartBeats:\n"u8);
        foreach (var heartBeat in heartBeats)
        {
            heartBeat.ToString(sb);
            sb.EndLine();
        }
    }
}
