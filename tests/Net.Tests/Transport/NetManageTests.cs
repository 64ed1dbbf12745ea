/*
 * Checks how NetManage runs connections on a thread of its own, using Counter objects that count
 * how often they are started, updated and ended. A test adds counters and then polls them until
 * the expected calls have come.
 */
namespace Skarn.Net.Tests.Transport;

public class NetManageTests
{
    readonly NetManage _manage = new();

    /// <summary>A connection that counts its calls.</summary>
    sealed class Counter(Action? start = null, Action? update = null) : INet(new Listener())
    {
        /// <summary>
        /// Volatile because the manager's thread writes them while the test reads them.
        /// </summary>
        public volatile int Starts, Updates, Ends;

        public override bool Connect(string addr, int port) => true;
        protected override bool Queue(byte[] framed, int len) => true;

        public override bool ThreadStart()
        {
            Starts++;
            start?.Invoke();
            return true;
        }

        public override bool ThreadUpdate()
        {
            Updates++;
            update?.Invoke();
            // Returns false once the connection is cleared, which leads the manager to call
            // ThreadEnd.
            return !Closed;
        }

        public override void ThreadEnd() => Ends++;
    }

    [Fact]
    public void A_connection_that_fails_does_not_stop_the_others()
    {
        var badStart = new Counter(start: () => throw new("no start"));
        var badUpdate = new Counter(update: () => throw new("no update"));
        var good = new Counter();
        // good is added twice on purpose and must still be started only once.
        foreach (var net in new[] { badStart, badUpdate, good, good }) _manage.Add(net);

        Patience.Until(() => good.Updates > 2 && badUpdate.Updates > 2);

        // A connection whose start threw is not updated, while one whose update throws goes on
        // being updated.
        Assert.Equal((1, 0), (badStart.Starts, badStart.Updates));
        Assert.Equal(1, good.Starts);
    }

    [Fact]
    public void Nobody_waits_for_the_start_of_another_connection()
    {
        using var added = new ManualResetEventSlim();
        var slow = new Counter(start: () => Assert.True(added.Wait(10_000)));
        var next = new Counter();
        _manage.Add(slow);
        // Makes sure that slow is inside its start before next is added. If Add waited for that
        // start, added would not be set in time and slow would never be updated.
        Patience.Until(() => slow.Starts == 1);

        _manage.Add(next);
        added.Set();

        Patience.Until(() => slow.Updates > 0 && next.Updates > 0);
    }

    [Fact]
    public void Connections_can_come_after_the_last_one_has_ended()
    {
        // Each round leaves the manager without connections. Repeating it lets Add meet the end of
        // the last one at different moments.
        for (var round = 0; round < 20; round++)
        {
            var net = new Counter();
            _manage.Add(net);
            Patience.Until(() => net.Updates > 0);
            net.Clear();
            Patience.Until(() => net.Ends == 1);
        }
    }
}
