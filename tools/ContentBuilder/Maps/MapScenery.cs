using System.Numerics;
using System.Xml.Linq;
using Skarn.Client;

namespace Skarn.ContentBuilder;

/// <summary>What players see standing on a map, as a template for the battle's scene.</summary>
static class MapScenery
{
    static readonly (char Sign, string Sprite)[] MapLooks = [(MapFile.Wall, "sprites:map-wall"), (MapFile.Grass, "sprites:map-grass"), (MapFile.Heat, "sprites:map-lava")];

    public static XElement Make(string name, MapFile map, MapReader reader) => new("Node",
        new XAttribute("name", name),
        MakeSmallMap(map),
        reader.Ground is { } ground ? new XElement("Use", new XAttribute("template", ground)) : null,
        from look in reader.Looks
        from thing in PlacesOf(look.Key, map, reader).Select((place, index) => (place, template: look.Value[index % look.Value.Length]))
        select new XElement("Use", new XAttribute("template", thing.template), new XAttribute("pos", $"{thing.place.X},0,{thing.place.Z}")),
        from patch in SceneBaker.PatchesOf(SceneBaker.All<GrassSpawnPointIdentity>(reader.Marks).ConvertAll(SceneBaker.PlaceOf))
        let west = patch.Min(static place => place.x)
        let east = patch.Max(static place => place.x)
        let south = patch.Min(static place => place.z)
        let north = patch.Max(static place => place.z)
        select new XElement("Node",
            new XAttribute("name", "grass"),
            new XAttribute("pos", $"{(west + east) / 2},0,{(south + north) / 2}"),
            new XElement("GrassPatch", new XAttribute("radius", $"{Radius(west, east)},{Radius(south, north)}"))));

    /// <summary>What the small map shows of the ground: only the map's own camera sees its layer.</summary>
    static XElement MakeSmallMap(MapFile map) => new("Node",
        new XAttribute("name", "map"), new XAttribute("layer", "Map"), new XAttribute("pos", $"{map.Left},0,{map.South}"),
        new XElement("TileMap", new XAttribute("cellSize", MapFile.CellSize),
            from look in MapLooks
            from cell in map.Find(look.Sign)
            select new XElement("Blocks", new XAttribute("x", cell.X), new XAttribute("y", cell.Z), new XAttribute("sprite", look.Sprite))));

    static IEnumerable<Vector3> PlacesOf(char sign, MapFile map, MapReader reader) =>
        sign == MapFile.Sugar ? reader.SquaresOf(sign) : map.Find(sign).Select(cell => map.MiddleOf(cell));

    /// <summary>A little more than half, so that the round patch reaches into the corners.</summary>
    static int Radius(int first, int last) => ((last - first) / 2 + MapFile.CellSize) * 6 / 5;
}
