/*
 * Pins the byte form of the messages that a battle sends to its mirror. The first test plays
 * ScriptedBattle for two frames and compares the first message of each listed type with a
 * handwritten hex string. The second drives a TestEngine itself and looks at message types alone.
 * Both read the list that TestEngine fills in its role as ISimClient.
 */
namespace Skarn.Sim.Tests;

public sealed class MessageTests
{
    /// <summary>
    /// Little-endian 32-bit numbers 1 and 2. The scene is created first and takes 0 and 1, so the
    /// main player, created next, gets these.
    /// </summary>
    const string Player = "01000000 02000000";
    const string Here = "64000000 00000000 00000000";           // 100, 0, 0
    const string There = "64000000 00000000 A8FDFFFF";          // 100, 0, -600
    /// <summary>
    /// The length prefix counts bytes, not characters: 6 here, and 2 for the single letter in C3A9
    /// below.
    /// </summary>
    const string Skills = "06000000 736B696C6C73";
    const string Columns = "0200 04 08";                        // Int32, String

    /// <summary>The mirror, recorded battles and the replay read these bytes: the first message of each kind in the scripted battle.</summary>
    [Fact]
    public void Messages_have_their_bytes()
    {
        // Attributes and records are counted in 16 bits here: two attributes, hp 100 and gold 0,
        // then one record without rows and its two column types. The attributes cantCollide and
        // rushAngle and the record flags are registered as visible to nobody, so they are absent.
        var state = $"0200 | 02000000 6870 | 04 64000000 | 04000000 676F6C64 | 04 00000000 | 0100 {Skills} 0000 {Columns}";
        // The values come from ScriptedBattle.Open, so the two must change together. Its throwaway
        // item, for instance, is the third object and is removed as 2 and 3.
        var expected = new Dictionary<SimMessageType, string>
        {
            [SimMessageType.begin] = "",
            [SimMessageType.startBattle] = "",
            [SimMessageType.stepBattle] = "03000000 00000000",
            [SimMessageType.stopBattle] = "02000000 7B7D",
            [SimMessageType.end] = "",
            [SimMessageType.removeObject] = "02000000 03000000",
            [SimMessageType.objectAttr] = $"{Player} 02000000 6870 | 04 5A000000",
            [SimMessageType.objectRecAddRow] = $"{Player} {Skills} 0000 | 0200 | 04 07000000 | 08 04000000 6A756D70",
            [SimMessageType.objectRecSetRow] = $"{Player} {Skills} 0000 | 0200 | 04 08000000 | 08 02000000 C3A9",
            [SimMessageType.objectRecGrid] = $"{Player} {Skills} 0000 0000 | 04 FFFFFFFF",
            [SimMessageType.objectRecDelRow] = $"{Player} {Skills} 0000",
            [SimMessageType.objectRecClear] = $"{Player} {Skills}",
            [SimMessageType.stopAt] = $"{Player} {Here} 5A000000 01",
            [SimMessageType.stopRotate] = $"{Player} 2D000000 00000000",
            [SimMessageType.rotateTarget] = $"{Player} 2D000000 2C010000 98FEFFFF 01000000",       // from 45 to 300 the other way round
            [SimMessageType.moveTarget] = $"{Player} {Here} {There} 2C010000",
            [SimMessageType.stopMove] = $"{Player} {Here}",
            [SimMessageType.rushTarget] = $"{Player} {Here} {There} B0040000 00000000",
            [SimMessageType.flyTarget] = $"{Player} {Here} {There} 84030000",
            [SimMessageType.custom] = "04000000 | 0200 | 04 07000000 | 08 04000000 6A756D70",
        };

        // Two frames are enough: Open runs at the start, and StopBattle follows in frame 1, the
        // last.
        var messages = ScriptedBattle.Play(seed: 1, frames: 2).Messages;

        // First throws when a type was not sent at all, so a missing message fails the test too.
        foreach (var (type, bytes) in expected)
            Assert.Equal((type, Plain(bytes)), messages.First(message => message.Type == type));

        // Kind, logic type, shape, place, heading, radius, height; then the state that its owner sees.
        Assert.Contains((SimMessageType.addObject, Plain($"{Player} 02 06000000 706C61796572 | 03 | 00000000 00000000 00000000 5A000000 32000000 96000000 | {state}")), messages);

        // The prototypes count in 32 bits, and their records have no rows.
        var prototypes = messages.Single(message => message.Type == SimMessageType.syncProto).Bytes;
        // StartsWith leaves everything after the name of the second prototype unchecked.
        Assert.StartsWith(Plain("06000000 | 01 05000000 7363656E65 | 02000000 | 02000000 6870 | 04 64000000 | 04000000 676F6C64 | 04 00000000 | " +
            $"01000000 {Skills} {Columns} | 02 06000000 706C61796572"), prototypes);
    }

    static string Plain(string bytes) => bytes.Replace(" ", "").Replace("|", "");

    [Fact]
    public void Object_that_the_mirror_never_got_is_never_spoken_of()
    {
        using var battle = new TestEngine();
        var item = ObjectID.Null;
        battle.Engine.CreateSimObject("item", id =>
        {
            item = id;
            battle.Engine.SetAttr(id, "hp", 5);
            return false;
        });
        // The creator has returned false by now, so this change must stay as silent as the one
        // inside the callback.
        battle.Engine.SetAttr(item, "hp", 6);
        // A frame passes so that a message held back until then would show up as well.
        battle.Run(1);

        Assert.Equal([SimMessageType.begin, SimMessageType.syncProto], battle.Messages.Select(message => message.Type));
    }
}
