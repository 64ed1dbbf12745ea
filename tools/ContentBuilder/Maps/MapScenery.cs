using System.Xml.Linq;
using Skarn.Client;

namespace Skarn.ContentBuilder;

/// <summary>What players see standing on a map, as a template for the battle's scene.</summary>
static class MapScenery
{
    public static XElement Make(string name, MapFile map, MapReader reader) => new("Node",
        new XAttribute("name", name),
        from look in reader.Looks
        from thing in map.Find(look.Key).Select((cell, index) => (cell, template: look.Value[index % look.Value.Length]))
        let place = map.MiddleOf(thing.cell)
        select new XElement("Use", new XAttribute("template", thing.template), new XAttribute("pos", $"{place.X},0,{place.Z}")),
        from patch in SceneBaker.PatchesOf(SceneBaker.All<GrassSpawnPointIdentity>(reader.Marks).ConvertAll(SceneBaker.PlaceOf))
        let west = patch.Min(static place => place.x)
        let east = patch.Max(static place => place.x)
        let south = patch.Min(static place => place.z)
        let north = patch.Max(static place => place.z)
        select new XElement("Node",
            new XAttribute("name", "grass"),
            new XAttribute("pos", $"{(west + east) / 2},0,{(south + north) / 2}"),
            new XElement("GrassPatch", new XAttribute("radius", $"{Radius(west, east)},{Radius(south, north)}"))));

    /// <summary>A little more than half, so that the round patch reaches into the corners.</summary>
    static int Radius(int first, int last) => ((last - first) / 2 + MapFile.CellSize) * 6 / 5;
}
