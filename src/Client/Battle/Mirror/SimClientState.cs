namespace Skarn.Client;

public enum SimClientState
{
    none = 0,

    /// <summary>Changes are applied in silence, until everything is announced anew.</summary>
    pause = 1,
    running = 2,
}
