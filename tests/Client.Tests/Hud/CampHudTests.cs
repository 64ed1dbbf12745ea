/*
 * Checks parts of the camp battle's view: the share of the floor, the warnings, the signs at the
 * screen's edge and the choice of loading window. The first three are tested directly on a method
 * or on a few nodes. The last opens a room and waits for window and scene, so it needs the bundles
 * that AddWindow supplies.
 */
using System.Numerics;
using Skarn.Platform;
using Skarn.Sim;
using Rect = Skarn.Platform.Rect;

namespace Skarn.Client.Tests;

/// <summary>What players of a camp see of their battle.</summary>
public sealed class CampHudTests : IDisposable
{
    readonly TestClient _client = new();

    public void Dispose() => _client.Dispose();

    /// <summary>
    /// Halves go to the even number: 19 of 40 is 47.5 and gives 48, 21 of 40 is 52.5 and gives 52.
    /// That would turn both 49.5 and 50.5 into 50, so 99 and 101 of 200 are kept at 49 and 51.
    /// </summary>
    [Theory]
    [InlineData(20, 20, 50)]
    [InlineData(19, 21, 48)]
    [InlineData(21, 19, 52)]
    [InlineData(33, 7, 82)]
    [InlineData(0, 40, 0)]
    [InlineData(99, 101, 49)]       // Never half when one camp leads.
    [InlineData(101, 99, 51)]
    public void The_leading_camp_is_seen_to_lead(int blue, int red, int percent) => Assert.Equal(percent, FloorManager.ShareOfBlue(blue, red, blue + red));

    [Fact]
    public void Danger_is_told_once_until_it_is_over_and_never_in_the_final_battle()
    {
        var told = "";
        var window = new Node().Add(new CampFloorWindow());
        window.dangerEvent += () => told += "danger ";
        window.riskReliefEvent += () => told += "relief ";
        window.finalBattleEvent += () => told += "final ";

        // Seven settings give four events: the repeated danger is silent, and so are the relief
        // and the second final once the final battle has begun.
        window.Danger = true;
        window.Danger = true;
        window.RiskRelief = true;
        window.Danger = true;
        window.FinalBattle = true;
        window.RiskRelief = true;
        window.FinalBattle = true;
        Assert.Equal("danger relief danger final ", told);
    }

    /// <summary>
    /// The larger part of the direction is scaled to 1, then both are multiplied by half the layer,
    /// 640 by 360, and held in by half the icon, 50. So (300, 600) becomes (0.5, 1), then (320,
    /// 360), then (320, 310). The arrow's angle counts from north, with east at -90.
    /// </summary>
    [Theory]
    [InlineData(2000, 0, 590, 0, -90)]
    [InlineData(300, 600, 320, 310, -26.6f)]
    [InlineData(-700, -100, -590, -51.4f, 98.1f)]
    public void Things_out_of_sight_are_pointed_at_from_the_edge(float east, float north, float x, float y, float angle)
    {
        var layer = new Node().Add(new Rect { sizeDelta = new(1280, 720) });
        var icon = new Node("Icon", layer.Node).Add(new Rect { sizeDelta = new(100, 100) });
        var arrow = new Node("Arrow", icon.Node).Add<Rect>();
        var indicator = icon.Node.Add(new IndicatorUI { arrow = arrow });

        indicator.OnUpdate(new(east, north), inProximity: false);
        Assert.True(Vector2.Distance(new(x, y), icon.anchoredPosition) < 0.1f, $"{icon.anchoredPosition}");
        Assert.Equal(angle, arrow.Node.LocalAngles.Z, 0.1f);

        indicator.OnUpdate(new(east, north), inProximity: true);
        Assert.False(icon.Node.Active);
        // Nobody is there yet from whom it could be seen.
        indicator.OnUpdate(default, inProximity: false);
        Assert.False(icon.Node.Active);
    }

    [Theory]
    [InlineData(BattleType.VantriCamp, nameof(LoadingWindow))]
    [InlineData(BattleType.VantriDouble, nameof(VantriLoadingWindow))]
    public void Before_a_battle_of_camps_everybody_is_shown(BattleType mode, string expected)
    {
        // Both windows are available in either mode, so a wrong choice would be shown and noticed.
        AddWindow(nameof(LoadingWindow), "<Node><Rect /><LoadingWindow /></Node>");
        AddWindow(nameof(VantriLoadingWindow), """<Node><Rect /><Label id="text" /><VantriLoadingWindow /></Node>""");
        BattleLoadingWindow.Initialize();
        var shown = new List<string>();
        Window.ShowEvent += shown.Add;
        using var room = new BattleRoom(_client);
        room.Open(Net.BattleState.loading, mode);
        // Waiting for the scene as well gives a second window the time to appear in the list.
        _client.StepUntil(() => shown.Count > 0 && SceneLoadManager.IsDone);
        Assert.Equal([expected], shown);
    }

    /// <summary>
    /// Only the bundle's path is in lower case; the asset in it keeps the type's spelling.
    /// </summary>
    void AddWindow(string name, string xml) => _client.AddBundle(WindowDatabase.AssetBundlePath + name.ToLowerInvariant(), (name, nameof(Template), xml));
}
