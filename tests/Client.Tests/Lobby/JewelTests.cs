/*
 * Drives the jewel window of a real client against a lobby that runs within the test: filling
 * slots, counting free jewels, renaming a plan and drawing. The constructor, which xUnit runs anew
 * for each test, loads the bundles, enters the lobby, fills the player's tables and only then
 * shows the window. Tests act by clicking, and play the server by writing rows into the player's
 * tables or by sending messages through TestLobby. What the client has sent is read from Heard.
 */
using Skarn.Net;
using Skarn.Platform;

namespace Skarn.Client.Tests;

/// <summary>In the game's own tables slots 0 to 2 take raspberries and are open to players of level 12; 3 opens with level 15.</summary>
public sealed class JewelTests : IDisposable
{
    const string Sharp = "RaspberrySharp3", Sour = "RaspberrySour1";

    readonly TestClient _client = new();
    readonly TestLobby _lobby = new();

    public JewelTests()
    {
        foreach (var bundle in (string[])["jewel", "scenes/lobby", "windows/mainwindow", "windows/jewelwindow"]) _client.AddBuilt(bundle);
        _client.AddMessageBox();
        _client.AddWindow<PopInfoWindow>("<Node><Rect /><Node id='toast'><Label /></Node><PopItemControl template='#toast' /><PopInfoWindow /></Node>");
        _client.Run(JewelDatabase.LoadDatabase());
        _lobby.Enter();
        _client.StepUntil(static () => WindowDatabase.GetWindow<MainWindow>() is { IsShow: true });

        // The player object belongs to the connection, so this can only follow Enter. An attribute
        // is added before it is set, and a table before its rows.
        var player = TestLobby.Player;
        player.AddAttr(PlayerAttr.level, VarType.Int32);
        player.SetAttr(PlayerAttr.level, 12);
        player.AddRecord(PlayerRec.player_jewel_bag_rec, [VarType.String, VarType.Int32, VarType.Int32, VarType.Int32], true, true);
        player.AddRecord(PlayerRec.jewel_plan_rec, [VarType.Int32, VarType.String, VarType.Int32], true, true);
        player.AddRecord(PlayerRec.jewel_plan_name_rec, [VarType.Int32, VarType.String], true, true);
        player.AddRecord(PlayerRec.jewel_plan_ref_rec, [VarType.String, VarType.Int32, VarType.Int32], true, true);
        // Two Sharp and one Sour are owned. The rows below put one Sharp into slot 0 of plan 1, so
        // plan 0, which the window shows, is still empty.
        Add(PlayerRec.player_jewel_bag_rec, Sharp, 2, 1, 3);
        Add(PlayerRec.player_jewel_bag_rec, Sour, 1, 0, 1);
        Add(PlayerRec.jewel_plan_rec, 1, Sharp, 0);
        Add(PlayerRec.jewel_plan_ref_rec, Sharp, 1, 1);
        WindowDatabase.ShowWindow<JewelWindow>();
        _client.StepUntil(static () => WindowDatabase.GetWindow<JewelWindow>() is { IsShow: true });
    }

    public void Dispose()
    {
        _client.Dispose();
        _lobby.Dispose();
    }

    /// <summary>
    /// Looked up at each use, since a test may close the window and show it again.
    /// </summary>
    static JewelWindow Window => WindowDatabase.GetWindow<JewelWindow>()!;

    static void Add(string record, params VarData[] row) => TestLobby.Player.AddRecordRow(record, -1, VarList.Of(row));

    static JewelUI[] CellsOf(Component list) => [.. list.Node.GetAllBelow<JewelUI>()];

    /// <summary>
    /// Gives texts such as "RaspberrySharp3 2", the jewel and how many are free, in the order of
    /// the cells. A cell without a jewel would throw here.
    /// </summary>
    static string[] Names(Component list) => [.. CellsOf(list).Select(static cell => $"{cell.jewel!.data.ID} {cell.jewel.freeAmount}")];

