namespace Skarn.Sim;

/// <summary>A text that the players see at its time. Type, key and content are passed on to the view.</summary>
public sealed class SimNoticeConfig
{
    /// <summary>Milliseconds after the scene's creation; 0 is at once.</summary>
    public int frameTime;
    public string type = "";
    public string key = "";
    public string content = "";
    public int posX;
    public int posZ;
}
