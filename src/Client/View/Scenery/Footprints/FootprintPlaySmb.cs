namespace Skarn.Client;

/// <summary>The visual side of a model that can leave footprints.</summary>
public interface IFootprintPlayer
{
    Node GetGameObject();
    void PlayFootprint(Node go, string key);
}

/// <summary>Lets the model leave a footprint at a point of its walk.</summary>
public sealed class FootprintPlaySmb : BaseSmb
{
    public string key = "";

    /// <summary>Seconds of the player's own time from one print to the next, however fast the legs go.</summary>
    public float cdTime = 0.5f;

    long? lastTime;
    IFootprintPlayer? m_player;

    protected override void OnBindSceneObject(Node go) => m_player = go.Get<IFootprintPlayer>();

    protected override void Run(Animator animator)
    {
        var now = Environment.TickCount64;
        if (key == "" || now - lastTime < cdTime * 1000) return;
        lastTime = now;
        m_player?.PlayFootprint(m_player.GetGameObject(), key);
    }
}
