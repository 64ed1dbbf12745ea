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
    public const int Rules = 3;

    static readonly Dictionary<string, string> Battles = new()
    {
        ["Scripted"] = "B5D513C726BA03F734E0AFF0302895B1",
        ["Vantri"] = "AD1A24C0625196D50916C3DEB9BE4539",
        ["VantriCamp"] = "01B349DD28888431CD61D7D29100110C",
        ["VantriDouble"] = "7E61115E44022C9B0C13A0AA2AABEAAD",
        ["VantriEscape"] = "CF36FC62238ADA7CB4942C737FBA0BE9",
        ["VantriTrain"] = "474BEB66CD74282AFB27D6098308FB3A",
        ["VantriGuide"] = "DA21CCDC6B88751112FB871B350C53B5",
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
