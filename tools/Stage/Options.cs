using Skarn.Sim;

namespace Skarn.Stage;

/// <summary>What the command line asks for.</summary>
sealed class Options
{
    /// <summary>0 runs until the window is closed.</summary>
    public int Frames { get; private set; }
    public string? Shot { get; private set; }
    public int Width { get; private set; } = 1280;
    public int Height { get; private set; } = 720;
    public DrawQuality Quality { get; private set; } = DrawQuality.Good;
    public int Heroes { get; private set; } = 1;

    /// <summary>The mode of a whole battle in place of the stage.</summary>
    public BattleType Battle { get; private set; }

    /// <summary>One of <see cref="Pages"/>.</summary>
    public string? Page { get; private set; }

    /// <summary>None for anything that it does not know.</summary>
    public static Options? Read(string[] words)
    {
        var options = new Options();
        for (var i = 0; i < words.Length; i += 2)
            if (i + 1 == words.Length || !options.Take(words[i], words[i + 1])) return null;
        return options;
    }

    bool Take(string name, string value)
    {
        switch (name)
        {
            case "--frames" when int.TryParse(value, out var frames) && frames > 0:
                Frames = frames;
                return true;
            case "--shot":
                Shot = value;
                return true;
            case "--size" when value.Split('x') is [var width, var height] && int.TryParse(width, out var x) && int.TryParse(height, out var y) && x > 0 && y > 0:
                (Width, Height) = (x, y);
                return true;
            case "--quality" when Enum.TryParse<DrawQuality>(value, ignoreCase: true, out var quality):
                Quality = quality;
                return true;
            case "--heroes" when int.TryParse(value, out var heroes) && heroes > 0:
                Heroes = heroes;
                return true;
            case "--page" when Pages.Names.Contains(value):
                Page = value;
                return true;
            case "--battle" when Enum.TryParse<BattleType>(value, out var battle) && battle != BattleType.None:
                Battle = battle;
                return true;
            default:
                return false;
        }
    }
}
