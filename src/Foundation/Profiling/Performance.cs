/*
 * Keeps one list of call statistics for the process and writes it out as text, a heading and then
 * a line for each item that was called at least once. The static SaveToFile hands over to the
 * single Manager, which holds the lock on mItems while it walks the list.
 */
using System.Globalization;

namespace Skarn.Foundation;

/// <summary>Call statistics by category and name, exported as a comma-separated text file.</summary>
public static class Performance
{
    public sealed class Item
    {
        public string type = "";
        public string name = "";
        public long count;
        public double totalTime;
        public double maxTime;

        /// <summary>Calls longer than <see cref="Manager.mRemarkableTime"/>.</summary>
        public long remarkableCount;
    }

    public sealed class Manager
    {
        public static Manager Instance { get; } = new();

        /// <summary>Lock it while you read or change it.</summary>
        public readonly List<Item> mItems = [];

        public readonly double mRemarkableTime = 0.003;

        public bool SaveToFile(string fileName, out string message)
        {
            try
            {
                using var writer = new StreamWriter(fileName);
                writer.WriteLine("分类,名称,调用次数,总时间,单次最长时间,显著调用次数");
                lock (mItems)
                {
                    foreach (var item in mItems.Where(item => item.count > 0))
                    {
                        // Invariant culture keeps the decimal point: a decimal comma would split
                        // 0.5 into two columns.
                        writer.WriteLine(string.Create(CultureInfo.InvariantCulture,
                            $"{item.type},{item.name},{item.count},{item.totalTime},{item.maxTime}, {item.remarkableCount}"));
                    }
                }
                message = "succeed";
                // The writer is disposed on the way out, still inside the try. If that last flush
                // fails, the catch replaces the message and the result is false after all.
                return true;
            }
            catch (Exception e)
            {
                message = e.Message;
                return false;
            }
        }
    }

    public static bool SaveToFile(string fileName, out string message) => Manager.Instance.SaveToFile(fileName, out message);
}
