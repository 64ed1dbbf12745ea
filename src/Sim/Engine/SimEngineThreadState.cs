namespace Skarn.Sim;

public enum SimEngineThreadState
{
    none = 0,
    running = 1,
    paused = 2,
    count = 3,
}
