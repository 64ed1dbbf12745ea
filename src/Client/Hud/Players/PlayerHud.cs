/*
 * Holds what is known of one player and brings it to labels, images, effects and the health bar.
 * Most setters compare first and then call the Refresh method for their part, so they can be set
 * in every frame at little cost. OnStarted shows name, sign and colour once even if nothing was
 * set, and OnEnabled does so for the level. Health and shield go straight to the HpBar, which does
 * its own layout.
 */
using System.Text.Json.Serialization;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Name, level and health over a player. <see cref="PlayerHudManager"/> tells it what to show.</summary>
public sealed class PlayerHud : Component
{
    const string MvpSign = "mvpTitle";

    List<Graphic> graphicList = [];
    int m_lastLevel;

    public Label? nameText, signText, levelText;

    /// <summary>Takes the name away where there is no room for it.</summary>
    public Fade? nameFade;
    public Image? expImage, backImage1, backImage2, mark, mask;
    public HpBar? hpBar;

    /// <summary>Shows that the player has come to the last levels, or nearly.</summary>
    public UIComponent? maxLevelComponent;
    public TimelineAsset? maxLevelEffect, maxLevelEffect2;
    public Director? levelUpEffect;

    /// <summary>Only shown while the player lives.</summary>
    public Node? deadHide;

    /// <summary>
    /// Setting this, matchType or selfCamp changes nothing on the screen by itself; RefreshColor
    /// has to be called afterwards.
    /// </summary>
    [JsonIgnore] public ObjectType objectType { get; set; } = ObjectType.Unknown;
    [JsonIgnore] public BattleType matchType { get; set; }
    [JsonIgnore] public int selfCamp { get; set; } = -1;

    [JsonIgnore]
    public string playerName
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            RefreshName();
        }
    } = "";

    [JsonIgnore]
    public bool Mvp
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            RefreshSetSign();
        }
    }

    [JsonIgnore]
    public int level
    {
        get;
        set
        {
            if (field == value) return;
            // Must be kept before the new value is stored, since RefreshLevel compares the two:
            // from 3 to 4 the level-up effect plays, from 4 to 3 it does not.
            m_lastLevel = field;
            field = value;
            RefreshLevel();
        }
    }

    [JsonIgnore]
    public int maxLevel
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            RefreshLevel();
        }
    }

    [JsonIgnore]
    public int exp
    {
        get;
        set
        {
            field = value;
            RefreshExp();
        }
    }

    [JsonIgnore]
    public int maxExp
    {
        get;
        set
        {
            field = value;
            RefreshExp();
        }
    }

    public float hp { set => hpBar?.hp = value; }
    public float maxHp { set => hpBar?.maxHp = value; }
    public float shield { set => hpBar?.shield = value; }

    [JsonIgnore]
    public bool Alive
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            deadHide?.Active = value;
            if (value) RefreshLevel();
        }
    } = true;

    /// <summary>
    /// Switches the graphics one by one and leaves the node active, so OnDisabled does not run and
    /// looping effects go on while the HUD is unseen.
    /// </summary>
    [JsonIgnore]
    public bool Visible
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (var graphic in graphicList) graphic.Enabled = value;
        }
    } = true;

    /// <summary>
    /// Collected once, with the inactive ones; graphics added below the node later are not reached
    /// by Visible.
    /// </summary>
    protected override void OnCreated() => graphicList = Node.GetAllBelow<Graphic>(includeInactive: true);

    protected override void OnEnabled() => RefreshLevel();

    protected override void OnStarted()
    {
        RefreshName();
        RefreshSetSign();
        RefreshColor();
    }

    /// <summary>
    /// The loop is started again by RefreshLevel when the component is enabled.
    /// </summary>
    protected override void OnDisabled() => maxLevelComponent?.StopAllPlayable();

    /// <summary>
    /// The cast keeps the fraction, so 30 of 120 fills a quarter. While maxExp is 0 the image stays
    /// empty.
    /// </summary>
    public void RefreshExp() => expImage?.fillAmount = maxExp > 0 ? Math.Clamp((float)exp / maxExp, 0, 1) : 0;

    /// <summary>
    /// A name is shown as plain text; tags in it would otherwise format the label, as the sprite
    /// tag does in signText.
    /// </summary>
    public void RefreshName() => nameText?.text = TextManager.WithoutTags(playerName);

    public void RefreshSetSign()
    {
        if (!signText) return;
        signText.text = Mvp ? $"<sprite name=\"{MvpSign}\">" : "";
        signText.Node.Active = Mvp;
    }

    public void RefreshColor()
    {
        var color = NpcHud.GetObjectColor(objectType, matchType, selfCamp);
        nameText?.color = color;
        hpBar?.SetHpColor(color);

        // In battles of camps the camp picks the colour, else the relation: camp 1 reads index 1
        // of "CampColor1" and "CampColor2", an enemy index 2 of "ObjectColor1" and "ObjectColor2".
        var byCamp = matchType is BattleType.VantriCamp or BattleType.VantriDouble;
        var (group, index) = byCamp ? ("CampColor", selfCamp) : ("ObjectColor", (int)objectType);
        var dark = ColorDatabase.current.GetColor(group + 1, index);
        backImage1?.color = dark;
        mark?.color = dark;
        mask?.color = dark;
        backImage2?.color = ColorDatabase.current.GetColor(group + 2, index);
    }

    public void RefreshLevel()
    {
        levelText?.text = level.ToString();
        if (m_lastLevel < level) levelUpEffect?.Play();
        // Before maxLevel is set it is 0, and even level 0 would pass for one of the last levels.
        if (maxLevel < 2 || !maxLevelComponent) return;
        maxLevelComponent.StopAllPlayable();
        // With maxLevel 10, levels 9 and 10 loop the first effect and level 8 the second; below
        // that the component stays still. The former loop was stopped above, so the two never run
        // together.
        if (level >= maxLevel - 1) maxLevelComponent.Play(maxLevelEffect, loop: true);
        else if (level == maxLevel - 2) maxLevelComponent.Play(maxLevelEffect2, loop: true);
    }

    /// <summary>For templates.</summary>
    public void PlayerUpgradeEffect() => levelUpEffect?.Play();
}
