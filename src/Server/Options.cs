namespace Skarn.Server;

/// <summary>What the command line asks for.</summary>
static class Options
{
    public const string Usage = """
        usage: Server --port NUMBER [--web NUMBER] [--data FOLDER] [--keys FILE] [--content FOLDER] [--address ADDRESS] [--wait SECONDS] [--game-master ACCOUNT] [--news TEXT] [--broadcast TEXT] [--real-names true] [--guides false]
        A game master is who has the account. One that nobody has used yet belongs to whoever logs in first with its name.
        """;

    /// <summary>None for anything that it does not know.</summary>
    public static ServerSettings? Read(string[] words)
    {
        var settings = new ServerSettings { Folder = "server-data" };
        string? keys = null;
        for (var i = 0; i < words.Length; i += 2)
        {
            if (i + 1 == words.Length) return null;
            var value = words[i + 1];
            switch (words[i])
            {
                case "--port" when ushort.TryParse(value, out var port):
                    settings = settings with { Port = port };
                    break;
                case "--web" when ushort.TryParse(value, out var port):
                    settings = settings with { WebPort = port };
                    break;
                case "--news":
                    settings = settings with { News = [.. settings.News, value] };
                    break;
                case "--broadcast":
                    settings = settings with { Broadcasts = [.. settings.Broadcasts, value] };
                    break;
                case "--real-names" when bool.TryParse(value, out var asks):
                    settings = settings with { AsksForNames = asks };
                    break;
                case "--guides" when bool.TryParse(value, out var shows):
                    settings = settings with { ShowsGuides = shows };
                    break;
                case "--wait" when ushort.TryParse(value, out var seconds):
                    settings = settings with { QueueTime = seconds };
                    break;
                case "--address" when System.Net.IPAddress.TryParse(value, out _):
                    settings = settings with { Address = value };
                    break;
                case "--game-master":
                    settings = settings with { GameMasters = [.. settings.GameMasters, value] };
                    break;
                case "--data":
                    settings = settings with { Folder = value };
                    break;
                case "--content" when Directory.Exists(value):
                    settings = settings with { Content = value };
                    break;
                case "--keys":
                    keys = value;
                    break;
                default:
                    return null;
            }
        }
        if (settings.Port == 0) return null;
        if (settings.WebPort == 0) settings = settings with { WebPort = (ushort)(settings.Port + 1) };
        return settings with { Keys = Keys.Load(keys ?? Path.Combine(settings.Folder, "keys.json")) };
    }
}
