/*
 * Checks that the performance export writes a header and one comma-separated line for an item that
 * was called, and reports failure through its result and message instead of throwing.
 */
namespace Skarn.Foundation.Tests;

public sealed class PerformanceTests : IDisposable
{
    readonly string _file = Path.GetTempFileName();

    public void Dispose() => File.Delete(_file);

    [Fact]
    public void The_export_lists_what_was_called()
    {
        var manager = new Performance.Manager();
        manager.mItems.Add(new() { type = "net", name = "read", count = 3, totalTime = 0.5, maxTime = 0.25, remarkableCount = 1 });
        // Its count stays 0, so it must not appear in the export.
        manager.mItems.Add(new() { type = "net", name = "idle" });

        Assert.True(manager.SaveToFile(_file, out var message));

        Assert.Equal("succeed", message);
        Assert.Equal(["分类,名称,调用次数,总时间,单次最长时间,显著调用次数", "net,read,3,0.5,0.25, 1"], File.ReadAllLines(_file));
    }

    [Fact]
    public void A_file_that_cannot_be_written_is_reported()
    {
        // The temporary file stands where a directory would be needed, so opening this path fails.
        Assert.False(Performance.SaveToFile(Path.Combine(_file, "inside-a-file"), out var message));
        Assert.NotEqual("succeed", message);
    }
}
