/*
 * Follows names from a skill through the texts of its effects to every skill, buffer and bullet
 * config reached. The constructor builds the lookups once, and Of only reads them, so one object
 * serves many skills. The same name may be returned twice, when two bullets share a visual.
 */
using Skarn.Client;
using Skarn.Sim;

namespace Skarn.ContentBuilder;

/// <summary>Which bullets come of a skill, also through buffers that it gives and through other bullets.</summary>
sealed class BulletsOfSkills
{
    /// <summary>
    /// Leads from a config's name to its texts, which know only their path, and also decides which
    /// texts are names to follow.
    /// </summary>
    readonly Dictionary<string, string> _paths;
    readonly ILookup<string, string> _named;
    readonly Dictionary<string, string> _bullets;
    readonly ILookup<string, string> _certainHits;

    public BulletsOfSkills(CheckedContent content)
    {
        _bullets = content.All<BulletConfig>().ToDictionary(static bullet => bullet.Name, static bullet => bullet.bulletVisualId);
        _paths = content.Files<DataAsset>().Where(static one => one.Asset is SkillConfig or BufferConfig or BulletConfig).ToDictionary(static one => one.Asset.Name, static one => one.File.Path);
        // Takes in the types nested in EffectDefine, such as createBullet_Info. Texts that name no
        // config are dropped later, in Of.
        _named = content.Texts.Where(static text => text.Owner.IsAssignableTo(typeof(EffectDefine)) || text.Owner.DeclaringType == typeof(EffectDefine)).ToLookup(static text => text.Path, static text => text.Text);
        _certainHits = content.Texts.Where(static text => text.Fills(typeof(EffectDefine), nameof(EffectDefine.selectEnemyAttack_effectItemKey))).ToLookup(static text => text.Path, static text => text.Text);
    }

    /// <summary>The names under which players see them.</summary>
    public IEnumerable<string> Of(string skill)
    {
        // Names enter met before they are pushed, so a buffer that leads back to its skill does
        // not loop forever.
        HashSet<string> met = [skill];
        var open = new Stack<string>(met);
        while (open.TryPop(out var name))
        {
            // A bullet with an empty visual returns nothing itself, but its effects are still
            // followed.
            if (_bullets.TryGetValue(name, out var visual) && visual != "") yield return visual;
            // The first name must be a known config, or the indexer throws; later ones were looked
            // up before the push. A path without texts gives an empty sequence.
            foreach (var hit in _certainHits[_paths[name]]) yield return hit;
            foreach (var next in _named[_paths[name]])
                if (_paths.ContainsKey(next) && met.Add(next)) open.Push(next);
        }
    }
}
