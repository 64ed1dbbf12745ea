/*
 * Checks the hero tables and the choice of a hero. LoadHeroes packs three heroes into a bundle and
 * runs the loader of RoleConfigDatabase, which fills the number, key, class and skin lookups as
 * well. The numbers deliberately follow neither the names nor the order in the bundle, so that
 * each kind of sorting shows.
 */
using Skarn.Net;
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class RoleTableTests : IDisposable
{
    readonly TestClient _client = new();

    public void Dispose() => _client.Dispose();

    void LoadHeroes()
    {
        _client.AddBundle("configs/roles",
            ("Ant", "RoleConfig", """{ "roleIndex": 8, "heroType": "Tank", "isOpen": false }"""),
            ("Bee", "RoleConfig", """{ "roleIndex": 6, "skinDatas": [{ "index": 1, "quality": "Blue" }, { "index": 2 }, { "index": 3 }] }"""),
            ("Cat", "RoleConfig", """{ "roleIndex": 1, "heroType": "Tank", "levelBseProps": [{ "baseAttack": 10 }, { "baseAttack": 15 }] }"""));
        _client.Run(RoleConfigDatabase.LoadDatabase());
    }

    [Fact]
    public void Heroes_are_found_by_number_and_key_and_listed_by_class()
    {
        LoadHeroes();

        Assert.Equal("Cat", RoleConfigDatabase.GetRole(1)!.Name);
        Assert.Equal((6, "Ant"), (RoleKeyIndexDatabase.GetRoleIndex("Bee"), RoleKeyIndexDatabase.GetRoleKey(8)));
        // Unknown heroes give 0 and an empty key without logging an error, since none is taken
        // here.
        Assert.Equal((0, ""), (RoleKeyIndexDatabase.GetRoleIndex("Dog"), RoleKeyIndexDatabase.GetRoleKey(9)));
        // By class first, then as in the bundle: Bee names no class and leads, Ant and Cat are
        // both tanks.
        Assert.Equal([6, 8, 1], RoleTypeDatabase.GetAllRoles());
        Assert.Equal([1, 6, 8], RoleTypeDatabase.GetAllRoleIndexs());
        Assert.Equal([1], RoleTypeDatabase.GetRoleIndexs(RoleType.Tank, role => role < 8));
        Assert.Equal((SkinQuality.Blue, Color.White), (SkinQualityDatabase.GetQuality(6, 1), SkinQualityDatabase.GetColor(6, 1)));

        var cat = RoleConfigDatabase.GetRole(1)!;
        // Levels count from 0, so two entries make 1 the highest. Level 1 adds 15 - 10 = 5 over
        // level 0, and level 2 lies past the end and gives 0.
        Assert.Equal((1, 5, 0), (cat.maxLevel, cat.GetLevelAddAttack(1, 0), cat.GetLevelAttack(2)));
    }

    [Fact]
    public void Lists_begin_with_what_the_player_owns()
    {
        LoadHeroes();
        var player = TestClient.AddPlayer();
        player.AddRecord(PlayerRec.player_hero_rec, [.. Enumerable.Repeat(VarType.Int32, 5)], true, true);
        // The player owns hero 6 and, by bit 2 of 0b100, its skin 3. Both move to the front, and
        // the rest follow by number.
        player.AddRecordRow(PlayerRec.player_hero_rec, -1, VarList.Of(6, 1, 0b100, 1, 1));

        Assert.Equal([6, 1, 8], RoleTypeDatabase.SortAllRoleIndexs());
        Assert.Equal([3, 1, 2], RoleSkinDatabase.GetSortSkins(6));
    }

    [Fact]
    public void Choosing_a_hero_tells_once()
    {
        List<(int, int)> heard = [];
        void Hear(int role, int skin)
        {
            heard.Add((role, skin));
            // Choosing the same again from within the event must stay silent, or this handler
            // would call itself without end.
            RoleSelectManager.SelectRole(role, skin);
        }
        RoleSelectManager.roleSelectChanged += Hear;
        Assert.Equal((3, -1), (RoleSelectManager.roleIndex, RoleSelectManager.skinIndex));

        // The first is what is shown without a choice, but it was not chosen.
        foreach (var skin in (int[])[1, 1, 2]) RoleSelectManager.SelectRole(3, skin);

        RoleSelectManager.roleSelectChanged -= Hear;
        Assert.Equal([(3, 1), (3, 2)], heard);
    }
}
