using System.Numerics;
using System.Text.RegularExpressions;

namespace Skarn.Client;

/// <summary>Small questions that many parts of the client ask.</summary>
public static partial class UtilFunc
{
    public enum ChangeName { canUse, isNull, tooLong, hasShieldedWord, hasSpace, none }

    /// <summary>Steps to all places within 300 units, half a cell of the terrain apart, the nearest first.</summary>
    static readonly (int X, int Z)[] Around =
    [
        .. from x in Enumerable.Range(-6, 13)
           from z in Enumerable.Range(-6, 13)
           let distance = x * x + z * z
           where distance <= 36
           orderby distance
           select (x * 50, z * 50),
    ];

    /// <summary>One unit of the battle is one unit of the view.</summary>
    public static Vector3 ToVector3(Point3 point) => new(point.x, point.y, point.z);

    /// <summary>As seen from above.</summary>
    public static Vector3 ToVector2(Point3 point) => new(point.x, point.z, 0);

    /// <summary>As seen from above.</summary>
    public static Vector2 GetObjPos(ClientObject obj) => new(obj.position.x, obj.position.z);

    public static long ChangeToFix64(float x) => ((Fix64)x).RawValue;

    /// <summary>The quotient, and one more for a rest above 0.</summary>
    public static int Rounding(int a, int b) => a / b + (a % b > 0 ? 1 : 0);

    /// <summary>The height of the nearest ground on which one can stand; the point's own far from any.</summary>
    public static float GetAvaliableY(Vector3 point)
    {
        if (NetBattleManager.Instance?.simSceneInfo is not { } ground) return point.Y;
        foreach (var (x, z) in Around)
            if (ground.IsLocationValid((int)point.X + x, (int)point.Z + z, 0, out var y)) return y;
        return point.Y;
    }

    /// <summary>How many bits are set.</summary>
    public static int TotalOne(int x) => BitOperations.PopCount((uint)x);

    /// <summary>Whether a player may call something like this.</summary>
    public static ChangeName CheckName(string str)
    {
        if (str == "") return ChangeName.isNull;
        if (PlayerName.HasGaps(str)) return ChangeName.hasSpace;
        if (PlayerName.IsTooLong(str)) return ChangeName.tooLong;
        return ShieldedWordExistJudgement(str) ? ChangeName.hasShieldedWord : ChangeName.canUse;
    }

    /// <summary>Whether there is a word in it that nobody should read.</summary>
    public static bool ShieldedWordExistJudgement(string? text) => IllegalWordDetection.IllegalWordsExistJudgement(text);

    /// <summary>Makes one line of it.</summary>
    public static string ReplaceText(string content) => content.Replace("\r", "").Replace("\n", "");

    public static void CopyText(string text) => Clipboard.Text = text;

    /// <summary>How much the device can do, as one rough number.</summary>
    public static int GetPerformScore()
    {
        var device = DeviceFigures.Read();
        return device.ProcessorCount * device.ProcessorFrequency + device.GraphicsMemory + device.SystemMemory;
    }

    /// <summary>Takes colours off words; coloured texts with blanks in them keep theirs.</summary>
    public static string? ClearColorStr(string? text)
    {
        if (string.IsNullOrEmpty(text)) return text;
        return string.Join("<br>", LineBreak().Split(text).Select(static line =>
            ColoredWord().Replace(line, static word => ColorTag().Replace(word.Value.Replace("</color>", ""), ""))));
    }

    [GeneratedRegex("<br>", RegexOptions.IgnoreCase)]
    private static partial Regex LineBreak();

    [GeneratedRegex(@"<color=#\S*>(\S*)</color>")]
    private static partial Regex ColoredWord();

    [GeneratedRegex(@"<color=#\S*>")]
    private static partial Regex ColorTag();
}
