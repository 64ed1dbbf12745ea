/*
 * Checks the byte buffers that hold messages and network data between a writer and a reader.
 * BinaryQueue stores records one after another, each behind a four-byte length, while the Net
 * buffers hold plain bytes without borders. The double variants pair two such buffers: writes go
 * to one side, reads come from the other, and flip swaps them. A flip also empties the side that
 * will be written next, so whatever was left unread there is lost.
 */
namespace Skarn.Foundation.Tests;

public class ByteQueueTests
{
    /// <summary>
    /// Values start again at 0 after 255, so long runs repeat every 256 bytes.
    /// </summary>
    static byte[] Bytes(int count) => Enumerable.Range(0, count).Select(i => (byte)i).ToArray();

    [Fact]
    public void Records_are_read_in_order_and_in_place()
    {
        var queue = new BinaryQueue();
        Assert.True(queue.push([9, 1, 2, 3], 1, 2));
        Assert.True(queue.push([], 0, 0));
        Assert.True(queue.push([5], 0, 1));

        // Offsets point behind the length prefix: the first record has its prefix at 0 to 3 and
        // its bytes at 4, the empty one its prefix at 6 and its offset at 10.
        Assert.Equal([(4, 2), (10, 0), (14, 1)], ReadAll(queue.peek));
        Assert.Equal([2, 0, 0, 0, 1, 2, 0, 0, 0, 0, 1, 0, 0, 0, 5], queue.data[..queue.size]);
        Assert.Equal(1024, queue.data.Length);
    }

    delegate bool Peek(out byte[] data, out int offset, out int len);

    /// <summary>
    /// Each successful peek moves on to the next record, which is what ends this loop; the bytes
    /// stay in the buffer.
    /// </summary>
    static List<(int Offset, int Length)> ReadAll(Peek peek)
    {
        var records = new List<(int, int)>();
        while (peek(out _, out var offset, out var length)) records.Add((offset, length));
        return records;
    }

    [Fact]
    public void A_full_queue_refuses_and_keeps_what_it_has()
    {
        var queue = new BinaryQueue();
        // With its prefix this record leaves 96 bytes of the 1 MiB limit. The next one may
        // therefore have 92 bytes, since 92 + 4 fits exactly and 93 + 4 does not.
        Assert.True(queue.push(new byte[0x100000 - 100], 0, 0x100000 - 100));

        Assert.False(queue.push(new byte[93], 0, 93));
        Assert.True(queue.push(new byte[92], 0, 92));
        Assert.Equal(0x100000, queue.data.Length);
        Assert.False(queue.push([1], 0, 2));

        queue.maxCapacity = 0x200000;
        Assert.True(queue.push([1], 0, 1));
    }

    [Fact]
    public void A_cleared_queue_gives_up_half_of_a_buffer_it_hardly_used()
    {
        var queue = new BinaryQueue();
        queue.push(new byte[4000], 0, 4000);
        queue.clear();
        Assert.Equal(4096, queue.data.Length);

        // A record of 96 takes 100 bytes with its prefix. Each clear halves the buffer at most
        // once, and 1024 is the floor.
        foreach (var capacity in new[] { 2048, 1024, 1024 })
        {
            queue.push(new byte[96], 0, 96);
            queue.clear();
            Assert.Equal(capacity, queue.data.Length);
        }
        Assert.True(queue.empty);
    }

    [Fact]
    public void A_double_queue_passes_on_what_was_pushed_before_the_flip()
    {
        var queue = new BinaryDblQueue();
        queue.push([1], 0, 1);
        queue.push([2, 3], 0, 2);
        Assert.Empty(ReadAll(queue.peek));

        queue.flip();
        queue.push([4, 5, 6], 0, 3);
        Assert.Equal([(4, 1), (9, 2)], ReadAll(queue.peek));

        queue.flip();       // drops the unread record
        // The record of three bytes became readable with the flip before and is dropped by this
        // one.
        queue.flip();
        Assert.Empty(ReadAll(queue.peek));
        Assert.True(queue.empty);
    }

    [Fact]
    public void Received_bytes_are_taken_from_the_front()
    {
        var buffer = new NetRecvBuffer(4, 16);
        // Takes nine bytes from index 1 on, so the values are 1 to 9.
        buffer.put(Bytes(10), 1, 9);

        buffer.pop(7);
        Assert.Equal([8, 9], buffer.data[..buffer.length]);
        AssertFails("pop failed, len too large", () => buffer.pop(3));
        // 2 + 15 would pass the maximum of 16. The refused call keeps the two bytes, and 14 more
        // then fill the buffer exactly.
        AssertFails("put failed, out range", () => buffer.put(Bytes(15), 0, 15));
        Assert.Equal(2, buffer.length);
        buffer.put(Bytes(14), 0, 14);
        Assert.Equal(16, buffer.data.Length);
    }

    [Fact]
    public void A_send_buffer_is_filled_and_then_drained()
    {
        var buffer = new NetSendBuffer(1024, 4096, true);
        buffer.put(Bytes(1000), 1000);
        buffer.put(Bytes(900), 900);
        Assert.Equal(2048, buffer.data.Length);
        Assert.Equal(Bytes(1000).Concat(Bytes(900)), buffer.data[..buffer.length]);

        buffer.pop(1);
        // Popping advances start and leaves the bytes where they are. From then on put is refused
        // until everything is popped.
        Assert.Equal((1, 1899), (buffer.start, buffer.length));
        AssertFails("put failed, not front buffer", () => buffer.put([1], 1));
        AssertFails("pop failed, len too large", () => buffer.pop(1900));

        buffer.pop(1899);
        buffer.put([1], 1);
        buffer.pop(1);
        Assert.Equal(1024, buffer.data.Length);
        AssertFails("put failed, out range", () => buffer.put(new byte[4097], 4097));
    }

    [Fact]
    public void Outgoing_bytes_change_sides_with_the_flip()
    {
        var queue = new NetSendBufferDblQueue(1024, 4096, true);
        queue.put([1, 2, 3], 3);
        // The bytes just put are on the front side, and the back stays empty until the flip.
        Assert.Equal((0, false), (queue.backLength, queue.frontEmpty));

        queue.flip();
        queue.backPop(1);
        queue.put([4], 1);
        Assert.Equal([2, 3], Unsent(queue));

        queue.flip();       // drops the two unsent bytes
        Assert.Equal([4], Unsent(queue));
        Assert.True(queue.frontEmpty);
    }

    static byte[] Unsent(NetSendBufferDblQueue queue) => queue.backData.AsSpan(queue.backStart, queue.backLength).ToArray();

    static void AssertFails(string message, Action action) =>
        Assert.Equal(message, Assert.Throws<InvalidOperationException>(action).Message);
}
