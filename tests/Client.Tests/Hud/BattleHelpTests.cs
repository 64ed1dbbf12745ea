/*
 * Checks two helps for players: the item tips that beginners get, and the angle at which the wheel
 * of random buffers stops. Both tests load their configuration from a bundle first, as the asked
 * managers read it from there.
 */
using Skarn.Net;
using Skarn.Sim;

namespace Skarn.Client.Tests;

public sealed class BattleHelpTests : IDisposable
{
    readonly TestClient _client = new();

    public void Dispose() => _client.Dispose();

    [Theory]
    [InlineData("Soda", 4, true)]
    [InlineData("Soda", 5, false)]
    [InlineData("Cake", 0, false)]
    public void Only_beginners_read_what_things_are_good_for(string item, int battles, bool isShown)
    {
        _client.AddBundle("fights/vantri_fightconfig", ("Vantri_fightConfig", nameof(MatchFightConfig), """{ "itemTipScene": 5 }"""));
        _client.Run(MatchFightConfig.LoadConfig("Vantri"));
        _client.Game.matchType = BattleType.Vantri;
        SimpleHudTipDatabase.AddItemIsShowTip("Soda", true);
        // With a limit of 5, four battles still show the tip and five do not. The nine of
        // VantriCamp must not be counted for Vantri.
        var player = TestClient.AddPlayer();
        player.AddRecord(PlayerRec.player_battle_count_rec, [VarType.String, VarType.Int32], true, true);
        player.AddRecordRow(PlayerRec.player_battle_count_rec, -1, VarList.Of("VantriCamp", 9));
        player.AddRecordRow(PlayerRec.player_battle_count_rec, -1, VarList.Of("Vantri", battles));

        Assert.Equal(isShown, SimpleHudTipManager.IsShowTip(item));
    }

    [Theory]
    [InlineData(0, -88, 89)]
    [InlineData(1, 92, 197)]
    [InlineData(2, 200, 269)]
    public void The_wheel_stops_inside_the_sector_of_the_drawn_buffer(int index, float low, float high)
    {
        _client.AddBundle("configs/battlerandombufferconfig", ("battlerandombuffers", nameof(BattleRandomBufferConfig), """{ "items": [{ "ratio": 50 }, { "ratio": 30 }, { "ratio": 20 }] }"""));
        _client.Run(BattleRandomBufferDatabase.LoadDatabase());
        // Shares of 50, 30 and 20 make sectors of 180, 108 and 72 degrees from -90 on, with
        // borders at 90, 198 and 270. The angle is drawn at random inside them, hence the hundred
        // tries.
        for (var i = 0; i < 100; i++) Assert.InRange(TurntableManager.GetTargetAngle(index), low, high);
    }
}
