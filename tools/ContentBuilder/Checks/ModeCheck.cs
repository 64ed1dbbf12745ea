/*
 * Compares modes, their scenes and the maps beneath them. Check first indexes maps and scenes,
 * then goes through the fight configs, whose names tell the mode, and checks each scene a mode
 * lists, with Missing naming what the map lacks for that mode. A last loop compares the painted
 * floor of each scene with the size of its map through CheckFloor. Scene, regions, ground and lava
 * belong together only by name: the scene's name plus a fixed ending.
 */
using Skarn.Client;
using Skarn.Sim;

namespace Skarn.ContentBuilder;

/// <summary>Each mode needs scenes, and each of its scenes what the mode's rules are about.</summary>
sealed class ModeCheck : IContentCheck
{
    const string RulesEnd = "_fightConfig", RegionsEnd = "_SceneRegionConfig";

    // The most that a battle has, and that one of two camps has.
    const int Players = 10;
    /// <summary>
    /// VantriCamp needs exactly this many for each of its two camps, which makes the ten of a full
    /// battle.
    /// </summary>
    const int PlayersOfCamp = 5;

    public IEnumerable<ContentError> Check(CheckedContent content)
    {
        // Keyed by the asset itself, so that an error about regions found through a mode can be
        // put on the file of the map.
        var maps = content.Files<SceneRegionConfig>().ToDictionary(static one => one.Asset, static one => one.File);
        var scenes = content.Files<Template>().Where(static one => one.File.Bundle.StartsWith("scenes/", StringComparison.Ordinal)).ToDictionary(static one => one.Asset.Name);
        var listed = content.All<MatchFightConfig>().SelectMany(static rules => rules.sceneRegions).ToHashSet();
        // If no mode lists any regions, this is skipped, or each map would be reported.
        foreach (var (regions, map) in maps)
            if (listed.Count > 0 && !listed.Contains(regions)) yield return map.Error("no mode is played here: list it in sceneRegions of a fights/MODE_fightConfig.json");
        foreach (var (file, rules) in content.Files<MatchFightConfig>())
        {
            // VantriCamp_fightConfig gives the mode VantriCamp, which must be a name in
            // BattleType. Without a type none of the checks below can be made, so the loop goes on
            // with the next file.
            var mode = file.Asset.Name.Replace(RulesEnd, "");
            if (!Enum.TryParse<BattleType>(mode, out var type))
            {
                yield return file.Error($"there is no mode '{mode}' in BattleType");
                continue;
            }
            var played = BattleScenes.Of(type);
            if (!rules.sceneRegions.Any(regions => regions?.Name == played + RegionsEnd)) yield return file.Error($"{mode} is played on {played}, says BattleScenes.cs: sceneRegions needs 'sceneregions:{played}{RegionsEnd}'", "\"sceneRegions\"");
            // OfType drops empty entries of the list.
            foreach (var regions in rules.sceneRegions.OfType<SceneRegionConfig>())
            {
                var scene = regions.Name.Replace(RegionsEnd, "");
                // These three depend on each other, so only the first that fails is reported: no
                // scene, a scene that does not name its map, or one without a BattleWorld.
                if (!scenes.TryGetValue(scene, out var view)) yield return file.Error($"there is no scenes/{scene}.xml", regions.Name);
                else if (!view.File.Says($"\"maps:{scene}\"")) yield return view.File.Error($"players see another map than they fight on: write <Use template=\"maps:{scene}\" />", "\"maps:");
                else if (view.Asset.Root.GetAllBelow<BattleWorld>(includeInactive: true) is []) yield return view.File.Error("nothing of the battle can be seen: write <Use template=\"scenery:battle\" />");
                // Runs once for each mode that lists the regions, as modes differ in what they
                // need.
                foreach (var missing in Missing(type, scene, regions, content)) yield return maps[regions].Error($"{mode} needs {missing}");
            }
        }
        // The floor does not depend on the mode, so it is checked once for each map and also for
        // maps that no mode lists.
        foreach (var (regions, map) in maps)
        {
            var scene = regions.Name.Replace(RegionsEnd, "");
            if (scenes.TryGetValue(scene, out var view) && CheckFloor(map, scene, view.Asset, content) is { } error) yield return error;
        }
    }

    /// <summary>Heroes would stop at nothing in the middle of a larger floor, and leave a smaller one.</summary>
    static ContentError? CheckFloor(CheckedAsset map, string scene, Template view, CheckedContent content)
    {
        // Without a painted floor or a ground there is nothing to compare. If a scene has several
        // floors, the first one counts.
        if (view.Root.GetAllBelow<FloorPaint>(includeInactive: true) is not [var floor, ..] || GroundOf(scene, content) is not { } ground) return null;
        // Extent is half a side: with an Extent of 20 and cells of 0.5, the floor is 80 cells
        // wide. Rounding keeps small float errors from costing a cell.
        var cells = (int)MathF.Round(floor.Extent * 2 / ground.m_cellSize);
        return (ground.m_row, ground.m_col) == (cells, cells) ? null
            : map.Error($"players see a floor of {cells} x {cells} cells, and the map has {ground.m_row} x {ground.m_col}: draw as many, or let 'ground' name an island of that size");
    }

    static SceneLogicData? GroundOf(string scene, CheckedContent content) => content.All<SceneLogicData>().FirstOrDefault(ground => ground.Name == scene + "_LogicData");

    /// <summary>
    /// Without a ground the starts are empty, so the map is reported as having 0 places. Modes
    /// other than VantriCamp accept ten places or more, while a camp with 4 or 6 is reported either
    /// way.
    /// </summary>
    static IEnumerable<string> Missing(BattleType type, string scene, SceneRegionConfig regions, CheckedContent content)
    {
        var starts = GroundOf(scene, content)?.bornPositionList ?? [];
        if (type != BattleType.VantriCamp)
        {
            if (starts.Count < Players) yield return $"{Players} places to start at, and there are {starts.Count}";
        }
        else
        {
            // Of more, all battles would take the same ones, and those of one camp would lie better.
            foreach (var camp in (CampType[])[CampType.Blue, CampType.Red])
                if (starts.Count(start => start.camp == camp) is not PlayersOfCamp and var count) yield return $"{PlayersOfCamp} places to start at with camp={camp}, and there are {count}";
            // The pattern asks for at least one item, and a missing list fails it just as an empty
            // one does.
            if (regions.floor is not { items: [_, ..] }) yield return "floors of the camps: < and >";
        }
        if (regions.sugar is not { items: [_, ..] }) yield return "places for prop balls: *";
        if (type == BattleType.VantriEscape && content.All<SceneLavaData>().FirstOrDefault(lava => lava.Name == scene + "_SceneLavaData") is not { timeCreateEvents: [_, ..] }) yield return "a line that begins with 'lava'";
    }
}
