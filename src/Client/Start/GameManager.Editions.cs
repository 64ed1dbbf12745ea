using System.Text.Json.Serialization;

namespace Skarn.Client;

// Editions whose players come and go through a service of another maker.
public sealed partial class GameManager
{
    [JsonIgnore] public BriskoManager? briskoManager { get; private set; }
    [JsonIgnore] public PluvoManager? pluvoManager { get; private set; }

    public bool IsChannel(string name) => channel.Equals(name, StringComparison.OrdinalIgnoreCase);

    void AddChannelEdition()
    {
        if (IsChannel("velmo")) Add<VelmoManager>();
        else if (IsChannel("pluvo")) pluvoManager = Add<PluvoManager>();
        else if (IsChannel("brisko")) briskoManager = Add<BriskoManager>();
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
