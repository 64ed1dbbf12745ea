using System.Globalization;
using System.Numerics;
using System.Text;
using System.Text.Json.Nodes;
using System.Xml.Linq;
using Skarn.Client;

namespace Skarn.ContentBuilder;

/// <summary>Strews small things over a map, always in the same places.</summary>
sealed class MapDetails(MapFile map)
{
    const int CellsAround = 2;

    /// <summary>Of the parts in which the view shows and hides things. So many round the viewer's fill its picture.</summary>
    static readonly Vector2 GridSize = new(500);

    /// <summary>Of one kind are made ahead.</summary>
    const int MostAhead = 24;

    /// <summary>From one touchable thing to the next.</summary>
    const float Apart = 240;

    readonly List<(string Key, SceneDetailData.Detail Detail)> _details = [];
    readonly JsonArray _strewn = [];
    readonly Random _random = new(7);

    /// <summary>A model again and again, at the foot of whatever stands on the map.</summary>
    public void Strew(RecipeLine line)
    {
        var places = new JsonArray();
        var (model, material, size) = (line.Word(2, "a model"), line.Word(3, "a material"), line.Float("size", 1));
        foreach (var (x, z) in Choose(line, (x, z) => Around(x, z, 1).Any(static sign => sign is MapFile.Wall or MapFile.Fence or MapFile.Grass)))
        {
            var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, Between(-0.6f, 0.6f));
            places.Add(Write(Matrix4x4.CreateScale(size * Between(0.75f, 1.2f)) * Matrix4x4.CreateFromQuaternion(turn) * Matrix4x4.CreateTranslation(Near(x, z))));
        }
        _strewn.Add(new JsonObject { ["mesh"] = model, ["material"] = material, ["matrices"] = places });
    }

    /// <summary>Things on the open floor that can be touched. None beside grass: they would tell who hides there.</summary>
    public void Put(RecipeLine line)
    {
        var (key, reach) = (line.Word(2, "a template"), line.Float("touch", 0));
        foreach (var (x, z) in Choose(line, IsFree))
            _details.Add((key, new() { pos = Near(x, z), angle = new(0, Between(-25, 25), 0), scale = new(Between(0.85f, 1.15f)), radius = reach }));
    }

    bool IsFree(int x, int z) => Around(x, z, 1).All(static sign => sign == MapFile.Floor)
        && _details.TrueForAll(other => Vector3.Distance(other.Detail.pos, map.MiddleOf((x, z))) > Apart);

    /// <summary>As many cells of the open floor as the line wants, as long as there are some that fit.</summary>
    IEnumerable<(int X, int Z)> Choose(RecipeLine line, Func<int, int, bool> fits)
    {
        var cells = map.Find(MapFile.Floor).ToArray();
        _random.Shuffle(cells);
        return cells.Where(cell => fits(cell.X, cell.Z)).Take((int)line.ToFloat(line.Word(1, "a number")));
    }

    IEnumerable<char> Around(int x, int z, int reach) =>
        from column in Enumerable.Range(x - reach, 2 * reach + 1)
        from row in Enumerable.Range(z - reach, 2 * reach + 1)
        where (uint)column < (uint)map.Width && (uint)row < (uint)map.Height
        select map[column, row];

    Vector3 Near(int x, int z) => map.MiddleOf((x, z)) + new Vector3(MathF.Round(Between(-35, 35)), 0, MathF.Round(Between(-35, 35)));

    float Between(float low, float high) => low + _random.NextSingle() * (high - low);

    /// <summary>What the map's template needs to show it all.</summary>
    public static IEnumerable<XElement> Show(string name) =>
    [
        new("InstancedMeshDrawer", new XAttribute("data", $"scenedetails:{name}_InstancedMeshes")),
        new("SceneDetailManager", new XAttribute("data", $"scenedetails:{name}_SceneDetails")),
    ];

    public IEnumerable<PackedAsset> Pack(string name)
    {
        yield return Pack<InstancedMeshData>(name + "_InstancedMeshes", new() { ["instancedMeshes"] = _strewn });
        var data = new SceneDetailData { gridSize = GridSize };
        yield return Pack<SceneDetailData>(name + "_SceneDetails", new()
        {
            ["gridSize"] = Write(GridSize.X, GridSize.Y),
            ["viewGridCount"] = Write(new Int2(CellsAround, CellsAround)),
            ["visualCounts"] = new JsonArray([.. _details.CountBy(static entry => entry.Key).Select(static kind =>
                new JsonObject { ["key"] = kind.Key, ["prefab"] = kind.Key, ["count"] = Math.Min(kind.Value, MostAhead) })]),
            ["grids"] = new JsonArray([.. _details.GroupBy(entry => data.GetGridIndexFromPos(entry.Detail.pos)).Select(static grid => new JsonObject
            {
                ["index"] = Write(grid.Key),
                ["canInteract"] = grid.Any(static entry => entry.Detail.radius > 0),
                ["details"] = new JsonArray([.. grid.Select(static entry => new JsonObject
                {
                    ["key"] = entry.Key,
                    ["pos"] = Write(entry.Detail.pos.X, entry.Detail.pos.Y, entry.Detail.pos.Z),
                    ["angle"] = Write(0, entry.Detail.angle.Y, 0),
                    ["scale"] = Write(entry.Detail.scale.X),
                    ["radius"] = entry.Detail.radius,
                })]),
            })]),
        });
    }

    static PackedAsset Pack<T>(string name, JsonObject data) => new(name, typeof(T), Encoding.UTF8.GetBytes(data.ToJsonString())) { Bundle = "scenedetails" };

    static string Write(params ReadOnlySpan<float> numbers)
    {
        var words = new string[numbers.Length];
        for (var i = 0; i < words.Length; i++) words[i] = numbers[i].ToString("0.###", CultureInfo.InvariantCulture);
        return string.Join(',', words);
    }

    static JsonObject Write(Int2 cell) => new() { ["x"] = cell.x, ["y"] = cell.y };

    static JsonObject Write(Matrix4x4 place)
    {
        var written = new JsonObject();
        for (var i = 0; i < 16; i++)
            if (place[i / 4, i % 4] is not 0 and var value) written[$"M{i / 4 + 1}{i % 4 + 1}"] = MathF.Round(value, 3);
        return written;
    }
}
