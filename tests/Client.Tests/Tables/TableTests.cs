/*
 * Checks tables that are loaded from bundles (skills, colours, jewels) or built in memory
 * (sprites, talents), and the pool that lends directors for timelines. The loaded ones follow one
 * path: AddBundle writes the assets as JSON, Run steps the game until LoadDatabase is done, and
 * then the static table is asked. Several cases also pin down what a lookup answers when it finds
 * nothing.
 */
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class TableTests : IDisposable
{
    readonly TestClient _client = new();

    public void Dispose() => _client.Dispose();

    [Fact]
    public void Skills_are_numbered_through_all_groups()
    {
        // Before loading, current is an empty table and not null, so loaded is what tells the two
        // states apart.
        Assert.Empty(SkillConfigDict.current.skills);
        Assert.False(SkillConfigDict.loaded);

        _client.AddBundle("configs/skills",
            ("A", "SkillConfig", "{}"), ("B", "SkillConfig", """{ "showName": "b", "info": "more" }"""), ("C", "SkillConfig", "{}"),
            ("skills", "SkillConfigDict", """{ "m_groups": [{ "key": "one", "skills": ["C", null, "A"] }, { "key": "two", "skills": ["B"] }] }"""));
        _client.Run(SkillConfigDict.LoadDatabase());

        var table = SkillConfigDict.current;
        Assert.Equal(["C", "A", "B"], table.skills.Select(skill => skill.Name));
        // Ids run on across the groups and skip the null entry: C is 0, A is 1, B is 2. An unknown
        // name gives 0 as well, which is also the id of C.
        Assert.Equal((2, "B", 0), (table.GetSkillIdFromName("B"), table.GetSkillNameFromId(2), table.GetSkillIdFromName("D")));
        Assert.Equal(["C", "A"], table.GetGroupSkills("one"));
        Assert.Equal("b\nmore", table.GetSkill("B")!.GetDescription());
    }

    [Fact]
    public void Colours_and_sprites_fall_back_to_their_groups()
    {
        Assert.Equal(Color.White, ColorDatabase.current.GetColor("camp", 0));
        _client.AddBundle("colors", ("colors", "ColorDatabase", """{ "groups": [{ "key": "camp", "colors": ["#000000"], "defaultColor": "#FF0000" }] }"""));
        _client.Run(ColorDatabase.LoadDatabase());
        // Index 0 has its own colour; 1 and -1 are out of range and take the group's red default.
        // A group that does not exist gives white, as seen before loading.
        Assert.Equal([Color.Black, new(1, 0, 0), new(1, 0, 0)], new[] { 0, 1, -1 }.Select(index => ColorDatabase.current.GetColor("camp", index)));

        Sprite a = MakeSprite(), b = MakeSprite(), c = MakeSprite();
        var group = new SpriteDatabase.SpriteGroup { sprites = [a, b, null], indexSprites = [new() { index = 1, sprite = c }], defaultSprite = b };
        group.Load();
        // An indexed sprite goes before the list, so 1 gives c and not b. Index 2 holds null and 7
        // is past the end, and both fall back to the default b.
        Assert.Equal([a, c, b, b], new[] { 0, 1, 2, 7 }.Select(group.GetSprite));

        static Sprite MakeSprite() => new() { Texture = null!, Source = default, Size = default };
    }

    [Fact]
    public void Talents_open_along_their_links()
    {
        var config = new PlayerTalentConfig
        {
            items =
            [
                new() { id = 1, type = TalentItemType.Begin, openLevel = 5 },
                new() { id = 2, maxLevel = 2 },
                new() { id = 3, type = TalentItemType.End },
            ],
            connects = [new(1, 2), new(2, 1), new(3, 2)],
        };
        Assert.Equal([1, 3], config.GetAllConnects(2));
        Assert.False(config.AddConnect(2, 3));
        var tree = config.CreateData();
        (tree.playerLevel, tree.remainTalentPoint) = (4, 1);

        // Lists the ids that could take a point now. That needs a point left, and for the first
        // item the player's level.
        string Open() => string.Join(',', tree.items.Where(item => item.canActive).Select(item => item.config.id));
        Assert.Equal("", Open());
        tree.playerLevel = 5;
        Assert.Equal("1", Open());
        tree.beginItem!.level = 1;
        Assert.Equal("2", Open());
        // Item 2 is now at its maxLevel and drops out, while its neighbour 3 opens.
        tree.GetItem(2)!.level = 2;
        Assert.Equal("3", Open());
        tree.remainTalentPoint = 0;
        Assert.Equal("", Open());
    }

    [Fact]
    public void Jewels_list_what_they_change_in_the_order_of_their_type()
    {
        _client.LoadTexts("Ruby=Ruby\nAttackMul=Attack\nMaxHpMul=Hp\njewelItemDescriptionInfo={0} +{1}");
        _client.AddBundle("jewel",
            ("Ruby", "JewelData", """{ "level": 2, "properties": [{ "property": "MaxHpMul", "value": 15 }, { "property": "AttackMul", "addType": "Absolute", "value": 3 }] }"""),
            ("jewels", "JewelDatabase", """
                {
                  "datas": ["Ruby"],
                  "jewelLevelColors": [{ "level": 2, "color": "#FF8000" }],
                  "jewelPropIndexs": [{ "jewelType": "A", "jewelPropIndexs": [{ "type": "AttackMul", "index": 0 }, { "type": "MaxHpMul", "index": 1 }] }]
                }
                """));
        _client.Run(JewelDatabase.LoadDatabase());

        Assert.Equal("<color=#FF8000>Ruby</color>", JewelDatabase.GetJewelName("Ruby"));
        // The order comes from jewelPropIndexs, attack 0 before health 1, though Ruby lists them
        // the other way round. An Absolute value is shown plain, the other as a percentage.
        Assert.Equal("Attack +3\nHp +15%", JewelDatabase.GetJewelDescription("Ruby"));
        Assert.Equal((0, JewelType.None, ""), (JewelDatabase.GetJewelLevel("Coal"), JewelDatabase.GetJewelType("Coal"), JewelDatabase.GetJewelName("Coal")));
    }

    [Fact]
    public void Directors_come_back_to_be_lent_again()
    {
        List<string> heard = [];
        var timeline = new TimelineAsset { Tracks = { new() { Name = "track", Clips = { new PoseClip { Duration = 1 } } } } };
        void Stopped(Director director)
        {
            director.Stopped -= Stopped;
            // The timeline is already null here, so a director is free before its listeners are
            // told and could be lent again from inside the handler.
            heard.Add($"{director.Node.Name} stopped, free: {director.Timeline == null}");
        }

        var first = PlayableDirectorManager.Play(timeline, initialTime: -2, bindDelegate: (_, track) => heard.Add(track.Name), onDirectorStop: Stopped)!;
        var second = PlayableDirectorManager.Play(timeline, loop: true)!;
        // The start time is held within the timeline: -2 becomes 0, and 9 below becomes 1, the
        // length of the only clip.
        Assert.Equal(0, first.InitialTime);
        _client.Step(1.5f);

        Assert.Equal(["track", $"{first.Node.Name} stopped, free: True"], heard);
        Assert.True(second.IsPlaying);
        // The stopped director is lent again while the looping one stays busy, so the pool still
        // has two at the end.
        Assert.Equal((first, 1), (PlayableDirectorManager.Play(timeline, initialTime: 9), first.InitialTime));
        Assert.Null(PlayableDirectorManager.Play(null));
        Assert.Equal(2, PlayableDirectorManager.current.directors.Length);
    }
}
