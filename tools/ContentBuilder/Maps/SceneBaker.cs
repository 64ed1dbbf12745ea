using Skarn.Client;
using Skarn.Foundation;

namespace Skarn.ContentBuilder;

/// <summary>Turns the marks in a scene into what battles read.</summary>
static class SceneBaker
{
    public static void AddPlaces(SceneLogicData data, Node marks)
    {
        foreach (var mark in All<BornPosIdentity>(marks)) data.AddBornPos(ToStart(mark.camp, mark));
        foreach (var mark in All<DDZRunPosIdentity>(marks)) data.AddDDZRunPos(ToStart(Sim.CampType.None, mark));
        foreach (var path in All<PatrolPosIdentity>(marks).GroupBy(static mark => mark.pathID))
            data.AddPatrolPath(path.Key, [.. path.Select(PlaceOf).Select(static place => new Point3(place.x, place.y, place.z))]);
    }

    static SceneLogicData.StartPosItem ToStart(Sim.CampType camp, BaseIdentity mark) => new(camp, PlaceOf(mark), BaseIdentity.GetTransform(mark.Node).Angle);

    public static SceneRegionConfig MakeRegions(Node marks)
    {
        var floors = All<FloorSpawnPointIdentity>(marks).ConvertAll(static mark => (Place: PlaceOf(mark), Camp: mark.defaultCamp));
        var grass = All<GrassSpawnPointIdentity>(marks).ConvertAll(PlaceOf);
        var sugar = All<SugarSpawnPointIdentity>(marks).ConvertAll(PlaceOf);
        return new()
        {
            floor = floors.Count == 0 ? null : new()
            {
                CampCount = 2,
                items = [.. floors.Select(static (floor, index) => new FloorConfig.Item { index = index, defaultCamp = floor.Camp, x = floor.Place.x, z = floor.Place.z })],
            },
            grass = grass.Count == 0 ? null : new() { items = [.. PatchesOf(grass).SelectMany(static (patch, index) => patch.Select(place => new GrassConfig.Item { grassId = index + 1, x = place.x, z = place.z }))] },
            sugar = sugar.Count == 0 ? null : new() { items = sugar.ConvertAll(static place => new SugarConfig.Item(place.x, place.z, 0)) },
        };
    }

    /// <summary>Squares that share an edge belong to one patch.</summary>
    public static List<List<Int3>> PatchesOf(List<Int3> squares)
    {
        const int Edge = 2 * MapFile.CellSize;
        List<List<Int3>> patches = [];
        HashSet<Int3> open = [.. squares];
        foreach (var first in squares)
        {
            if (!open.Remove(first)) continue;
            List<Int3> patch = [first];
            for (var i = 0; i < patch.Count; i++)
            {
                foreach (var (dx, dz) in (ReadOnlySpan<(int, int)>)[(Edge, 0), (-Edge, 0), (0, Edge), (0, -Edge)])
                    if (patch[i] with { x = patch[i].x + dx, z = patch[i].z + dz } is var next && open.Remove(next)) patch.Add(next);
            }
            patches.Add(patch);
        }
        return patches;
    }

    public static List<T> All<T>(Node marks) where T : class => marks.GetAllBelow<T>(includeInactive: true);

    public static Int3 PlaceOf(BaseIdentity mark) => BaseIdentity.GetTransform(mark.Node).Pos;
}
