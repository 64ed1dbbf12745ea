/*
 * Checks the talent tree first, then each talent file against it. The tree needs exactly one Begin
 * and one End talent, and links between two different talents that exist. Reach then walks the
 * links from Begin, and the ids it returns tell which talents a player can get to.
 */
using Skarn.Client;

namespace Skarn.ContentBuilder;

/// <summary>The tree of talents: can players see, raise and understand each of them, and does it reach the battle?</summary>
sealed class TalentCheck : IContentCheck
{
    public IEnumerable<ContentError> Check(CheckedContent content)
    {
        foreach (var (treeFile, tree) in content.Files<PlayerTalentConfig>())
        {
            foreach (var type in (TalentItemType[])[TalentItemType.Begin, TalentItemType.End])
                if (tree.items.Count(talent => talent.type == type) != 1) yield return treeFile.Error($"there must be one talent of the type {type}");
            foreach (var (source, target) in tree.connects)
                if (source == target || tree.GetItem(source) is null || tree.GetItem(target) is null) yield return treeFile.Error($"a link joins {source} and {target}: it needs the ids of two talents", $"\"source\": {source}, \"target\": {target}");

            var reached = Reach(tree);
            foreach (var (file, talent) in content.Files<TalentItemConfig>())
            {
                if (!tree.items.Contains(talent)) yield return file.Error("nobody can raise it: it is not listed in talents.json");
                // Battles are told both in a byte.
                if (talent.id is < 1 or > byte.MaxValue) yield return file.Error("it needs an id from 1 to 255", "\"id\"");
                // A maxLevel of 3 needs exactly three entries, none of them null; two or four are
                // reported.
                if (talent.maxLevel is < 1 or > byte.MaxValue || talent.levelEffects.Length != talent.maxLevel || talent.levelEffects.Contains(null)) yield return file.Error("it needs an effect for each level up to maxLevel", "\"levelEffects\"");
                // Reach leaves out End by design, so End has to be exempt here or it would be
                // reported every time.
                if (talent.type != TalentItemType.End && !reached.Contains(talent.id)) yield return file.Error("no chain of links leads to it from the first talent");
            }
        }
    }

    /// <summary>
    /// Walks breadth first from Begin. An id counts once: Add returns false the second time, which
    /// keeps a ring of links from running forever. Ids without a talent are dropped, since broken
    /// links are reported by the caller.
    /// </summary>
    static HashSet<int> Reach(PlayerTalentConfig tree)
    {
        var reached = new HashSet<int>();
        var open = new Queue<int>(tree.items.Where(static talent => talent.type == TalentItemType.Begin).Select(static talent => talent.id));
        while (open.TryDequeue(out var id))
        {
            // The last one is raised after all others, so no way leads through it.
            if (tree.GetItem(id) is null or { type: TalentItemType.End } || !reached.Add(id)) continue;
            foreach (var next in tree.GetAllConnects(id)) open.Enqueue(next);
        }
        return reached;
    }
}
