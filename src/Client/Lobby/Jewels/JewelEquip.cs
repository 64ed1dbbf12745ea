/*
 * Holds the slots of one plan, built from the slot data, and sums up the jewels in them. SetJewel
 * and Empty change only the slots, so Count must run after them before the level and the
 * properties are read.
 */
namespace Skarn.Client;

/// <summary>One plan. Records count plans from 0, players from 1.</summary>
public sealed class JewelEquip(int index, IEnumerable<JewelEquipData> datas)
{
    readonly List<JewelSlot> m_slots = [.. datas.Select(static data => new JewelSlot(data))];

    public readonly int index = index;
    public string name = "";

    // Of all jewels together, as of the last Count.
    public int allJewelLevel;
    public readonly List<JewelData.PropertyItem> allJewelProperties = [];

    public JewelSlot[] slots => [.. m_slots];

    /// <summary>
    /// Goes by the index in the slot's data, not by its place in the list; SetJewel does nothing
    /// when no slot has it.
    /// </summary>
    public JewelSlot? getJewelSlot(int pos) => m_slots.Find(slot => slot.index == pos);

    public void SetJewel(int pos, Jewel? jewel) => getJewelSlot(pos)?.jewel = jewel;

    /// <summary>Takes nothing out on the server.</summary>
    public void Empty() => m_slots.ForEach(static slot => slot.jewel = null);

    public void Count()
    {
        allJewelLevel = 0;
        allJewelProperties.Clear();
        foreach (var jewel in m_slots.Select(static slot => slot.jewel).OfType<Jewel>())
        {
            allJewelLevel += jewel.data.level;
            foreach (var item in jewel.data.properties)
            {
                // Values add up only if property and way of adding both agree: Percent 5 and
                // Percent 3 become one entry of 8, but an Absolute 3 of that property stays apart.
                var known = allJewelProperties.FindIndex(other => (other.property, other.addType) == (item.property, item.addType));
                if (known < 0) allJewelProperties.Add(item);
                else allJewelProperties[known] = item with { value = allJewelProperties[known].value + item.value };
            }
        }
    }
}
