/*
 * Runs the content builder on maps drawn as text and checks what comes out. Build writes a small
 * content folder and returns the Builder's errors, Take reads a built asset back from the bundles,
 * and FindWay searches a path on the built navigation mesh. The three share nothing but the
 * temporary folder, so Build must come first. Dispose removes the folder after each test.
 */
using Skarn.Client;
using Skarn.ContentBuilder;
using Skarn.Foundation;
using Skarn.Sim;

namespace Skarn.Platform.Tests;

public sealed class MapTests : IDisposable
{
    /// <summary>
    /// Each sign is a cell of 100 units, and the drawing is centred on the origin with north at the
    /// top. Column c and row r, counted from 0, have their middle at x = -350 + 100c and z = 450 -
    /// 100r, so the q in column 6 of row 9 lies at (250, -450).
    /// </summary>
    const string Map = """
        start B camp=Red turn=270
        path 7 pq
        event 5000 Cake at=pq draw=1 notice=UI,cake,come
        event 9000 Cake at=q turn=90
        event 9500 Cake at=q cells=2
        lava last=q enter=Burn every=1000 rings=2 rest=500
        look # things:wall

        map
        p.......
        ......<<
        ###.....
        ..#.....
        ..#..,,.
        ..#..,..
        ,.......
        *......B
        ........
        ......q.
        """;

    readonly string _folder = Directory.CreateTempSubdirectory("skarn-").FullName;

