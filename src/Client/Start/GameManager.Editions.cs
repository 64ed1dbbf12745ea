using System.Text.Json.Serialization;

namespace Skarn.Client;

// Editions whose players come and go through a service of another maker.
public sealed partial class GameManager
{
    [JsonIgnore] public BriskoManager? briskoManager { get; private set; }
    [JsonIgnore] public PluvoManager? pluvoManager { get; private set; }

    void AddChannelEdition()
    {
        if (IsEdition("velmo")) Add<VelmoManager>();
        else if (IsEdition("pluvo")) pluvoManager = Add<PluvoManager>();
        else if (IsEdition("brisko")) briskoManager = Add<BriskoManager>();
    }

    T Add<T>() where T : Component, new()
    {
        Logger.Debug("add component " + typeof(T).Name);
        return Node.Add<T>();
    }

    /// <summary>Whether the service asks the player if he wants to leave.</summary>
    bool ExitThroughChannel()
    {
        if (!briskoManager) return pluvoManager && pluvoManager.QuitGame();
        briskoManager.Exit();
        return true;
    }
}
