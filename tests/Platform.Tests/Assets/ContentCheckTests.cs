/*
 * Builds a small set of game content that is complete and sound, then damages it in one place
 * after the other and compares the errors that the Builder tells. The content is held in _files,
 * from path to text; a test changes, adds or removes entries there, and Build writes them out,
 * runs the Builder and returns its messages in short form. Expected messages carry line numbers of
 * these texts, so a line added to an entry moves the numbers in the cases about it. The entries
 * also refer to each other by name, so one change can bring faults in several files.
 */
using Skarn.Client;
using Skarn.ContentBuilder;

namespace Skarn.Platform.Tests;

/// <summary>Faults that would fail in silence in the game: a hero with all that belongs to him, and one thing after the other missing.</summary>
public sealed class ContentCheckTests : IDisposable
{
    /// <summary>
    /// Makes each file of a folder a bundle of its own, with a name in small letters. Scenes,
    /// sounds and windows use it here.
    /// </summary>
    const string Split = """{ "split": true, "lowerCase": true }""";

    /// <summary>
    /// New for each case, like _files: xUnit makes an instance for each one, so no change reaches
    /// the next case.
    /// </summary>
    readonly string _folder = Directory.CreateTempSubdirectory("skarn-").FullName;

    // One file after the other, so that a case can say what is different.
    readonly Dictionary<string, string> _files = new()
    {
        ["configs/roles/Gum.json"] = """
            {
              "$type": "RoleConfig",
              "showName": "Gum",
              "roleIcon": "looks:face", "bodyIcon": "looks:face",
              "skinDatas": [{ "index": 1 }],
              "levelBseProps": [{ "baseMaxHp": 1 }],
              "skillList": [
                { "skillKey": "GumShot", "skillBulletID": "skillAttack" },
                { "skillKey": "GumShot", "skillBulletID": "skill1" },
                { "skillKey": "GumShot", "skillBulletID": "skillBig" }
              ]
            }
            """,
        ["configs/levels/levels.json"] = """{ "$type": "PlayerUpgradeConfig", "m_UpgradeConfig": [{ "Level": 1, "Gains": [{ "heroId": 0 }] }] }""",
        ["configs/skills/GumShot.json"] = """
            {
              "$type": "SkillConfig",
              "config": {
                "aiUseRange": 9,
                "effects": [
                  { "effectType": "createBullet", "createBulletInfo": [{ "createBullet_configName": "Drop", "chargeRange": { "max": 9 } }] },
                  { "effectType": "handleBuff", "handleBuff_buffID": "Slow" }
                ]
              }
            }
            """,
        ["configs/skills/skills.json"] = """{ "$type": "SkillConfigDict", "m_groups": [{ "skills": ["Gum*"] }] }""",
        ["configs/buffers/Slow.json"] = """
            {
              "$type": "BufferConfig",
              "life": 9,
              "effects": [
                {
                  "onEventCondition": { "tryTriggerEvent": "BuffStart" },
                  "effectType": "propChange", "propChange_defines": [{ "propType": "SpeedMul" }]
                }
              ]
            }
            """,
        ["configs/buffers/buffers.json"] = """{ "$type": "BufferConfigDict", "buffers": ["*"] }""",
        ["configs/bullets/Drop.json"] = """
            {
              "$type": "BulletConfig", "bulletVisualId": "Drop",
              "effectDefineBullet": [{ "triggerEvent": "BulletHit", "effectType": "handleBuff", "handleBuff_buffID": "Slow" }]
            }
            """,
        ["configs/bullets/bullets.json"] = """{ "$type": "BulletConfigDict", "m_groups": [{ "bullets": ["*"] }] }""",
        ["scenes/bundle.json"] = Split,
        ["scenes/TrainSceneGum.xml"] = "<Scene />",
        ["visual/roles/Gum.json"] = """{ "$type": "RoleVisualConfig", "visual": "looks:root" }""",
        ["visual/skins/Gum_1.json"] = """
            {
              "$type": "SkinVisualConfig", "roleKey": "Gum", "skinIndex": 1, "visual": "looks:body",
              "bulletAssets": [{ "key": "Drop", "bullet": "looks:Drop" }]
            }
            """,
        ["looks/face.svg"] = """<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8" />""",
        ["looks/body.xml"] = """<Node><Node><Point type="Foot" /></Node></Node>""",
        ["looks/root.xml"] = """
            <Node>
              <SkillUser><skills key="GumShot" director="#shot" /></SkillUser>
              <Use template="skill" id="shot" timeline="shot" sound="click" />
            </Node>
            """,
        ["looks/skill.xml"] = """<Node><Director timeline="{timeline}" /><UIAudioOnClick key="{sound}" /></Node>""",
        ["looks/shot.timeline.xml"] = """
            <Timeline>
              <SkillTimeMachineTrack><SkillTimeMachineClip duration="1" key="GumShot" /></SkillTimeMachineTrack>
              <EffectPlayableTrack name="Shot">
                <CreateEffectPlayableAsset duration="1" prefab="splash" point="Foot" />
              </EffectPlayableTrack>
            </Timeline>
            """,
        ["looks/Drop.json"] = """{ "$type": "BulletVisualConfig" }""",
        ["looks/Slow.json"] = """
            {
              "$type": "BufferVisualConfig", "visualType": "Effect",
              "effect": "syrup",
              "prefabs": [{ "key": "syrup", "prefab": "body" }]
            }
            """,
        ["looks/syrup.json"] = """{ "$type": "EffectVisualConfig", "prefab": "body" }""",
        ["looks/effects.json"] = """{ "$type": "EffectConfigDatabase", "m_items": [{ "name": "syrup", "loop": true }] }""",
        ["looks/common.json"] = """{ "$type": "CommonVisualConfig", "effectPrefabs": [{ "key": "splash", "prefab": "body" }] }""",
        ["uiaudios/click.sound"] = "instrument click\n  sine",
        ["uiaudios/bundle.json"] = Split,
        ["windows/bundle.json"] = Split,
        ["windows/PopInfoWindow.xml"] = """
            <Node>
              <Rect />
              <Button /><WindowShowButtonControl windowName="PopInfoWindow" />
              <Label text="Gum" />
              <PopInfoWindow />
            </Node>
            """,
        ["texts/english/heroes.txt"] = "Gum=Gum\n",
        ["texts/english/texts.json"] = """{ "$type": "TextDict", "textFiles": ["*"] }""",
        ["texts/french/heroes.txt"] = "Gum=Chewing-gum\n",
        ["texts/french/texts.json"] = """{ "$type": "TextDict", "textFiles": ["*"] }""",
    };

