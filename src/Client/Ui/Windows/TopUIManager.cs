namespace Skarn.Client;

/// <summary>While something on top wants the player's whole attention, the ordinary UI is hidden.</summary>
public static class TopUIManager
{
    internal static readonly LayerMask AllLayers = LayerMask.Of(Layer.UI, Layer.TopUI, Layer.CommonUI);

    static int topCount;

    static TopUIManager() => Application.Ended += static () => topCount = 0;

    internal static void Add(int change)
    {
        topCount += change;
        WindowDatabase.uiCamera.Layers = topCount > 0 ? AllLayers.Without(Layer.UI) : AllLayers;
    }
}
