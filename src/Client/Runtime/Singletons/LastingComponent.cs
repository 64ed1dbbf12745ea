namespace Skarn.Client;

static class LastingComponent
{
    /// <summary>A component on a node of its own, made when it is first asked for. It outlives every scene.</summary>
    public static T Get<T>(ref T? kept) where T : Component, new()
    {
        if (kept) return kept;
        kept = new Node(typeof(T).Name).Add<T>();
        kept.Node.KeepAcrossScenes();
        return kept;
    }
}
