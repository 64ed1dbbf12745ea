using System.Text.Json;
using System.Text.Json.Serialization;

namespace Skarn.Sim;

/// <summary>How the escape mode ended for one player. It goes to the server while the others play on.</summary>
public sealed class StepResult
{
    public string? version;
    public string? battleType;

    [JsonConverter(typeof(PlayerCells))]
    public BattleResult.Item? playerInfo;

    public string ToJson() => JsonSerializer.Serialize(this, BattleResult.Options);

    /// <summary>Fails for what is no step result.</summary>
    public static StepResult Parse(string json) => JsonSerializer.Deserialize<StepResult>(json, BattleResult.Options) ?? throw new JsonException("no step result");

    /// <summary>An array too, but other cells than in the battle's result. Cells 2 and 6 are empty.</summary>
    sealed class PlayerCells : JsonConverter<BattleResult.Item>
    {
        public override BattleResult.Item Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            var cells = ResultCells.Read(ref reader);
            return new()
            {
                uid = cells.Text(0),
                name = cells.Text(1),
                hero = cells.Int(3),
                skin = cells.Int(4),
                kill = cells.Int(5),
                score = cells.Int(7),
                triple = cells.Int(8),
                quadra = cells.Int(9),
                penta = cells.Int(10),
                god = cells.Int(11),
                rank = cells.Int(12),
            };
        }

        public override void Write(Utf8JsonWriter writer, BattleResult.Item player, JsonSerializerOptions options)
        {
            writer.WriteStartArray();
            JsonSerializer.Serialize(writer, player.uid, options);
            JsonSerializer.Serialize(writer, player.name, options);
            writer.WriteNullValue();
            int[] numbers = [player.hero, player.skin, player.kill, 0, player.score, player.triple, player.quadra, player.penta, player.god, player.rank];
            foreach (var number in numbers) writer.WriteNumberValue(number);
            writer.WriteEndArray();
        }
    }
}
