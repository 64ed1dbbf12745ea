using System.Net;
using Skarn.Client;
using Skarn.Sim;

namespace Skarn.Game;

/// <summary>What the command line asks for.</summary>
sealed class Options
{
    public static readonly string Usage = "usage: play [--size WxH] [--data FOLDER] [--hero NAME] [--mode Vantri|VantriCamp|VantriDouble|VantriEscape] [--account NAME] [--edition NAME] [--server ADDRESS:PORT --keys FILE [--web PORT]]\n"
        + $"editions: {string.Join(", ", GameManager.editions)}";

    public int Width { get; private set; } = 1280;
    public int Height { get; private set; } = 720;
    /// <summary>Settings, log and downloads; each client of one machine needs a folder of its own.</summary>
    public string? Data { get; private set; }
    /// <summary>Goes into each battle with this hero, without being asked.</summary>
    public string? Hero { get; private set; }
    /// <summary>Queues for this kind of battle, without being asked.</summary>
    public BattleType? Mode { get; private set; }
    /// <summary>None to play on a server within this process.</summary>
    public IPEndPoint? Server { get; private set; }
    /// <summary>A copy of that server's.</summary>
    public string? Keys { get; private set; }
    /// <summary>That server's web service.</summary>
    public int Web { get; private set; }
    /// <summary>Enters the lobby with this account, without being asked. It belongs to whoever was the first to use it.</summary>
    public string? Account { get; private set; }

    /// <summary>Whose players log in elsewhere. None for the game's own accounts.</summary>
    public string? Edition { get; private set; }

    /// <summary>None for anything that it does not know.</summary>
    public static Options? Read(string[] words)
    {
        var options = new Options();
        for (var i = 0; i < words.Length; i += 2)
            if (i + 1 == words.Length || !options.Take(words[i], words[i + 1])) return null;
        if (options.Web == 0 && options.Server is { } server) options.Web = (ushort)(server.Port + 1);
        return (options.Server == null) == (options.Keys == null) ? options : null;
    }

    bool Take(string name, string value)
    {
        switch (name)
        {
            case "--size" when value.Split('x') is [var width, var height] && int.TryParse(width, out var x) && int.TryParse(height, out var y) && x > 0 && y > 0:
                (Width, Height) = (x, y);
                return true;
            case "--data":
                Data = value;
                return true;
            case "--hero":
                Hero = value;
                return true;
            case "--mode" when Enum.TryParse(value, out BattleType mode) && mode is >= BattleType.Vantri and <= BattleType.VantriEscape:
                Mode = mode;
                return true;
            case "--server" when IPEndPoint.TryParse(value, out var server) && server.Port > 0:
                Server = server;
                return true;
            case "--keys":
                Keys = value;
                return true;
            case "--web" when ushort.TryParse(value, out var port) && port > 0:
                Web = port;
                return true;
            case "--account":
                Account = value;
                return true;
            case "--edition" when Array.Find(GameManager.editions, edition => edition.Equals(value, StringComparison.OrdinalIgnoreCase)) is { } edition:
                Edition = edition;
                return true;
            default:
                return false;
        }
    }
}
