using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>One node of the tree of talents. Texts are keys.</summary>
public sealed class TalentItemConfig : DataAsset
{
    public int id;
    public TalentItemType type;

    // Read by nobody.
    public string helpContent = "";
    public Vector2 center;

    [TextKey] public string text = "";
    [TextKey] public string desc = "";

    /// <summary>Key of the template that draws the node.</summary>
    public string templateKey = "";
    public Sprite? activeIcon;
    public Sprite? levelImage;

    /// <summary>Row from the top, and column.</summary>
    public Int2 position;

    /// <summary>The player's level from which on it can be raised.</summary>
    public int openLevel;

    /// <summary>With "_" and the level behind it: what that level does.</summary>
    public string levelDescKey = "";
    public int maxLevel = 1;

    /// <summary>From level 1 on. Each is the whole effect of its level, not what it adds.</summary>
    public LevelEffect?[] levelEffects = [null];

    public LevelEffect? GetLevelEffect(int level) => levelEffects.ElementAtOrDefault(level - 1);

    public sealed class LevelEffect
    {
        public PropertyItem[] propItems = [];

        /// <summary>Names of skills that the hero has in battle.</summary>
        public string[] skillItems = [];

        public int propCount => propItems.Length;
        public int skillCount => skillItems.Length;

        public PropertyItem GetProp(int index) => propItems.ElementAtOrDefault(index);
    }

    public record struct PropertyItem(TalentPropertyDefine property, int value)
    {
        public static readonly PropertyItem Null;

        public readonly bool isNull => value == 0;
    }
}

public enum TalentItemType
{
    Normal = 0,

    /// <summary>The root: it needs no raised neighbour.</summary>
    Begin = 1,

    /// <summary>The last: it needs all others.</summary>
    End = 2,
}
