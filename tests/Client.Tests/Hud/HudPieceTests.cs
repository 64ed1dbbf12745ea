/*
 * Tests single pieces of the HUD, each built by hand from a few nodes: the health bar, the battle
 * clock, the room for signs and the texts about kills. A test sets the public members of a piece,
 * calls it or steps the client, and reads back widths, texts or raised events. Only the test of
 * the signs opens a window, because signs must avoid its picture.
 */
using Skarn.Platform;
using Skarn.Sim;
using Rect = Skarn.Platform.Rect;

namespace Skarn.Client.Tests;

public sealed class HudPieceTests : IDisposable
{
    readonly TestClient _client = new();

    public void Dispose() => _client.Dispose();

    /// <summary>
    /// The bar's 120 pixels stand for maxHp, or for health and shield together if that is more.
    /// With 80 and 40 the whole is 120, so they get 80 and 40 pixels, and steps of 20 give 6 marks.
    /// A step of -1 counts as 1, and a maxHp of 0 gives zeros.
    /// </summary>
    [Theory]
    [InlineData(80, 40, 100, 20, 80, 40, 6)]       // more than fits: both share the bar
    [InlineData(50, 20, 100, 20, 60, 24, 5)]
    [InlineData(50, 0, 100, -1, 60, 0, 100)]
    [InlineData(0, 0, 0, 20, 0, 0, 0)]
    public void Health_and_shield_share_the_bar(float hp, float shield, float maxHp, float step, float hpWidth, float shieldWidth, float marks)
    {
        // Inactive until the bar has its images, so that it does not start without them.
        var node = new Node { Active = false };
        node.Add<Rect>().size = new(120, 10);
        var bar = node.Add(new HpBar { hpImage = new Node("hp", node).Add<Image>(), shieldImage = new Node("shield", node).Add<Image>(), markTiledImage = new Node("mark", node).Add<TiledImage>() });
        node.Active = true;
        (bar.hp, bar.shield, bar.maxHp, bar.markPerValue) = (hp, shield, maxHp, step);
        _client.Step();
        Assert.Equal((hpWidth, shieldWidth, marks), (MathF.Round(bar.hpImage!.rect.size.X), MathF.Round(bar.shieldImage!.rect.size.X), bar.markTiledImage!.Value));
    }

    [Theory]
    [InlineData(65.9f, "1:05", false)]
    [InlineData(6, "0:06", false)]
    [InlineData(5.9f, "0:05", true)]
    [InlineData(500, "3:20", false)]     // the start wait
    public void The_clock_is_red_in_its_last_seconds(float time, string shown, bool isRed)
    {
        // Times above these 200 seconds are shown as 200, so 500 reads 3:20. Parts of a second are
        // cut off, and red begins below 6, not at it.
        MatchTime.SetBattleTime(BattleType.Vantri, 200);
        var clock = new Node().Add(new MatchTimeControl { text = new Node().Add<Label>() });
        clock.RefreshTime(time);
        Assert.Equal(("<sprite name=timeIcon> " + shown, isRed), (clock.text!.text, clock.text.color != Color.White));
    }

    /// <summary>
    /// Signs are 100 by 30: at (90, 20) the second overlaps the first by 10 each way, at (110, 0) a
    /// gap of 10 is left.
    /// </summary>
    [Theory]
    [InlineData(0, 0, true)]
    [InlineData(90, 20, false)]      // On the first one.
    [InlineData(110, 0, true)]
    [InlineData(-500, 200, false)]      // Under the window's picture.
    [InlineData(-430, 200, true)]
    [InlineData(-700, 0, false)]        // Cut off by the edge of the picture.
    [InlineData(600, 0, false)]
    public void Signs_keep_off_the_windows_the_edges_and_each_other(float x, float y, bool hasRoom)
    {
        _client.AddWindow<BattleEndWindow>("""<Node><Rect margins="0" /><Node><Rect left="0" top="0" width="200" height="200" /><Image /></Node><BattleEndWindow /></Node>""");
        WindowDatabase.ShowWindow<BattleEndWindow>();
        _client.Step();
        var room = new HudRoom(WindowDatabase.CreateCanvasInScene("Signs", 0));
        // The second frame asks for the same places, which are free again only if Begin forgets
        // those taken before.
        for (var frame = 0; frame < 2; frame++)
        {
            room.Begin();
            // The row (0, 0) would collide with the first sign itself, so it takes no place. The
            // single & makes both calls run even if the first fails.
            Assert.Equal(hasRoom, (x, y) == (0, 0) || room.Take(new(0, 0, 100, 30)) & room.Take(new(x, y, 100, 30)));
        }
    }

    [Fact]
    public void Players_called_like_a_text_keep_their_names()
    {
        // Both names are also keys of texts here; a lookup would turn Red into Mythic.
        _client.LoadTexts("Red=Mythic\nBlue=Rare");
        var visual = new Node().Add(new KillInfoVisual { text = new Node().Add<Label>(), killerNameText = new Node().Add<Label>(), targetNameText = new Node().Add<Label>() });
        visual.KillInfoText("Red", ObjectType.Enemy, "Blue", ObjectType.Enemy);
        Assert.Equal("<color=#ffffff>Red</color><sprite name=killIcon><color=#ffffff>Blue</color>", visual.text!.text);
        visual.EndOffText("Red", ObjectType.Enemy, "Blue", ObjectType.Enemy);
        Assert.Equal(("<color=#ffffff>Red</color>", "<color=#ffffff>Blue</color>"), (visual.killerNameText!.text, visual.targetNameText!.text));
    }

    /// <summary>
    /// Two kills raise "multi" for the main player, while an enemy's five raise nothing. Seven
    /// raise "rampage" even for an enemy.
    /// </summary>
    [Theory]
    [InlineData(ObjectType.MainPlayer, 2, "doubleKill", "multi")]
    [InlineData(ObjectType.Enemy, 5, "pentaKill", "")]
    [InlineData(ObjectType.Enemy, 7, "rampage", "rampage")]
    public void Many_kills_at_once_are_told_by_a_picture(ObjectType killer, int count, string picture, string raised)
    {
        var events = "";
        var visual = new Node().Add(new KillInfoVisual { text = new Node().Add<Label>(), killerNameText = new Node().Add<Label>() });
        visual.multiKillEvent += () => events += "multi";
        visual.rampageEvent += () => events += "rampage";
        // The name holds a tag. Its opening bracket is exchanged for a similar sign, so the label
        // shows it as text instead of breaking the line.
        visual.NameAndMultiKill("<br>Ann", killer, count);
        Assert.Equal(($"<sprite name=\"{picture}\">", "<color=#ffffff>‹br>Ann</color>", raised), (visual.text!.text, visual.killerNameText!.text, events));
    }
}
