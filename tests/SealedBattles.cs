namespace Skarn;

/// <summary>
/// What battles come of which rules. Two players whose programs or content compute a battle differently must never meet: each would see
/// another one, and it would count for neither. Only <c>baseResVersion</c> in <c>content/scenes/Start.xml</c> keeps them apart, so the digests
/// of some battles are sealed together with that number, and neither can change without the other.
/// </summary>
static class SealedBattles
{
    /// <summary>The baseResVersion of these rules.</summary>
    public const int Rules = 2;

    static readonly Dictionary<string, string> Battles = new()
    {
        ["Scripted"] = "272035CD23426DDFC7D4EAF4AF411585",
        ["Vantri"] = "193ADC21CB353F460DB27519D1420114",
        ["VantriCamp"] = "208082C30F6B0041505B7AFFE60880B1",
        ["VantriDouble"] = "03F1543082DF9470D068C40A90297D3F",
        ["VantriEscape"] = "3ED97E82BE5E1737C9ECB0A3537E26C5",
        ["VantriTrain"] = "54BB900BC4A0B18EC0C995F716DB6B99",
        ["VantriGuide"] = "688A4F492445E8FD98D88B47E974DDD4",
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
            If only the number was raised, to {Rules}:
                    ["{battle}"] = "{Seal(Rules, digests)}",
            """);
    }

    static string Seal(int number, string digests) => Skarn.Foundation.Common.GetMD5String($"{number}\n{digests}");
}