    [Fact]
    public void One_slot_after_another_is_filled_with_what_the_plan_has_left()
    {
        // Slot 3 needs level 15 and the player has 12, so the click must not open the list of
        // jewels.
        Window.m_jewelEquipUI.GetSlotUI(3)!.Click();
        Assert.False(Window.m_jewelSlotOpUI.Node.Active);

        Window.m_jewelEquipUI.GetSlotUI(0)!.Click();
        // The one in the other plan is free for this one.
        Assert.Equal([$"{Sharp} 2", $"{Sour} 1"], Names(Window.m_jewelSlotOpUI));
        CellsOf(Window.m_jewelSlotOpUI)[0].OnPointerClick(null!);
        // Only the end is compared, because a request's serial number stands before its arguments.
        _lobby.Until(() => _lobby.Heard.Exists(static heard => heard.EndsWith($"enchaseJewel,{Sharp},0,0")));
        // Asking alone does not move on to the next slot; that waits for the player's tables to
        // change.
        Assert.Equal(0, Window.m_jewelSlotOpUI.target!.index);

        // These two rows are what the server would write for the jewel in plan 0. No step of the
        // client follows them, so the window must react while the rows are added. Of two Sharp one
        // is now used by this plan, which leaves 1.
        Add(PlayerRec.jewel_plan_ref_rec, Sharp, 0, 1);
        Add(PlayerRec.jewel_plan_rec, 0, Sharp, 0);
        Assert.Equal(1, Window.m_jewelSlotOpUI.target!.index);
        Assert.Equal([$"{Sharp} 1", $"{Sour} 1"], Names(Window.m_jewelSlotOpUI));
    }

    [Fact]
    public void Jewels_are_those_of_the_new_connection()
    {
        // Opened after this, the window hears later that the player is back: his object comes with all that it holds.
        WindowDatabase.CloseWindow<JewelWindow>();
        // Gives the new player object a bag table without rows. Sour was only in the old object,
        // so a window that still read that one would go on showing it.
        NetManager.Instance.onNetStatusChanged += static (_, status) =>
        {
            if (status == NetStatus.ingame) TestLobby.Player.AddRecord(PlayerRec.player_jewel_bag_rec, [VarType.String, VarType.Int32, VarType.Int32, VarType.Int32], true, true);
        };
        WindowDatabase.ShowWindow<JewelWindow>();
        _client.StepUntil(static () => WindowDatabase.GetWindow<JewelWindow>() is { IsShow: true });
        Window.menuPages.currentPageIndex = 1;
        Assert.Contains($"{Sour} 1", Names(Window.m_jewelBagUI));
        _lobby.Break();
        _lobby.Until(NetStatus.connecting);
        _lobby.LetIn();
        Assert.DoesNotContain($"{Sour} 1", Names(Window.m_jewelBagUI));
        Assert.Contains("网络错误", _client.TakeErrors());
    }

    [Fact]
    public void Bag_counts_what_any_plan_uses()
    {
        // Here another plan counts for nothing.
        Window.m_jewelEquipUI.GetSlotUI(0)!.Click();
        Window.menuPages.currentPageIndex = 1;
        Window.m_jewelBagUI.levelPages[2].toggle.isOn = true;
        // Two are owned and one is in plan 1, which leaves 1, whereas the list for a slot of plan
        // 0 shows 2.
        Assert.Equal($"{Sharp} 1", Names(Window.m_jewelBagUI)[0]);
    }

    /// <summary>It has a space, which no name that players give may have.</summary>
    [Fact]
    public void A_plan_may_keep_the_name_it_has()
    {
        Window.m_jewelEquipMenuUI.renameButton.Click();
        var rename = Window.m_jewelEquipRenameUI;
        // Plan and input get the same text, so the name is unchanged when the button is clicked.
        rename.renameInput.text = rename.equip!.name = "Plan 1";
        rename.sureButton.Click();
        Assert.False(rename.Node.Active);
    }

    [Fact]
    public void Draws_go_on_after_a_refusal_and_after_silence()
    {
        Window.menuPages.currentPageIndex = 2;
        var draws = Window.m_jewelDrawUI;
        var button = draws.GetDrawButton(JewelDrawType.C)!.clickBtn;
        // The first request is refused and the second gets no answer. After either one the buttons
        // must come back.
        for (var asked = 1; asked <= 2; asked++)
        {
            button.Click();
            Assert.False(draws.btnContent.Node.Active);
            _lobby.Until(() => _lobby.Heard.Count(static heard => heard.EndsWith("drawJewel,3")) == asked);
            if (asked == 1)
            {
                _lobby.Say(ServerMessage.rpcResult, writer =>
                {
                    // The answer must carry the serial of the request, which is the second word of
                    // what was heard, as in "jewel 1 drawJewel,3".
                    writer.WriteInt64(long.Parse(_lobby.Heard.Last(static heard => heard.EndsWith("drawJewel,3")).Split(' ')[1]));
                    writer.WriteVarList(VarList.Of(false, "Lack_capital4"));
                });
                _lobby.Until(() => draws.btnContent.Node.Active);
                _client.Step(1);
            }
            else
            {
                // Nothing answers this time, so only the passing of time can bring the buttons
                // back.
                _client.Step(9);
                Assert.True(draws.btnContent.Node.Active);
            }
        }
    }
}
