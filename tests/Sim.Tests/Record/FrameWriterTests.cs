/*
 * Checks that FrameWriter.Add drops a malformed operation as a whole. Add tells whether it took
 * the message, TakeFrame hands over what was collected, and the battle plays it. Bad messages of
 * players 0 and 1 go in before and between good ones of 2 and 3, so a leftover byte would shift
 * what follows it.
 */
namespace Skarn.Sim.Tests;

public sealed class FrameWriterTests
{
    /// <summary>
    /// Nine bytes: kind 0, the angle 10 and a second int, each with the low byte first.
    /// </summary>
    const string Turn = "00 0A000000 00000000";

    /// <summary>What one player's machine sends must not cost another's input, whose bytes stand behind it in the frame.</summary>
    [Theory]
    [InlineData("", "out of range")]
    [InlineData("00 0A000000", "out of range")]
    [InlineData("09", "illegal operation Count")]
    [InlineData("FF 01 02", "illegal operation 255")]
    [InlineData(Turn + "00", "too long")]
    [InlineData("08 01000000 04000000 01000000 01000000 61 0A", "illegal operation GMCommand")]   // a value of unknown kind
    [InlineData("08 FFFFFF7F", "out of range")]
    [InlineData("01 00000000 00000000 00000000 11270000", "too far")]
    [InlineData("05 00000000 00 00000000 00000080 00000000", "too far")]
    public void Malformed_operation_does_not_get_into_the_frame(string message, string reason)
    {
        var log = new TestLog();
        Logger.SetLogger(log);
        using var battle = new TestBattle();
        var writer = new FrameWriter();
        // Among the messages too far out, 11270000 is 10001, and 00000080 is the lowest int, whose
        // magnitude no int can hold.
        Assert.False(Add(0, message));
        Assert.True(Add(2, Turn));
        Assert.False(Add(1, message));
        Assert.True(Add(3, Turn));
        // Taken off before the frame is played, so that the log holds nothing from the playing
        // itself.
        Logger.SetLogger(null);

        battle.Run(writer.TakeFrame());
        // Players 2 and 3 have turned to 10, while 0 and 1 still look towards 90.
        Assert.Equal([90, 90, 10, 10], Enumerable.Range(0, 4).Select(player => Engine.GetAngle(battle.Player(player))));
        Assert.Equal([$"operation of player 0 dropped, {reason}", $"operation of player 1 dropped, {reason}"], log.Errors);

        bool Add(int player, string hex)
        {
            var bytes = Convert.FromHexString(hex.Replace(" ", ""));
            return writer.Add(player, bytes, 0, bytes.Length);
        }
    }

    sealed class TestLog : ILogger
    {
        public readonly List<string> Errors = [];

        public void Debug(object? message) { }
        public void Warning(object? message) { }
        public void Error(object? message) => Errors.Add($"{message}");
        public void Exception(Exception e) => Errors.Add(e.Message);
        public void Assert(bool condition, string message) { }
    }
}
