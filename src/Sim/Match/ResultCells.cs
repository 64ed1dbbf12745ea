using System.Text.Json;

namespace Skarn.Sim;

/// <summary>An array from elsewhere: what is missing or of another kind reads as nothing.</summary>
readonly struct ResultCells(JsonElement[] cells)
{
    public static ResultCells Read(ref Utf8JsonReader reader)
    {
        var array = JsonElement.ParseValue(ref reader);
        return new(array.ValueKind == JsonValueKind.Array ? [.. array.EnumerateArray()] : []);
    }

    public string? Text(int index) => index < cells.Length && cells[index].ValueKind == JsonValueKind.String ? cells[index].GetString() : null;

    public long Long(int index) => index < cells.Length && cells[index].ValueKind == JsonValueKind.Number && cells[index].TryGetInt64(out var number) ? number : 0;

    public int Int(int index) => (int)Long(index);
}
