using static Skarn.Foundation.IllegalWordDetection;

namespace Skarn.Foundation.Tests;

public sealed class IllegalWordDetectionTests
{
    // Words stay known for the whole run, so these share no letters but within a group.
    static IllegalWordDetectionTests() => Init(["ab", "abc", "d", "de", "gh", "hi", "plimp", "quite-long-nonsense", "糖", "\uFFFFz", ""]);

    [Theory]
    [InlineData(null, "")]
    [InlineData("none", "none")]
    [InlineData("xabcx", "x**cx")]                  // the shortest word counts,
    [InlineData("dex d", "**x *")]                  // but a longer one before a single letter
    [InlineData("ghi", "**i")]                      // what overlaps a word is passed
    [InlineData("Plimp PLIMP plim", "***** ***** plim")]
    [InlineData("so quite-long-nonsense!", "so *******************!")]
    [InlineData("quite-long-nonsensf", "quite-long-nonsensf")]
    [InlineData("😀糖😀", "😀*😀")]
    [InlineData("\uFFFF \uFFFFz", "\uFFFF **")]
    public void Banned_words_are_masked(string? text, string masked)
    {
        Assert.Equal(masked, Filter(text, '*'));
        Assert.Equal(text is not (null or "") && masked != text, IllegalWordsExistJudgement(text));
    }
}
