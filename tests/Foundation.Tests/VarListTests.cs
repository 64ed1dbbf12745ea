/*
 * Checks that released value lists return to a pool kept by length and by thread, and that copying
 * a range between lists happens whole or not at all. Lists come from VarList.Create or, filled
 * with text, from Texts. OnNewThread asks for a list from another thread, which must not see this
 * thread's pool.
 */
namespace Skarn.Foundation.Tests;

public class VarListTests
{
    [Fact]
    public void A_released_list_is_the_next_one_of_its_length_on_that_thread()
    {
        // Created with two entries and grown to three: the length at release decides the pool, so
        // Create(3) finds it, values uncleared.
        var list = VarList.Create(2);
        list.SetInt32(0, 5);
        list.SetInt32(1, 6);
        list.AddInt32(7);
        list.Release();

        // Asked before this thread takes the list back, so a pool shared by threads would hand it
        // out here.
        var elsewhere = OnNewThread(() => VarList.Create(3));
        var again = VarList.Create(3);

        Assert.NotSame(list, elsewhere);
        Assert.Equal("null,null,null", elsewhere.ToString());
        Assert.Same(list, again);
        Assert.Equal("5,6,7", again.ToString());
    }

    static VarList OnNewThread(Func<VarList> make)
    {
        VarList? made = null;
        var thread = new Thread(() => made = make());
        thread.Start();
        thread.Join();
        return made!;
    }

    [Fact]
    public void The_pools_hold_lists_of_0_to_127_entries()
    {
        Assert.Equal(127, VarList.Create(127).Count);
        Assert.Null(VarList.Create(128));
        Assert.Null(VarList.Create(-1));

        var tooLong = new VarList();
        for (var i = 0; i < 128; i++) tooLong.AddInt32(i);
        tooLong.Release();
        Assert.Throws<InvalidOperationException>(tooLong.Clone);
    }

    [Fact]
    public void The_shared_empty_list_never_enters_a_pool()
    {
        VarList.Empty.Release();

        Assert.NotSame(VarList.Empty, VarList.Create(0));
        Assert.Same(VarList.Empty, VarList.Empty.Clone());
    }

    [Theory]
    [InlineData(0, -5, 0, "1,2,3,x,x")]     // all
    [InlineData(1, 2, 0, "x,3,x,x,x")]      // from the third on
    [InlineData(3, 0, 2, "x,x,x,1,2")]
    public void Ranges_of_entries_are_copied(int index, int begin, int count, string expected)
    {
        // A negative begin counts as 0 and a count of 0 means up to the end: (1, 2, 0) puts only
        // "3" at index 1.
        var target = Texts("x", "x", "x", "x", "x");

        target.Set(index, Texts("1", "2", "3"), begin, count);

        Assert.Equal(expected, target.ToString());
    }

    [Fact]
    public void A_range_that_does_not_fit_changes_nothing()
    {
        var target = Texts("x", "x");

        // Two entries from index 1 need three places. Not even the one that would fit is written.
        Assert.Throws<ArgumentOutOfRangeException>(() => target.Set(1, Texts("1", "2"), 0, 0));
        Assert.Throws<ArgumentOutOfRangeException>(() => target.SetInt32(2, 1));
        Assert.Equal("x,x", target.ToString());
    }

    static VarList Texts(params string[] texts)
    {
        var list = new VarList();
        foreach (var text in texts) list.AddString(text);
        return list;
    }
}
