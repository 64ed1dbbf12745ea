namespace Skarn.Client;

/// <summary>How much memory pieces of work take, by category and name: bracket them with Begin and End.</summary>
public static class MenoryAllocInfo
{
    public sealed class Item
    {
        public string type = "";
        public string name = "";
        public long count;
        public long totalMemory;
        public long maxMemory;
        public long startMemory;

        public void Clear() => count = totalMemory = maxMemory = 0;
    }

    public static class MenoryAllocManager
    {
        /// <summary>Lock it while you read or change it.</summary>
        public static List<Item> items { get; } = [];

        public static void Clear()
        {
            lock (items) items.ForEach(static item => item.Clear());
        }
    }

    public static Item Get(string type, string name)
    {
        var items = MenoryAllocManager.items;
        lock (items)
        {
            if (items.Find(known => known.type == type && known.name == name) is { } item) return item;
            items.Add(item = new() { type = type, name = name });
            return item;
        }
    }

    public static void Begin(Item item) => item.startMemory = GC.GetTotalAllocatedBytes(precise: true);

    public static void End(Item item)
    {
        var growth = GC.GetTotalAllocatedBytes(precise: true) - item.startMemory;
        item.count++;
        item.totalMemory += growth;
        item.maxMemory = Math.Max(item.maxMemory, growth);
    }

    public static bool SaveToFile(string fileName, out string message)
    {
        try
        {
            using var writer = new StreamWriter(fileName) { NewLine = "\n" };
            writer.WriteLine("分类,名称,调用次数,总内存,单次最大内存");
            lock (MenoryAllocManager.items)
            {
                foreach (var item in MenoryAllocManager.items.Where(static item => item.count > 0))
                    writer.WriteLine($"{item.type},{item.name},{item.count},{item.totalMemory},{item.maxMemory}");
            }
            message = "succeed";
            return true;
        }
        catch (Exception e)
        {
            message = e.Message;
            return false;
        }
    }
}
