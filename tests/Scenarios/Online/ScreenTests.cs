namespace Skarn.Scenarios;

/// <summary>On an ordinary line, too, players see themselves where the battle has them, whatever moves them there.</summary>
public sealed class ScreenTests(BadLineBattle battle) : IClassFixture<BadLineBattle>
{
    /// <summary>Who stands where, and which keys he holds from then on: a sign is a tenth of a second. With Q and R, his skills, he goes on as before.</summary>
    [Theory]
    [InlineData("Zest  0 ddddddQdddddddddddddd", "blinks")]
    [InlineData("Zest  0 ddddddQdwdwdwdwdddddd", "blinks")]
    [InlineData("Zest  0 ddddddQdd............", "blinks")]
    [InlineData("Crumb 0 ddddddQdddddddddddddd", "dashes")]
    [InlineData("Crumb 0 ddddddQdddd..........", "dashes")]
    [InlineData("Mochi 0 ddddddQdddddddddddddd", "leaps")]
    [InlineData("Mochi 0 ddddddQdddd..........", "leaps")]
    [InlineData("Crumb 0 ddddddQdddd..........", "dashes", "Zest 230 .")]   // on his screen he has run through him
    [InlineData("Crumb 0 ......Q..............", "dashes", "Zest 300 aaaaaaaaaaaaaaaaaaaaa")]
    [InlineData("Zest  0 .....................", "is pushed", "Crumb -300 ......Q")]
    [InlineData("Zest  0 .....................", "is pushed", "Crumb -100 ......Q")]
    [InlineData("Mochi 350 ...................", "is pushed", "Crumb 0 ddddddQ", "Zest 450 .")]
    [InlineData("Zest  0 .....................", "is pulled", "Crumb 200 ......R")]
    [InlineData("Zest  0 ddddddddddddddddddddd", "is slowed", "Mochi -300 ......Q")]
    [InlineData("Zest  0 ddddddddddddddddddddd", "is stunned", "Mochi 300 ......R")]
    public void Heroes_are_where_their_screens_show_them(string script, string happening, params string[] others)
    {
        battle.Play([script, .. others]);
        Assert.True(battle.HasHappened(script.Split(' ')[0], happening), "Nothing of it has happened");
        Assert.True(battle.Faults == "", battle.Faults);
    }
}
