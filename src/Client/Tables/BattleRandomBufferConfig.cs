using Skarn.Sim;

namespace Skarn.Client;

/// <summary>The buffers of the draw at battle begin, in the order of the wheel's sectors.</summary>
public sealed class BattleRandomBufferConfig : DataAsset
{
    public Item[] items = [];

    /// <summary>A buffer by its name, and its percent: all together are 100.</summary>
    public sealed class Item
    {
        public string key = "";
        public int ratio;
    }

    /// <summary>Takes the place of what the battle's configuration holds.</summary>
    public void LoadSimData()
    {
        var list = ConfigManage.Instance!.battleRandomBufferList;
        list.Clear();
        foreach (var item in items) list.Add(new(item.key, item.ratio));
    }
}
