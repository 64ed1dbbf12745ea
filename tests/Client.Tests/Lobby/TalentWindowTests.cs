/*
 * Checks that the talent window shows what the server says and only asks for changes. The
 * constructor loads the built tree, gives the player a level, two points and no talents, and opens
 * the window. Tell plays the server by writing the points and the talent record, after which the
 * tests read the levels and buttons in the window. Nothing answers a click by itself, so a test
 * can look at the time between request and answer.
 */
using Skarn.Net;

namespace Skarn.Client.Tests;

/// <summary>The game's own window and tree, in which 1 is the first talent and 3 follows it.</summary>
public sealed class TalentWindowTests : IDisposable
{
    readonly TestClient _client = new();
    readonly NetClient.NetGameObj _player = TestClient.AddPlayer();

    public TalentWindowTests()
    {
        _client.AddBuilt("talent");
        _client.AddBuilt("windows/playertalentwindow");
        _client.AddMessageBox();
        _client.Run(TalentDatabase.LoadDatabase());
        _player.AddAttr(PlayerAttr.level, VarType.Int32);
        _player.AddAttr(PlayerAttr.remainTalentPoint, VarType.Int32);
        _player.AddRecord(PlayerRec.player_talent_rec, [VarType.Int32, VarType.Int32], true, true);
        _player.SetAttr(PlayerAttr.level, 5);
        Tell(points: 2);
        Open();
    }

    public void Dispose() => _client.Dispose();

    static PlayerTalentWindow Window => WindowDatabase.GetWindow<PlayerTalentWindow>()!;

    static TalentOperateUI Detail => Window.talentOperateUI!;

    /// <summary>
    /// Reads the levels from the cells of the window, not from the record. Talents at 0 are left
    /// out, so "1:2 3:1" means that just these two are raised, and an empty text that none is.
    /// </summary>
    static string Levels => string.Join(' ', TalentDatabase.config.items.Where(static talent => Window.GetItem(talent.id)!.level > 0).OrderBy(static talent => talent.id).Select(static talent => $"{talent.id}:{Window.GetItem(talent.id)!.level}"));

    void Open()
    {
        WindowDatabase.ShowWindow<PlayerTalentWindow>();
        _client.StepUntil(static () => WindowDatabase.GetWindow<PlayerTalentWindow>() is { IsShow: true });
    }

    /// <summary>What the server says: first the points, then the talents.</summary>
    void Tell(int points, params (int Id, int Level)[] talents)
    {
        _player.SetAttr(PlayerAttr.remainTalentPoint, points);
        // The record is emptied first, so talents that are not passed are taken back. Tell(2)
        // alone clears the whole tree.
        _player.ClearRecord(PlayerRec.player_talent_rec);
        foreach (var (id, level) in talents) _player.AddRecordRow(PlayerRec.player_talent_rec, _player.GetRecordRows(PlayerRec.player_talent_rec), VarList.Of(id, level));
    }

    void TakeAllBack()
    {
        Detail.washPointButton.Click();
        var box = TestClient.Boxes.Single(static box => box.IsShow);
        // The result is set first, so that it stands when the box closes.
        box.DialogResult = DialogResult.OK;
        box.Close();
    }

    [Fact]
    public void Only_the_server_raises_talents()
    {
        Assert.True(Detail.activeButton.interactable);
        Detail.activeButton.Click();
        _client.Step(1);
        // The click has only asked; without an answer the level stays at 0.
        Assert.Equal("", Levels);

        Tell(1, (1, 2));
        Assert.Equal("1:2", Levels);
        // A point is left, but the talent in the detail is at 2 and goes no further.
        Assert.False(Detail.activeButton.interactable);

        // The guide finds talents by their cells, also when the window is opened again.
        Window.Close();
        Open();
        _client.Tap(RuntimeUIManager.GetUIComponent("talent_(4, 3)_button")!.Node);
        Assert.StartsWith("TalentHeart", Detail.nameText.text);
        Assert.True(Detail.activeButton.interactable);
        Tell(0, (1, 2), (3, 1));
        // Talent 3 could still grow, but the last point is spent.
        Assert.False(Detail.activeButton.interactable);
        // A new level brings nothing but a point.
        _player.SetAttr(PlayerAttr.remainTalentPoint, 1);
        // The points changed without any change to the talents, and that alone must refresh the
        // button.
        Assert.True(Detail.activeButton.interactable);
    }

    [Fact]
    public void Talents_can_be_taken_back_again_after_a_while_however_late_the_answer_comes()
    {
        Tell(0, (1, 2));
        TakeAllBack();
        _client.Step(0.6f);
        // The window already shows the empty tree although the server has not answered.
        Assert.Equal("", Levels);
        Assert.False(Detail.washPointButton.interactable);

        Window.Close();
        Open();
        // Opened again, it reads the record, in which the talent still stands.
        Assert.Equal("1:2", Levels);
        Tell(2);
        Assert.Equal("", Levels);
        _client.Step(1);
        // The answer does not free the button; only time does, as the further five seconds show.
        Assert.False(Detail.washPointButton.interactable);
        Assert.True(Detail.activeButton.interactable);
        _client.Step(5);
        Assert.True(Detail.washPointButton.interactable);
    }
}
