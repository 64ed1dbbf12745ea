using System.Text.Json;

namespace Skarn.Platform;

/// <summary>
/// Small values by name that outlive the program. A save replaces the file as a whole: after a crash at any moment either
/// the former values or the new ones are there.
/// </summary>
public sealed class SettingsStore
{
    static SettingsStore? _current;

    readonly string _path;
    readonly Dictionary<string, object> _values = [];

    public SettingsStore(string path)
    {
        _path = path;
        if (!File.Exists(path)) return;
        try
        {
            foreach (var (key, value) in JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(File.ReadAllBytes(path)) ?? [])
            {
                _values[key] = value.ValueKind switch
                {
                    JsonValueKind.String => value.GetString()!,
                    JsonValueKind.Number when value.TryGetInt32(out var number) => number,
                    // Without the cast a whole number would become a float here.
                    _ => (object)value.GetSingle(),
                };
            }
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or IOException or UnauthorizedAccessException)
        {
            // Someone else has damaged it. The next save begins it anew.
            GameLoop.Report(new ContentError(path, 0, $"the settings cannot be read: {e.Message}", e));
        }
    }

    /// <summary>The player's own settings, in the data folder.</summary>
    public static SettingsStore Current
    {
        get => _current ??= new(Path.Combine(AppFolders.Data, "settings.json"));
        set => _current = value;
    }

    public bool Has(string key) => _values.ContainsKey(key);

    /// <summary>The default also stands for a value of another kind.</summary>
    public int GetInt(string key, int otherwise = 0) => _values.GetValueOrDefault(key) is int value ? value : otherwise;

    public float GetFloat(string key, float otherwise = 0) => _values.GetValueOrDefault(key) switch
    {
        float value => value,
        // A whole number looks the same in the file.
        int value => value,
        _ => otherwise,
    };

    public string GetText(string key, string otherwise = "") => _values.GetValueOrDefault(key) as string ?? otherwise;

    public void Set(string key, int value) => _values[key] = value;
    public void Set(string key, float value) => _values[key] = float.IsFinite(value) ? value : throw new ArgumentException($"'{key}' cannot be {value}");
    public void Set(string key, string value) => _values[key] = value;

    /// <summary>Writes what was set. A failure is reported; the values stay in force for this run.</summary>
    public void Save()
    {
        var next = _path + ".new";
        try
        {
            using (var file = new FileStream(next, FileMode.Create, FileAccess.Write))
            {
                JsonSerializer.Serialize(file, _values);
                // On the disk before the name points to it, else a power cut could leave an empty file.
                file.Flush(flushToDisk: true);
            }
            File.Move(next, _path, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            GameLoop.Report(e);
        }
    }
}
