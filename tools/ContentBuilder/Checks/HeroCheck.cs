/*
 * Checks that each hero has what other assets must give it: a scene for trying it, gains in the
 * upgrade tables, skills that bots can use, a body with timelines, and skins that show its bullets
 * and calls. Check gathers the tables shared by all heroes once, then goes through the heroes,
 * checks the hero's own lists itself and leaves the template and its timelines to CheckBody and
 * the skins to CheckSkins. Each error is put on the file where the missing thing belongs, which is
 * often not the hero's own.
 */
using Skarn.Client;
using Skarn.Sim;
using UIBulletID = Skarn.Sim.RoleSkillConfig.UIBulletID;

namespace Skarn.ContentBuilder;

/// <summary>Whatever a hero needs besides its own file.</summary>
sealed class HeroCheck : IContentCheck
{
    /// <summary>The buttons that computer players press.</summary>
    static readonly UIBulletID[] BotButtons = [UIBulletID.skillAttack, UIBulletID.skill1, UIBulletID.skillBig];

    /// <summary>
    /// Runs lazily: a later check of a hero is reached only when the caller asks for more errors,
    /// and nothing stops after the first fault of a hero.
    /// </summary>
    public IEnumerable<ContentError> Check(CheckedContent content)
    {
        // Skill names must be unique over all files, since ToDictionary throws on a second one.
        var skills = content.Files<SkillConfig>().ToDictionary(static one => one.Asset.Name);
        // Skills that items give are not tied to a hero, so they are added to the skills of each
        // one below. Keys without a SkillConfig are dropped here, because the list is later used
        // to index the dictionary, which would throw on them.
        var itemSkills = content.All<skillItemConfig>().SelectMany(static item => item.skillKeys).Select(static skill => skill.key).Where(skills.ContainsKey).ToList();
        var bullets = new BulletsOfSkills(content);
        var trials = content.NamesIn<Template>("scenes/").ToHashSet();
        foreach (var (file, role) in content.Files<RoleConfig>())
        {
            if (!trials.Contains("TrainScene" + role.Name)) yield return file.Error($"players cannot try the hero: there is no scenes/TrainScene{role.Name}.xml");
            if (role.levelBseProps is []) yield return file.Error("a hero needs values for its levels: levelBseProps");
            foreach (var (member, icon) in ((string, Sprite?)[])[(nameof(role.roleIcon), role.roleIcon), (nameof(role.bodyIcon), role.bodyIcon)])
                if (icon is null) yield return file.Error($"a hero needs a picture: {member}");
            // Each table yields one error per hero at most, for the first level whose Gains lack
            // the hero's roleIndex. Levels without any Gains are passed over; an empty Gains is
            // reported.
            foreach (var (table, levels) in content.Files<PlayerUpgradeConfig>())
            {
                if (Array.Find(levels.m_UpgradeConfig, level => level.Gains is { } gains && !Array.Exists(gains, gain => gain.heroId == role.roleIndex)) is { } level)
                    yield return table.Error($"{role.Name} gets no stronger on level {level.Level}: Gains needs the heroId {role.roleIndex}", $"\"Level\": {level.Level}");
            }
            // A button without a skill is a fault of the hero, and a skill without a positive
            // aiUseRange is one of the skill's file. A missing config counts as a missing range. A
            // skillKey that no SkillConfig has is passed over here.
            foreach (var button in BotButtons)
            {
                if (Array.Find(role.skillList, skill => skill.skillBulletID == button) is not { } skill)
                    yield return file.Error($"bots need a skill on the button {button}", "\"skillList\"");
                else if (skills.TryGetValue(skill.skillKey, out var pressed) && pressed.Asset.config is not { aiUseRange: > 0 })
                    yield return pressed.File.Error($"bots that play {role.Name} never use it: it needs an aiUseRange", "\"config\"");
            }

            // Skills on None and skillBeidong may share their value. On other buttons the first
            // and the last skill are named, so of three on one button the middle one shows up only
            // after one of the others is moved.
            foreach (var same in role.skillList.GroupBy(static skill => skill.skillBulletID).Where(static same => same.Key is not (UIBulletID.None or UIBulletID.skillBeidong) && same.Count() > 1))
                yield return file.Error($"only one skill can be on the button {same.Key}: '{same.First().skillKey}' or '{same.Last().skillKey}'", $"\"{same.Last().skillKey}\", \"skillBulletID\"", "\"skillList\"");
            // Except leaves the keys that skillList has and skills lacks; of these only skills
            // with an aiming line matter.
            foreach (var skill in role.skillList.Select(static skill => skill.skillKey).Except(role.skills))
                if (skills.TryGetValue(skill, out var aimed) && aimed.Asset.hasAimingLine) yield return file.Error($"players do not see where they aim '{skill}': skills must list it too", "\"skills\"");

            // Both halves hold only keys found in the dictionary, which the indexing in the next
            // statement relies on.
            string[] used = [.. role.skillList.Select(static skill => skill.skillKey).Where(skills.ContainsKey), .. itemSkills];
            // Passive skills need no line in SkillUser, so they are left out, and so are skills
            // without a config, as the pattern does not match null.
            foreach (var error in CheckBody(content, file, role, [.. used.Where(skill => skills[skill].Asset.config is { lauchType: not LauchType.Passive })])) yield return error;
            // Goes from the skins back to the hero: CheckSkins starts from the hero's indexes and
            // so would not come across a skin file whose index the hero does not list.
            foreach (var (skinFile, skin) in content.Files<SkinVisualConfig>().Where(one => one.Asset.roleKey == role.Name && role.GetSkin(one.Asset.skinIndex) is null))
                yield return skinFile.Error($"nobody can choose this skin: skinDatas in configs/roles/{role.Name}.json has no index {skin.skinIndex}", "\"skinIndex\"");
            // Here passive skills stay in, since their bullets must be seen too. Distinct keeps a
            // bullet shared by two skills from being reported twice for a skin.
            foreach (var error in CheckSkins(content, file, role, [.. used.SelectMany(bullets.Of).Distinct()])) yield return error;
        }
    }