    static MapTests() => AssetTypes.AddFrom(typeof(SceneLogicData).Assembly);

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// Errors come back with the content folder cut off their front, and an empty result means that
    /// nothing was wrong. The root of the sources is the part of the test's own path before
    /// 'artifacts'; without such a folder in the path the slice throws.
    /// </summary>
    string[] Build(string map, string item = "Cake")
    {
        var content = Path.Combine(_folder, "content");
        Write("maps/Isle.map", map);
        Write($"configs/spawnitems/{item}.json", """{ "$type": "bufferItemConfig", "type": "bufferItem" }""");
        Write("things/wall.xml", "<Node name='wall' />");
        // The game's own: maps name none of the usual pictures.
        Write("sprites/map.svg", File.ReadAllText(Path.Combine(AppContext.BaseDirectory[..AppContext.BaseDirectory.IndexOf("artifacts", StringComparison.Ordinal)], "content/sprites/map.svg")));
        return [.. new Builder(content, Path.Combine(_folder, "bundles")).Run().Select(error => error.ToString()[(content.Length + 1)..])];

        void Write(string name, string text)
        {
            var path = Path.Combine(content, name);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, text);
        }
    }

    T Take<T>(string bundle, string asset) where T : Asset
    {
        var set = new BundleSet();
        var bundles = Path.Combine(_folder, "bundles");
        foreach (var name in BundleManifest.Load(Path.Combine(bundles, PlatformName.Current))!.Names) set.Open(name, File.ReadAllBytes(Path.Combine(bundles, name)));
        return set.Find(bundle)!.Take<T>(asset)!;
    }

    [Fact]
    public void Pictures_become_scenes()
    {
        Assert.Empty(Build(Map));

        var ground = Take<SceneLogicData>("scenelogics/isle_logicdata", "Isle_LogicData");
        // m_row counts the cells along x and m_col those along z. The begin values are the
        // south-west corner, half of 8 * 100 and of 10 * 100.
        Assert.Equal((-400, -500, 8, 10), (ground.m_beginX, ground.m_beginZ, ground.m_row, ground.m_col));
        // Walls are the cells above m_maxHeight. The second index counts from the south, so row 2
        // of the drawing becomes 10 - 1 - 2 = 7.
        Assert.Equal([(0, 7), (1, 7), (2, 4), (2, 5), (2, 6), (2, 7)], ground.GetAllGrids().Where(cell => ground.GetHeight(cell) > ground.m_maxHeight));
        Assert.Equal([new(CampType.Red, new(350, 0, -250), 270)], ground.bornPositionList);
        Assert.Equal([new(-350, 0, 450), new(250, 0, -450)], Assert.Single(ground.patrolPosList).posList);

        var regions = Take<SceneRegionConfig>("sceneregions", "Isle_SceneRegionConfig");
        // Floor, grass and sugar fill squares of two by two cells, and one sign is enough to mark
        // a square. The commas in columns 5 and 6 fall into two squares that touch and share
        // grassId 1; the lone one at the left gets 2.
        Assert.Equal([(300, 400, 0)], regions.floor!.items.Select(floor => (floor.x, floor.z, floor.defaultCamp)));
        Assert.Equal([(1, 100, 0), (1, 300, 0), (2, -300, -200)], regions.grass!.items.Select(grass => (grass.grassId, grass.x, grass.z)));
        Assert.Equal([new(-300, -200, 0)], regions.sugar!.items);

        Assert.Equal(6, Take<Template>("maps", "Isle").Root.Children.Count(thing => thing.Name == "wall"));
    }

    [Fact]
    public void Events_come_at_their_times_and_places()
    {
        Assert.Empty(Build(Map));

        var events = Take<SceneEventData>("sceneevents/isle", "Isle").timeEvents.Select(timeEvent => Assert.Single(timeEvent!.GetCreatDatas!)).ToArray();
        Assert.Equal([(5000, CreateType.random, 1, "Cake"), (9000, CreateType.all, 0, "Cake"), (9500, CreateType.all, 0, "Cake")], events.Select(data => (data.FrameTime, data.createType, data.randomAmount, data.item!.Name)));
        Assert.Equal([new(new(-350, 0, 450), 0), new(new(250, 0, -450), 0)], events[0].Transforms);
        Assert.Equal([new("UI", "cake", "come")], events[0].notices);
        Assert.Equal([new(new(250, 0, -450), 90)], events[1].Transforms);
        // With cells=2 the item stands in the middle of the two by two square that holds q, not in
        // q's own cell.
        Assert.Equal([new(new(300, 0, -400), 0)], events[2].Transforms);

        // From all sides toward the last place, which lies at the southern border.
        var lava = Take<SceneLavaData>("lavas/isle_scenelavadata", "Isle_SceneLavaData");
        // In cells the map runs from -4 to 3 in x and from -5 to 4 in z, and q is (2, -5). The
        // northern edge moves over 3, 1, -1 and -3 to -5. The gaps in time are 1000, 1500, 1000
        // and 1500, as the rest of 500 is added after each second step.
        Assert.Equal(
            [(0, new(-3, -5), new(2, 3)), (1000, new(-1, -5), new(2, 1)), (2500, new(1, -5), new(2, -1)), (3500, new(2, -5), new(2, -3)), (5000, new(2, -5), new(2, -5))],
            lava.timeCreateEvents.Select(ring => (ring.time, ring.min, ring.max)));
    }

    [Fact]
    public void Ways_lead_round_walls_with_room_for_a_body()
    {
        Assert.Empty(Build(Map));

        var way = FindWay((-350, 350), (-350, 50));

        // The wall's corners stand at x -100, z 300 and z -100.
        Assert.True(way.Length >= 4);
        // Points between start and goal must stay 54 units clear of the corners: -100 + 54 = -46
        // in x, or -100 - 54 = -154 in z.
        Assert.All(way[1..^1], point => Assert.True(point.x >= -46 || point.z <= -154, $"{point}"));
    }

    Point3[] FindWay((int X, int Z) from, (int X, int Z) to)
    {
        var paths = new PathFinding();
        Assert.True(paths.SetMeshInfo(NavMeshInfo.DeserializeObject(Take<NavMeshData>("configs/navmesh/isle", "Isle").data)));
        var count = paths.FindPath(At(from), At(to), out var way);
        // Only the first count entries belong to the way, and their coordinates are reduced to
        // whole numbers.
        return [.. way.AsSpan(0, count).ToArray().Select(static point => new Point3((int)point.x, 0, (int)point.z))];

        static NavVec3 At((int X, int Z) place) => new((Fix64)place.X, Fix64.Zero, (Fix64)place.Z);
    }

    /// <summary>Both halves are the same, turned by half a circle. These places are almost in sight of each other, and bots went far around.</summary>
    [Theory]
    [InlineData(359, -294, 289, -557)]
    [InlineData(198, -430, -175, -87)]
    [InlineData(-26, -1, -69, -565)]
    [InlineData(203, -306, 257, 376)]
    [InlineData(-632, -561, 200, 535)]
    public void Ways_are_short_and_alike_for_both_sides(int x, int z, int toX, int toZ)
    {
        Assert.Empty(Build("""
            look # things:wall
            map
            ................
            ................
            ..##............
            ................
            .........##..#..
            .....#..........
            ................
            ................
            ..........#.....
            ..#..##.........
            ................
            ............##..
            ................
            ................
            """));

        var length = Length(FindWay((x, z), (toX, toZ)));

        // A way of fewer than two points has the length 0, so the lower bound also catches a
        // search that found nothing.
        Assert.InRange(length, 1, Point3.Distance(new(x, 0, z), new(toX, 0, toZ)) * 1.3);
        // Half a turn negates both coordinates; the 3 units leave room for rounding.
        Assert.InRange(Length(FindWay((-x, -z), (-toX, -toZ))), length - 3, length + 3);

        static int Length(Point3[] way) => way.Zip(way.Skip(1), Point3.Distance).Sum();
    }

    [Fact]
    public void Way_along_the_middle_of_a_map_is_open()
    {
        Assert.Empty(Build("look # things:wall\nmap\n..####..\n..####..\n........\n........\n..####..\n..####..\n"));
        Assert.Equal(new(350, 0, -250), FindWay((-350, 250), (350, -250))[^1]);
    }

    [Theory]
    [InlineData("start B", "maps/Isle.map(1): error: the map has no 'B'", "..", "..")]
    [InlineData("", "maps/Isle.map(4): error: no line says what 'x' is", "..", ".x")]
    [InlineData("", "maps/Isle.map(4): error: this line has 3 signs, the first one 2", "..", "...")]
    [InlineData("", "maps/Isle.map(3): error: 2 x 1 cells do not fall into squares of two by two", "..")]
    [InlineData("", "maps/Isle.map(4): error: nobody sees this wall: write 'look #' and a template", "..", ".#")]
    [InlineData("event 1 Pie at=E", "maps/Isle.map(1): error: there is no netItemConfig 'configs/spawnitems:Pie'", "E.", "..")]
    [InlineData("start B", "maps/Isle.map(4): error: a start lies beside a place for prop balls", "......", "...B..", "......", "*.....")]
    [InlineData("look . things:rock\nlook , things:wall", "maps/Isle.map(1): error: there is no Template 'things:rock'", "..", "..")]
    [InlineData("start B\nstrew 1 things:rock things:sand", "maps/Isle.map(2): error: there is no ModelAsset 'things:rock'", "B.", "..")]
    [InlineData("", "maps/Isle.map(3): error: the squares of grass that touch must make a rectangle", ",,..", "....", ",,,,", "....")]
    [InlineData("start B kamp=Red", "maps/Isle.map(1): error: 'start' knows no 'kamp'", "B.", "..")]
    public void Faults_are_told_with_their_lines(string line, string fault, params string[] rows) =>
        Assert.Equal(fault, Build($"{line}\nmap\n{string.Join('\n', rows)}\n")[0]);

    [Fact]
    public void Faults_of_a_shared_ground_are_told_where_they_stand()
    {
        // The shared file must be there before Build, which runs the Builder at once. Comparing
        // the whole list shows that the fault is told only once.
        var maps = Directory.CreateDirectory(Path.Combine(_folder, "content", "maps")).FullName;
        File.WriteAllText(Path.Combine(maps, "_Ground.map"), "start B\nevent 1 Pie at=E\nmap\nE.\n.B\n");
        Assert.Equal(["maps/_Ground.map(2): error: there is no netItemConfig 'configs/spawnitems:Pie'"], Build("use _Ground"));
    }

    [Fact]
    public void Every_kind_of_ground_has_a_usual_picture_on_the_small_map() => Assert.Empty(Build("look # things:wall\nmap\n##,,%%\n##,,~~\n"));
}
