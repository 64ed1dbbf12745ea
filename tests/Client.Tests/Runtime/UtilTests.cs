/*
 * Checks small helpers of the client: hero and skin ownership, flags kept in records, name rules,
 * text colours, a thread signal, the main camera and memory totals. xunit builds the class anew
 * for each case, so each begins with a fresh client and player. TestClient.Dispose asserts that no
 * logged error is left, so a case that provokes one has to take it with TakeErrors.
 */
using Skarn.Net;
using Skarn.Platform;
using static Skarn.Client.UtilFunc;

namespace Skarn.Client.Tests;

public sealed class UtilTests : IDisposable
{
    readonly TestClient _client = new();
    readonly NetClient.NetGameObj _player = TestClient.AddPlayer();

    public void Dispose() => _client.Dispose();

    void Add(string record, params VarData[] cells)
    {
        // The cells of the first row fix the column types of the record, so later rows should
        // bring the same types in the same order.
        if (!_player.ExistsRecord(record)) _player.AddRecord(record, Array.ConvertAll(cells, static cell => cell.nType), false, false);
        _player.AddRecordRow(record, -1, VarList.Of(cells));
    }

    [Fact]
    public void Heroes_count_when_they_are_owned_and_the_server_has_opened_them()
    {
        // Skin n is bit n-1, so 0b101 gives skins 1 and 3. Hero 13 is not owned, 14 is owned but
        // its last cell is 0, and 15 has no row.
        Add(PlayerRec.player_hero_rec, 12, 1, 0b101, 2, 1);
        Add(PlayerRec.player_hero_rec, 13, 0, 0, 0, 1);
        Add(PlayerRec.player_hero_rec, 14, 1, 0, 0, 0);
        Assert.Equal([true, false, false, false], new[] { 12, 13, 14, 15 }.Select(HasHero));
        Assert.Contains("14", _client.TakeErrors());
        Assert.Equal([true, false, true], new[] { 1, 2, 3 }.Select(static skin => HasSkin(12, skin)));
        Assert.True(IsDressSkin(12, 2));

        NetManager.Instance.netClient.Receiver.Clear();
        Assert.False(HasHero(12) || HasSkin(12, 1));
    }

    [Fact]
    public void Flags_stand_in_rows_of_64()
    {
        // A flag is row * 64 + bit: bit 63 of row 0 is 63, bit 6 of row 1 is 64 + 6 = 70. Flags
        // from 128 on have no row and read as unset.
        Add(PlayerRec.player_title_rec, 1L << 63);
        Add(PlayerRec.player_title_rec, 1L << 6);
        Assert.Equal([63, 70], Enumerable.Range(0, 200).Where(static flag => testRecordFlag(PlayerRec.player_title_rec, flag)));
    }

    /// <summary>
    /// The limit is 14 columns, and a Chinese character takes two: seven of them just fit, and one
    /// more letter makes 15.
    /// </summary>
    [Theory]
    [InlineData("", ChangeName.isNull)]
    [InlineData("two words", ChangeName.hasSpace)]
    [InlineData("Ann\u200Ba", ChangeName.hasSpace)]         // not the Anna that she seems to be
    [InlineData("FourteenLetter", ChangeName.canUse)]
    [InlineData("FifteenLetters!", ChangeName.tooLong)]
    [InlineData("七个汉字可以用", ChangeName.canUse)]
    [InlineData("七个汉字可以用a", ChangeName.tooLong)]
    public void Names_are_checked(string name, ChangeName result) => Assert.Equal(result, CheckName(name));

    [Theory]
    [InlineData("<color=#FF0000>red</color><BR>plain", "red<br>plain")]
    [InlineData("<color=#FF0000>two words</color>", "<color=#FF0000>two words</color>")]
    public void Colours_come_off_single_words(string text, string plain) => Assert.Equal(plain, ClearColorStr(text));

    [Fact]
    public void A_routine_hears_of_another_thread_once()
    {
        using var signal = new AutoResetEvent(false);
        var wait = new WaitForEvent(signal, 0);
        Assert.True(wait.keepWaiting);
        signal.Set();
        // Reading keepWaiting takes the signal, because an AutoResetEvent resets when a wait
        // succeeds. One Set therefore gives a single false.
        Assert.False(wait.keepWaiting);
        Assert.True(wait.keepWaiting);
    }

    [Fact]
    public void The_main_camera_is_the_one_of_the_present_scene()
    {
        var first = new Node("old").Add<Camera>();
        // A camera without a clear colour is passed over.
        new Node("ui").Add(new Camera { ClearColor = null });
        Assert.Same(first, CameraManager.camera);
        Assert.Same(first.Node, CameraManager.brain!.Node);

        first.Node.Destroy();
        _client.Step();
        Assert.Null(CameraManager.brain);
        var second = new Node("new").Add<Camera>();
        Assert.Same(second, CameraManager.camera);
    }

    [Fact]
    public void Measured_memory_is_summed_up_in_a_file()
    {
        var item = MenoryAllocInfo.Get("ui", "lobby");
        Assert.Same(item, MenoryAllocInfo.Get("ui", "lobby"));
        MenoryAllocInfo.Get("ui", "never measured");
        for (var i = 0; i < 2; i++)
        {
            MenoryAllocInfo.Begin(item);
            GC.KeepAlive(new byte[100_000]);
            MenoryAllocInfo.End(item);
        }
        // The total of two rounds cannot exceed twice the larger one.
        Assert.InRange(item.totalMemory, 200_000, 2 * item.maxMemory);

        var file = Path.Combine(AppFolders.Data, "memory.txt");
        Assert.True(MenoryAllocInfo.SaveToFile(file, out _));
        Assert.Equal(["分类,名称,调用次数,总内存,单次最大内存", $"ui,lobby,2,{item.totalMemory},{item.maxMemory}"], File.ReadAllLines(file));
        Assert.False(MenoryAllocInfo.SaveToFile(AppFolders.Data, out var reason));
        Assert.NotEmpty(reason);
    }
}