    /// <summary>
    /// Follows the chain from the hero to its visual, the template's SkillUser, and the timelines.
    /// Each link is needed to reach the next, so a missing visual or SkillUser ends the search,
    /// while a wrong roleIndex does not.
    /// </summary>
    static IEnumerable<ContentError> CheckBody(CheckedContent content, CheckedAsset hero, RoleConfig role, string[] skills)
    {
        // Without a match both parts are null, so the error below must go to the hero's file and
        // not to this one.
        var (file, looks) = content.Files<RoleVisualConfig>().FirstOrDefault(one => one.Asset.Name == role.Name);
        if (looks is null)
        {
            yield return hero.Error($"the hero cannot be seen: there is no visual/roles/{role.Name}.json");
            yield break;
        }
        if (looks.roleIndex != role.roleIndex) yield return file.Error($"the hero's roleIndex is {role.roleIndex}", "\"roleIndex\"");
        if (looks.visual?.Get<SkillUser>() is not { } user)
        {
            yield return file.Error("visual must name the template in skills/ that lists the hero's skills");
            yield break;
        }
        // The visual is a node and knows no file here, so its template is found by comparing
        // roots. First throws if no template has that root.
        var lines = content.Files<Template>().First(one => one.Asset.Root == looks.visual).File;
        foreach (var skill in skills)
            if (user.GetSkillDirector(skill)?.Timeline is null) yield return lines.Error($"nobody sees {role.Name} use '{skill}': <SkillUser> needs a line <skills key=\"{skill}\" director=…> with a timeline", $"\"{skill}\"", "<SkillUser");
        // Looks at all skills listed in the template, also those that the hero does not use.
        foreach (var (key, timeline) in user.skills.Select(static skill => (skill.key, skill.director?.Timeline)))
        {
            // Missing timelines of used skills were reported by the loop above; the others are not
            // needed.
            if (timeline is null) continue;
            var place = content.Files<TimelineAsset>().First(one => one.Asset == timeline).File;
            // Clips are taken from all tracks, so the one that waits for the button may be on any
            // of them.
            SkillTimeMachineClip[] waits = [.. timeline.Tracks.SelectMany(static track => track.Clips).OfType<SkillTimeMachineClip>()];
            if (waits is []) yield return place.Error($"it does not wait for the button of '{key}': begin with a SkillTimeMachineClip");
            // Under another's key it would wait for the wrong button.
            if (Array.Find(waits, clip => clip.key != key) is { } other) yield return place.Error($"this is the timeline of '{key}', not of '{other.key}'", $"\"{other.key}\"");
        }
    }

    /// <summary>
    /// Skins are found by the name that follows from the hero and the index, and only then are the
    /// roleKey and skinIndex inside compared, so a wrong value there is reported and not taken for
    /// a missing skin.
    /// </summary>
    static IEnumerable<ContentError> CheckSkins(CheckedContent content, CheckedAsset hero, RoleConfig role, string[] bullets)
    {
        if (role.GetSkin(1) is null) yield return hero.Error("a hero needs a skin with the index 1", "\"skinDatas\"");
        // The union of the calls of all the hero's skins is what each single skin must have. If
        // one skin lists only A and another only B, the first is reported for B and the second for
        // A.
        var calls = content.All<SkinVisualConfig>().Where(skin => skin.roleKey == role.Name).SelectMany(static skin => skin.callPrefabs).Select(static call => call.key).Distinct().ToArray();
        foreach (var index in role.skinIndexs)
        {
            var name = SkinVisualDatabase.GetAssetKey(role.Name, index);
            var (file, skin) = content.Files<SkinVisualConfig>().FirstOrDefault(one => one.Asset.Name == name);
            if (skin is null)
            {
                yield return hero.Error($"skin {index} cannot be seen: there is no visual/skins/{name}.json", $"\"index\": {index}");
                // Without a file there is nothing more to compare, but the other indexes are still
                // checked.
                continue;
            }
            if (skin.roleKey != role.Name) yield return file.Error($"the roleKey of this skin is '{role.Name}'", "\"roleKey\"");
            if (skin.skinIndex != index) yield return file.Error($"the skinIndex of this skin is {index}", "\"skinIndex\"");
            if (skin.visual is null) yield return file.Error("the skin needs a model: visual");
            // The list covers skills from items too, so each skin must also show the bullets of
            // skills that a hero can pick up.
            foreach (var bullet in bullets.Except(skin.bulletAssets.Select(static asset => asset.key)))
                yield return file.Error($"nobody sees the bullet '{bullet}' of this skin: bulletAssets needs it", "\"bulletAssets\"");
            foreach (var call in calls.Except(skin.callPrefabs.Select(static prefab => prefab.key)))
                yield return file.Error($"nobody sees the '{call}' that this skin calls: callPrefabs needs it, as for the hero's other skins", "\"callPrefabs\"");
        }
    }
}
