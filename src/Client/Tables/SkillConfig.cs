using System.Text.Json.Serialization;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>One skill: its rules and how the player meets it. Texts are keys.</summary>
public sealed class SkillConfig : DataAsset, IDescribable
{
    /// <summary>The rules. Every skill needs them: ids are counted over those that have them.</summary>
    public RoleSkillConfig? config;

    /// <summary>Its place in the table; the simulation counts alike.</summary>
    [JsonIgnore]
    public int id { get; set; }

    /// <summary>For authors only.</summary>
    public string group = "";

    /// <summary>The view takes the use for the begin and shows no breaks.</summary>
    public bool ignoreSkillUse;
    public bool ignoreSkillBegin;

    // How its button works.
    public AimMode aimMode;
    public bool aimCantChangeRotate;

    /// <summary>The player may choose another way of aiming.</summary>
    public bool replaceAimModeEnable = true;
    public int useSkillLockRotateTime;
    public bool onceDump;
    public bool aimAllowDrag = true;
    public bool forbidMove;
    public int aimAllowDragSelectPosLength = 100;

    [TextKey] public string showName = "";
    [TextKey] public string Cd = "";
    [TextKey] public string info = "";

    /// <summary>Read by nobody.</summary>
    public Color backgroundColor = Color.White;
    public Sprite? baseIcon;
    public Sprite? buttonIcon;

    // On the hero's page.
    public bool needShow = true;
    public int lockLevel;
    [TextKey] public string lockTip = "";

    /// <summary>Of the button's stick.</summary>
    public float joyStickDumpRadius;

    /// <summary>Read by nobody: the hero says on which button a skill sits.</summary>
    public RoleSkillConfig.UIBulletID skillType;
    public bool hasAimingLine;
    public AimingVisualConfig? aimingConfig;

    public string GetTitle() => TextManager.GetText("skillIntroduction");
    public Sprite? GetIcon() => baseIcon;

    /// <summary>A line each for name, cool-down and description, if they are there.</summary>
    public string GetDescription()
    {
        var text = TextManager.GetText(showName);
        foreach (var key in (ReadOnlySpan<string>)[Cd, info])
            if (key != "") text += "\n" + TextManager.GetText(key);
        return text;
    }
}
