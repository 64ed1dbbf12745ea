namespace Skarn.Sim;

/// <summary>Sends the mode's notices at their times.</summary>
public sealed class NoticeManager : ISimLogic
{
    // Not built yet: timed notices.
}
