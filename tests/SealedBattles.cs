namespace Skarn;

/// <summary>
/// What battles come of which rules. Two players whose programs or content compute a battle differently must never meet: each would see
/// another one, and it would count for neither. Two numbers keep them apart. <c>baseResVersion</c> in <c>content/scenes/Start.xml</c> is sealed
/// here with the digests of some battles, so that neither can change without the other. <c>Version</c> in <c>Directory.Build.props</c> has to
/// rise too when new code has changed the rules: former programs can load the new content with its number, but not that code.
/// </summary>
static class SealedBattles
{
    /// <summary>The baseResVersion of these rules.</summary>
    public const int Rules = 4;

    static readonly Dictionary<string, string> Battles = new()
    {
        ["Scripted"] = "0D345477298DBA8536AB0BD96E848A05",
        ["Vantri"] = "CA4189F193CC1DBF30C25B7A9945392C",
        ["VantriCamp"] = "2276DA4AD83130AAAA7237E8CB16EF89",
        ["VantriDouble"] = "0AE6CC9724B7405B5F4112E99A35E1BD",
        ["VantriEscape"] = "4D7745CDE94D11A9758A4FA3C6B884BF",
        ["VantriTrain"] = "A50933B82970409AA9F2C5340C1D84EF",
        ["VantriGuide"] = "4797B1AB9800B63051B3DF7E6AB312DD",
    };

    /// <param name="battle">One of those above.</param>
    /// <param name="digests">Of all its frames.</param>
    public static void Check(string battle, string digests)
    {
        if (Seal(Rules, digests) == Battles[battle]) return;
        Assert.Fail($"""
            The battle '{battle}' is not the one of rules {Rules}.
            If battles are now computed differently: raise baseResVersion in content/scenes/Start.xml and the number in tests/SealedBattles.cs to {Rules + 1}, and write there
                    ["{battle}"] = "{Seal(Rules + 1, digests)}",
            If it comes of new code, raise <Version> in Directory.Build.props too: former programs can load the new number, but not that code.
            If only the number was raised, to {Rules}:
                    ["{battle}"] = "{Seal(Rules, digests)}",
            """);
    }

    static string Seal(int number, string digests) => Skarn.Foundation.Common.GetMD5String($"{number}\n{digests}");
}
