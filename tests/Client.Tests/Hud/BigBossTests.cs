/*
 * Sets the boss attributes of the scene and checks what the view makes of them: the countdown in
 * the boss window and the indicator for the boss. The constructor supplies window and indicator
 * from small templates before the battle's state changes. The steps of the test build on each
 * other: an enemy as boss, then a friend, then a pause, then the stop.
 */
using Skarn.Platform;
using Skarn.Sim;

namespace Skarn.Client.Tests;

public sealed class BigBossTests : IDisposable
{
    readonly ShownBattle _battle = new();

    public BigBossTests()
    {
        // The bar is 200 wide when full, which the width checked below relies on.
        _battle.Client.AddWindow<BossMapWindow>("""
            <Node><Rect />
              <Node><BossTimeCountdown id="m_timeCountdown" totalWidth="200" progressImage="#bar" /><Node><Rect /><Image id="bar" /></Node></Node><BossMapWindow />
            </Node>
            """);
        _battle.Client.AddBundle("indicators",
            ("sign", nameof(Template), "<Node><Rect /><IndicatorUI /></Node>"), ("indicators", nameof(IndicatorDatabase), """{ "items": [{ "key": "boss", "prefab": "sign" }] }"""));
        var load = AssetBundleManager.LoadAssetAsync("indicators", "indicators", typeof(IndicatorDatabase));
        _battle.Client.StepUntil(() => load.IsDone);
        new Node().Add(new IndicatorManager { database = load.GetAsset<IndicatorDatabase>() });
    }

    public void Dispose() => _battle.Dispose();

    static ClientObject Scene => SimClient.Instance!.scene!;

    /// <summary>
    /// Looked up at each use, as the window can be gone in between; then it is null.
    /// </summary>
    static BossMapWindow? Window => WindowDatabase.GetWindow<BossMapWindow>();

    /// <summary>For as many seconds already.</summary>
    void SetBoss(ClientObject player, int seconds)
    {
        // Ticks are milliseconds, so the start is moved back: 60 seconds put it 60,000 ticks
        // before now.
        Scene.SetAttr(Attr.bigBossStartTime, SimClientNetManager.Instance.simTick - seconds * 1000);
        Scene.SetAttr(Attr.bigBoss, player.simObjId);
        _battle.Client.Step(0.1f);
    }

    [Fact]
    public void Players_see_how_soon_the_boss_wins_and_where_an_enemy_is_the_boss()
    {
        BossRuntimeData.noticeTime = 20;
        Scene.SetAttr(Attr.bigBossCountDown, 100_000);
        Scene.SetAttr(Attr.bigBossState, (int)BigBossState.HasBegin);
        _battle.Client.StepUntil(static () => Window is { IsShow: true });

        SetBoss(ShownBattle.Enemies[0], seconds: 10);
        // Ten seconds are still within the noticeTime of 20.
        Assert.False(Window!.m_timeCountdown.Node.Active);
        Assert.True(IndicatorManager.current!.GetIndicator(1)!.visible);

        SetBoss(ShownBattle.Friend, seconds: 60);
        Assert.True(Window.m_timeCountdown.Node.Active);
        // Of 100 seconds the first 20 are notice, which leaves 80 for the bar. After 60 seconds 40
        // of them remain, so it is half of 200 wide.
        Assert.Equal(100, Window.m_timeCountdown.progressImage!.rect.width, 0.5f);
        Assert.False(IndicatorManager.current.GetIndicator(1)!.visible);

        // The view is told anew after a pause; results lie over nothing.
        _battle.CatchUp();
        _battle.Client.StepUntil(static () => Window is { IsShow: true });
        // SetBoss was not called again: the boss is found from the attributes the scene still has.
        Assert.Same(ShownBattle.Friend, BossRuntimeData.bossClientObject);
        SimClientManager.Instance!.ManualStop();
        _battle.Client.Step(0.1f);
        Assert.Null(Window);
        Assert.Null(IndicatorManager.current.GetIndicator(2));
    }
}