    /// <summary>
    /// Registers the classes of the assembly that RoleConfig is in. Without them no "$type" in the
    /// files would be known, and each build would fail on that instead of on the fault in question.
    /// </summary>
    static ContentCheckTests() => AssetTypes.AddFrom(typeof(RoleConfig).Assembly);

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// Writes the whole set out and builds it. It can be called again after a change, as entries
    /// are written over, but it deletes nothing: an entry removed from _files between two calls
    /// would still lie on the disk. Remove therefore has to come before the first call.
    /// </summary>
    string[] Build()
    {
        var content = Path.Combine(_folder, "content");
        foreach (var (name, text) in _files)
        {
            var path = Path.Combine(content, name);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, text);
        }
        // Shortens the messages: "…/content/looks/root.xml(3): error: the sound …" becomes
        // "looks/root.xml(3) the sound …", and one about a whole file has no number in brackets.
        return [.. new Builder(content, Path.Combine(_folder, "bundles")).Run().Select(error => error.ToString().Replace(content + Path.DirectorySeparatorChar, "").Replace(": error:", ""))];
    }

    /// <summary>
    /// All other tests lean on this one. When the untouched set has a fault, that fault turns up in
    /// their lists too, so look here first when many fail at once.
    /// </summary>
    [Fact]
    public void A_hero_with_all_that_belongs_to_him_is_sound() => Assert.Empty(Build());

    [Theory]
    // Names, where they stand and where they are missing.
    [InlineData("configs/skills/GumShot.json", "\"Drop\"", "\"Drip\"", "configs/skills/GumShot.json(6) the bullet 'Drip' is not listed in configs/bullets/bullets.json")]
    [InlineData("configs/skills/GumShot.json", "\"Slow\"", "\"slow\"", "configs/skills/GumShot.json(7) the buffer 'slow' is not listed in configs/buffers/buffers.json")]
    [InlineData("configs/roles/Gum.json", "[{ \"baseMaxHp\": 1 }]", "[\n{ \"skillId\": \"GumPop\" }]", "configs/roles/Gum.json(7) the skill 'GumPop' is not listed in configs/skills/skills.json")]
    [InlineData("looks/shot.timeline.xml", "splash", "spalsh", "looks/shot.timeline.xml(4) the effect 'spalsh' is not a key of effectPrefabs, such as those in figures/common.json")]
    [InlineData("looks/root.xml", "sound=\"click\"", "sound=\"clack\"", "looks/root.xml(3) the sound 'clack' is not a file in uiaudios/")]
    [InlineData("windows/PopInfoWindow.xml", "windowName=\"PopInfoWindow\"", "windowName=\"Gum\"", "windows/PopInfoWindow.xml(3) the window 'Gum' is not a file in windows/")]
    [InlineData("windows/PopInfoWindow.xml", "<PopInfoWindow />", "<TipWindow />", "windows/PopInfoWindow.xml(5) ShowWindow<TipWindow>() looks for a file of that name")]
    [InlineData("windows/PopInfoWindow.xml", "  <PopInfoWindow />", "", "windows/PopInfoWindow.xml it never opens: the first node needs a window, <PopInfoWindow />")]
    [InlineData("windows/PopInfoWindow.xml", " windowName=\"PopInfoWindow\"", "", "windows/PopInfoWindow.xml(3) which window? It needs a windowName")]
    [InlineData("windows/PopInfoWindow.xml", "<Button />", "", "windows/PopInfoWindow.xml(3) WindowShowButtonControl does nothing on 'PopInfoWindow', which has no Button")]
    // Texts.
    [InlineData("windows/PopInfoWindow.xml", "text=\"Gum\"", "text=\"Buy\"", "windows/PopInfoWindow.xml(4) 'Buy' has no text in texts/english and texts/french")]
    [InlineData("windows/PopInfoWindow.xml", "text=\"Gum\"", "text=\"12\"", null)]
    [InlineData("texts/french/heroes.txt", "Gum", "Gomme", "configs/roles/Gum.json(3) 'Gum' has no text in texts/french", "texts/french/heroes.txt(1) 'Gomme' has no text in texts/english")]
    [InlineData("texts/english/heroes.txt", "Gum\n", "Gum\nGifts={0} gifts\n", "texts/english/heroes.txt(2) 'Gifts' has no text in texts/french")]
    [InlineData("texts/french/heroes.txt", "Chewing-gum", "{1} {0:time}", "texts/english/heroes.txt(1) 'Gum' has other values in other languages: none or {0} {1}")]
    // What a hero needs besides.
    [InlineData("configs/skills/GumShot.json", "\"aiUseRange\": 9,", "", "configs/skills/GumShot.json(3) bots that play Gum never use it: it needs an aiUseRange")]
    [InlineData("configs/levels/levels.json", "\"heroId\": 0", "\"heroId\": 7", "configs/levels/levels.json(1) Gum gets no stronger on level 1: Gains needs the heroId 0")]
    [InlineData("configs/roles/Gum.json", "\"skillBig\" }", "\"skillBig\" },\n{ \"skillKey\": \"GumShot\", \"skillBulletID\": \"skill1\" }", "configs/roles/Gum.json(8) only one skill can be on the button skill1: 'GumShot' or 'GumShot'")]
    [InlineData("configs/skills/GumShot.json", "  \"config\"", "  \"hasAimingLine\": true, \"config\"", "configs/roles/Gum.json players do not see where they aim 'GumShot': skills must list it too")]
    [InlineData("configs/skills/GumShot.json", ", \"chargeRange\": { \"max\": 9 }", "", "configs/skills/GumShot.json(6) no bullet comes when the button was held: createBulletInfo needs a chargeRange, { \"max\": 100000 } for any time")]
    [InlineData("configs/skills/GumShot.json", "\"effectType\": \"handleBuff\", ", "", "configs/skills/GumShot.json(5) an effect does nothing: it needs another effectType or damage_damages",
        "configs/skills/GumShot.json(7) an effect of the type damage_O has no use for 'handleBuff_buffID': that is for handleBuff")]
    [InlineData("configs/roles/Gum.json", "\"skillBig\"", "\"skill2\"", "configs/roles/Gum.json(7) bots need a skill on the button skillBig")]
    [InlineData("configs/roles/Gum.json", "{ \"index\": 1 }", "{ \"index\": 1 },\n{ \"index\": 2 }", "configs/roles/Gum.json(6) skin 2 cannot be seen: there is no visual/skins/Gum_2.json")]
    [InlineData("visual/skins/Gum_1.json", "\"skinIndex\": 1", "\"skinIndex\": 2", "visual/skins/Gum_1.json(2) nobody can choose this skin: skinDatas in configs/roles/Gum.json has no index 2",
        "visual/skins/Gum_1.json(2) the skinIndex of this skin is 1")]
    [InlineData("looks/shot.timeline.xml", "GumShot", "GumPop", "looks/shot.timeline.xml(2) the skill 'GumPop' is not listed in configs/skills/skills.json", "looks/shot.timeline.xml(2) this is the timeline of 'GumShot', not of 'GumPop'")]
    [InlineData("looks/shot.timeline.xml", "<SkillTimeMachineClip duration=\"1\" key=\"GumShot\" />", "", "looks/shot.timeline.xml it does not wait for the button of 'GumShot': begin with a SkillTimeMachineClip")]
    [InlineData("visual/roles/Gum.json", "\"$type\"", "\"roleIndex\": 7, \"$type\"", "visual/roles/Gum.json(1) the hero's roleIndex is 0")]
    [InlineData("visual/skins/Gum_1.json", "\"key\": \"Drop\", ", "", "visual/skins/Gum_1.json(3) nobody sees the bullet 'Drop' of this skin: bulletAssets needs it")]
    [InlineData("looks/root.xml", " director=\"#shot\"", "", "looks/root.xml(2) nobody sees Gum use 'GumShot': <SkillUser> needs a line <skills key=\"GumShot\" director=…> with a timeline")]
    [InlineData("looks/shot.timeline.xml", "Foot", "Head", "looks/shot.timeline.xml(4) there is no Point 'Head' on the models of Gum_1")]
    [InlineData("looks/skill.xml", "<Director timeline=\"{timeline}\" />", "<Director timeline=\"{timeline}\"><bindings name=\"Shop\" /></Director>", "looks/root.xml(3) the timeline 'shot' has no track 'Shop'")]
    // Effects that would not happen, do nothing or never end, and looks that nobody would see.
    [InlineData("configs/skills/GumShot.json", ", \"handleBuff_buffID\": \"Slow\"", "", "configs/skills/GumShot.json(5) handleBuff does nothing without handleBuff_buffID")]
    [InlineData("configs/bullets/Drop.json", "\"triggerEvent\": \"BulletHit\", ", "", "configs/bullets/Drop.json(3) an effect of a bullet never happens without \"triggerEvent\": \"BulletHit\"")]
    [InlineData("configs/bullets/Drop.json", "\"handleBuff\", \"handleBuff_buffID\": \"Slow\"", "\"heal\", \"healMulValue\": 1, \"healRelation\": \"Enemy\"",
        "configs/bullets/Drop.json(3) heal reaches nobody: it is for Enemy, and the bullet only meets Self")]
    [InlineData("configs/buffers/Slow.json", "\"life\": 9,", "", "configs/buffers/Slow.json it ends as soon as it begins: it needs a life in milliseconds")]
    [InlineData("configs/buffers/Slow.json", "\"tryTriggerEvent\": \"BuffStart\"", "", "configs/buffers/Slow.json(4) an effect never happens: say when, \"onEventCondition\": { \"tryTriggerEvent\": \"BuffStart\" }")]
    [InlineData("configs/buffers/Slow.json", "BuffStart", "BulletHit", "configs/buffers/Slow.json(6) BulletHit never happens to who has a buffer")]
    [InlineData("configs/buffers/Slow.json", "BuffStart", "BuffUpdate", "configs/buffers/Slow.json(6) BuffUpdate never happens: the buffer needs \"effectType\": \"FixedTime\" and the milliseconds between, effectTypePara")]
    [InlineData("configs/buffers/Slow.json", "BuffStart", "OwnerGetDamage",
        "configs/buffers/Slow.json(6) propChange is undone once, at the buffer's end, so it must happen once, on BuffStart without conditions; for more let the event give another buffer that has it")]
    [InlineData("configs/buffers/Slow.json", "\"effectType\": \"propChange\", ", "", "configs/buffers/Slow.json(6) an effect does nothing: it needs another effectType or damage_damages",
        "configs/buffers/Slow.json(7) an effect of the type damage_O has no use for 'propChange_defines': that is for propChange")]
    [InlineData("looks/Slow.json", "\"effect\": \"syrup\",", "", "looks/Slow.json(2) nobody sees it: it needs a visualType, and what that shows: effect, playable or simpleEffect")]
    [InlineData("looks/Slow.json", "\"key\": \"syrup\"", "\"key\": \"sirup\"", "looks/Slow.json(4) nobody sees it: prefabs needs the key 'syrup'",
        "looks/effects.json(1) the effect 'syrup' is not a key of effectPrefabs, such as those in figures/common.json")]
    [InlineData("looks/effects.json", "true", "false", "looks/Slow.json(3) not seen on who was hidden when it began: effects/effects.json needs { \"name\": \"syrup\", \"loop\": true }")]
    public void What_is_missing_is_told_with_its_place(string file, string sound, string broken, params string[]? faults)
    {
        // Guards against cases that test nothing. If an entry was reworded, Replace would find
        // nothing and leave the sound set, and a case that expects no fault, such as the text
        // "12", would pass all the same.
        Assert.Contains(sound, _files[file]);
        // Replaces each occurrence and minds capitals: in "Gum=Chewing-gum" only the key before
        // the equals sign becomes "Gomme".
        _files[file] = _files[file].Replace(sound, broken);
        // Compares the whole list, so a message too many fails as well as a missing one. The lists
        // go by path in ordinal order, which is why looks/Slow.json stands before
        // looks/effects.json: capitals come first. Several damages have two effects, such as a
        // French key that was renamed: the old one is missing in French, and the new one in
        // English.
        Assert.Equal(faults ?? [], Build());
    }

    [Fact]
    public void Of_two_with_one_number_both_are_named()
    {
        // Both titles are called "Gum", which has a text in both languages, so nothing but the
        // number can be at fault.
        _files["items/TitleFirst.json"] = """{ "$type": "AddTitleItemData", "titleId": 3, "titleName": "Gum" }""";
        // The titleId is on a line of its own to show that the message points at the number and
        // not at the asset.
        _files["items/TitleLast.json"] = """
            {
              "$type": "AddTitleItemData", "titleName": "Gum",
              "titleId": 3
            }
            """;
        // The first file by name keeps the number. The message stands at the later one and names
        // the earlier.
        Assert.Equal(["items/TitleLast.json(3) the titleId 3 is that of items/TitleFirst.json already"], Build());
    }

    /// <summary>Blasts were seen a third as large as they were.</summary>
    [Theory]
    [InlineData(300, 50)]
    [InlineData(250, 50, "configs/bullets/Drop.json(2) it hits on ground that is 500 across, and players see 600: see bullets/Drop.json",
        "looks/GumShot.timeline.xml(4) it hits on ground that is 500 across, and players see 600: compare effects/splash.xml with configs/bullets/Swing.json")]
    [InlineData(300, 80, "looks/GumShot.timeline.xml(4) it hits 80 degrees to each side, and its effect shows arc50: compare effects/splash.xml with configs/bullets/Swing.json")]
    public void Players_see_how_far_a_blow_reaches(int radius, int angle, params string[] faults)
    {
        _files["configs/bullets/Drop.json"] = _files["configs/bullets/Drop.json"].Replace("\"Drop\",", $"\"Drop\", \"bulletType\": \"Range\", \"rangeEffectType\": 1, \"damageRadius\": {radius},");
        // A second blow, this one a sector, with the angle counted to each side. In this kind of
        // string the doubled braces take the values and single ones are JSON. It needs no entry in
        // bullets.json, which lists "*".
        _files["configs/bullets/Swing.json"] = $$"""{ "$type": "BulletConfig", "bulletVisualId": "Drop", "bulletType": "Range", "bulletDamageRangeType": "Sector", "damageRadius": {{radius}}, "damageAngle": {{angle}} }""";
        // The skill now makes both bullets. Swing gets a chargeRange like Drop has, because
        // without one there would be a further fault about a button that was held. It is put into
        // the same line, so the numbers stay.
        _files["configs/skills/GumShot.json"] = _files["configs/skills/GumShot.json"].Replace("[{ \"createBullet", "[{ \"createBullet_configName\": \"Swing\", \"chargeRange\": { \"max\": 9 } }, { \"createBullet");
        // What players see of the blast: the bullet's visual shows the prefab "ground", whose size
        // is compared with the radius of Drop.
        _files["looks/Drop.json"] = """{ "$type": "BulletVisualConfig", "bulletBehaviour": "Pos", "bulletPrefab": "ground", "prefabKey": "ground" }""";
        _files["looks/ground.xml"] = """<Node><ParticleSystem mode="Horizontal" size="600" /></Node>""";
        // The picture is the empty one of the face. The 50 can only come from the sprite's name,
        // which must agree with the damageAngle: 50 passes, and 80 is told as "arc50".
        _files["looks/arc50.svg"] = _files["looks/face.svg"];
        _files["looks/swing.xml"] = """<Node><ParticleSystem mode="Horizontal" size="600" sprite="arc50" /></Node>""";
        _files["looks/common.json"] = _files["looks/common.json"].Replace("body", "swing");
        // Gives the timeline the name of the skill. It takes three steps: copy the entry, let
        // root.xml name the new one, and remove the old one. Nothing has been built yet, so the
        // old file never reaches the disk.
        _files["looks/GumShot.timeline.xml"] = _files["looks/shot.timeline.xml"];
        _files["looks/root.xml"] = _files["looks/root.xml"].Replace("timeline=\"shot\"", "timeline=\"GumShot\"");
        _files.Remove("looks/shot.timeline.xml");
        // With 250 both blows are wrong, each told in its own place. With 300 and 80 only the
        // sector's angle is, since both sizes agree.
        Assert.Equal(faults, Build());
    }

    [Fact]
    public void A_thing_with_a_tip_needs_its_words()
    {
        // The key of the tip is made from the itemKey and "_tips", so Soda needs "Soda_tips". Its
        // buffer Slow is in the set, which leaves the missing words as the only fault.
        _files["configs/spawnitems/Soda.json"] = """{ "$type": "bufferItemConfig", "type": "bufferItem", "itemKey": "Soda", "bufferKey": "Slow", "isShowTip": true }""";
        Assert.Equal(["configs/spawnitems/Soda.json(1) 'Soda_tips' has no text in texts/english and texts/french"], Build());
    }

    [Fact]
    public void A_transformation_needs_a_model()
    {
        // Only the name of the transformation is given at first, with no model under that key.
        _files["configs/specialroles/specialroles.json"] = """{ "$type": "SpecialRoleConfigDict", "m_items": [{ "Name": "Frog" }] }""";
        Assert.Equal(["configs/specialroles/specialroles.json(1) nobody is seen as 'Frog': changePrefabs, such as those in figures/common.json, need its model"], Build());
        // Adds the model beside effectPrefabs in the same asset. "body" is a file of the same
        // folder, so it needs no bundle name.
        _files["looks/common.json"] = _files["looks/common.json"].Replace("\"effectPrefabs\"", "\"changePrefabs\": [{ \"key\": \"Frog\", \"prefab\": \"body\" }], \"effectPrefabs\"");
        // The second build differs from the first by the model alone, so that was all that was
        // missing.
        Assert.Empty(Build());
    }

    /// <summary>
    /// A heal without a healRelation is for who gives the buffer. With OnlyFriend the giver never
    /// has the buffer, so nobody is healed; with SelfAndFriend the giver is among those who get it,
    /// and the cure works on him.
    /// </summary>
    [Theory]
    [InlineData("OnlyFriend", "configs/buffers/Cured.json(5) it heals nobody: only others get this buffer, and without a healRelation it is for who gives it")]
    [InlineData("SelfAndFriend", null)]
    public void A_cure_for_others_must_say_so(string relation, string? fault)
    {
        // Puts one more effect before the others of Slow: when it begins, it gives the buffer
        // Cured to those whom the relation names. The lines below it move down, which does no harm
        // here, as the expected message is about Cured.json.
        _files["configs/buffers/Slow.json"] = _files["configs/buffers/Slow.json"].Replace("\"effects\": [", $$"""
            "effects": [
            { "onEventCondition": { "tryTriggerEvent": "BuffStart" }, "effectType": "checkPlayerAddBuf", "checkPlayerAddBuf_Relation": "{{relation}}", "checkPlayerAddBuf_Checker": ["Cured"] },
            """);
        _files["configs/buffers/Cured.json"] = """
            {
              "$type": "BufferConfig",
              "life": 9,
              "effects": [
                { "onEventCondition": { "tryTriggerEvent": "BuffStart" }, "effectType": "heal", "healMulValue": 1 }
              ]
            }
            """;
        Assert.Equal(fault is null ? [] : [fault], Build());
    }

    [Fact]
    public void Modes_need_scenes_with_what_their_rules_are_about()
    {
        // The mode is the part of the file name before "_fightConfig", and the part of the region
        // before "_SceneRegionConfig" names the map and the scene: here maps/Isle.map and
        // scenes/Isle.xml, and the latter is left out.
        _files["fights/VantriCamp_fightConfig.json"] = """{ "$type": "MatchFightConfig", "sceneRegions": ["sceneregions:Isle_SceneRegionConfig"] }""";
        _files["fights/VantriEscape_fightConfig.json"] = """{ "$type": "MatchFightConfig", "sceneRegions": ["sceneregions:Bay_SceneRegionConfig"] }""";
        // Has starts for B and C and places marked with *, but no line that begins with "lava",
        // which VantriEscape asks for.
        _files["maps/Bay.map"] = "start BC\nmap\nBBBBBB....**\nCCCC......**\n";
        _files["scenes/bundle.json"] = Split;
        _files["scenes/Bay.xml"] = "<Scene>\n<Use template='maps:Sea' /></Scene>".Replace('\'', '"');
        // A map that no fight config lists, though a scene shows it: being seen does not count as
        // being played.
        _files["maps/Sea.map"] = "map\n....\n....\n";
        // Four cells with B give Blue four places to start at, one fewer than the five needed. No
        // line gives any to Red, and there are neither floors of the camps nor a * for prop balls.
        _files["maps/Isle.map"] = "start B camp=Blue\nmap\nBBBB\n....\n";
        _files["sprites/map.svg"] = """
            <svg xmlns="http://www.w3.org/2000/svg" width="8" height="8">
              <metadata><sprite name="map-wall" /><sprite name="map-grass" /><sprite name="map-lava" /></metadata>
            </svg>
            """;
        // One build has to tell all of this together: a fault in one mode or map does not hide
        // those in the others. Both modes are also on another map than the program's own list
        // says, and these two messages come on top of those about the maps they do name.
        Assert.Equal(
            [
                "fights/VantriCamp_fightConfig.json(1) VantriCamp is played on WaffleBay, says BattleScenes.cs: sceneRegions needs 'sceneregions:WaffleBay_SceneRegionConfig'",
                "fights/VantriCamp_fightConfig.json(1) there is no scenes/Isle.xml",
                "fights/VantriEscape_fightConfig.json(1) VantriEscape is played on FrostCrater, says BattleScenes.cs: sceneRegions needs 'sceneregions:FrostCrater_SceneRegionConfig'",
                "maps/Bay.map VantriEscape needs a line that begins with 'lava'",
                "maps/Isle.map VantriCamp needs 5 places to start at with camp=Blue, and there are 4",
                "maps/Isle.map VantriCamp needs 5 places to start at with camp=Red, and there are 0",
                "maps/Isle.map VantriCamp needs floors of the camps: < and >",
                "maps/Isle.map VantriCamp needs places for prop balls: *",
                "maps/Sea.map no mode is played here: list it in sceneRegions of a fights/MODE_fightConfig.json",
                "scenes/Bay.xml(2) players see another map than they fight on: write <Use template=\"maps:Bay\" />",
            ],
            Build());
    }

    [Fact]
    public void Scenes_show_the_battle_on_a_floor_of_the_size_of_the_map()
    {
        // Four columns and two rows, so 4 x 2 cells.
        _files["maps/Bay.map"] = "map\n....\n....\n";
        _files["fights/Vantri_fightConfig.json"] = """{ "$type": "MatchFightConfig", "sceneRegions": ["sceneregions:Bay_SceneRegionConfig"] }""";
        _files["scenes/bundle.json"] = Split;
        // This scene does show the right map, unlike the one in the test above. What is wrong is
        // the floor, seen as 4 x 4 cells under a map of 4 x 2, and that the template
        // "scenery:battle" is not used.
        _files["scenes/Bay.xml"] = """<Scene><Use template="maps:Bay" /><Node><FloorPaint extent="190" /></Node></Scene>""";
        var faults = Build();
        // Looks for single messages and not for the whole list, so that other faults of this bare
        // map and mode do not matter here.
        Assert.Contains("maps/Bay.map players see a floor of 4 x 4 cells, and the map has 4 x 2: draw as many, or let 'ground' name an island of that size", faults);
        Assert.Contains("scenes/Bay.xml nothing of the battle can be seen: write <Use template=\"scenery:battle\" />", faults);
    }
}
