/*
 * Writes the players and groups of a battle result as bare JSON arrays and reads them back. The
 * attributes on Item and Group make the serializer use ItemCells and GroupCells whenever a
 * BattleResult is written or parsed. No names are stored, so a cell's place alone says what it is,
 * and Read and Write have to keep the same order.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Skarn.Sim;

public sealed partial class BattleResult
{
    /// <summary>One player. The numbers behind the fields are the cells of the array.</summary>
    [JsonConverter(typeof(ItemCells))]
    public sealed record Item
    {
        /// <summary>From 1 on; only the result's own look-ups know it.</summary>
        public int rank;
        public string? uid;     // 0
        public string? name;    // 1
        public int group;       // 2
        public int hero;        // 3
        public int skin;        // 4
        public int prop;        // 5
        public int kill;        // 6
        public int assist;      // 7, only in the camp mode
        public int death;       // 8
        public int score;       // 9
        public int triple;      // 10
        public int quadra;      // 11
        public int penta;       // 12
        public int god;         // 13

        /// <summary>The raw value of a <see cref="Fix64"/>.</summary>
        public long kdi;        // 14
        public int floor;       // 15, only in the camp mode
    }

    /// <summary>
    /// Two cells, group and then score: group 1 with 250 points is [1,250].
    /// </summary>
    [JsonConverter(typeof(GroupCells))]
    public sealed record Group(int group, int score);

    sealed class ItemCells : JsonConverter<Item>
    {
        public override Item Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            var cells = ResultCells.Read(ref reader);
            // The rank has no cell and stays 0 here; GetItem sets it, as index + 1, in the copy it
            // returns.
            return new()
            {
                uid = cells.Text(0),
                name = cells.Text(1),
                group = cells.Int(2),
                hero = cells.Int(3),
                skin = cells.Int(4),
                prop = cells.Int(5),
                kill = cells.Int(6),
                assist = cells.Int(7),
                death = cells.Int(8),
                score = cells.Int(9),
                triple = cells.Int(10),
                quadra = cells.Int(11),
                penta = cells.Int(12),
                god = cells.Int(13),
                kdi = cells.Long(14),
                floor = cells.Int(15),
            };
        }

        public override void Write(Utf8JsonWriter writer, Item item, JsonSerializerOptions options)
        {
            writer.WriteStartArray();
            // The texts go through the serializer, not straight to the writer, so that the
            // converters in the options apply to them.
            JsonSerializer.Serialize(writer, item.uid, options);
            JsonSerializer.Serialize(writer, item.name, options);
            // Cells 2 to 15, after the two texts. The array is of long because kdi is one; the int
            // fields widen without loss. A new field belongs at the end, here and in Read, since
            // one in the middle would shift all the cells behind it.
            long[] numbers =
            [
                item.group, item.hero, item.skin, item.prop, item.kill, item.assist, item.death, item.score,
                item.triple, item.quadra, item.penta, item.god, item.kdi, item.floor,
            ];
            foreach (var number in numbers) writer.WriteNumberValue(number);
            writer.WriteEndArray();
        }
    }

    sealed class GroupCells : JsonConverter<Group>
    {
        public override Group Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            var cells = ResultCells.Read(ref reader);
            return new(cells.Int(0), cells.Int(1));
        }

        public override void Write(Utf8JsonWriter writer, Group group, JsonSerializerOptions options)
        {
            writer.WriteStartArray();
            writer.WriteNumberValue(group.group);
            writer.WriteNumberValue(group.score);
            writer.WriteEndArray();
        }
    }
}
