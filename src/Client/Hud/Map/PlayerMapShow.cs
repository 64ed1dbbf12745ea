/*
 * Draws one player's mark from up to five sprite renderers: two borders, an icon and two flag
 * parts. MapShowManager sets its layer, colour, icon and border once when the player appears, then
 * updates visibility, angle and flag as the battle goes on.
 */
using System.Numerics;
using System.Text.Json.Serialization;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>A player on the small map.</summary>
public sealed class PlayerMapShow : Component
{
    const int Parts = 6;

    bool m_HasFlag;

    public SpriteRenderer? m_icon, m_border, m_flag, m_flagBack, m_borderBack;

    /// <summary>What only the local player has.</summary>
    public Sprite? m_borderSprite, m_flagBackSprite;
    public EventList haveFlagEvent = new(), noFlagEvent = new();

    /// <summary>
    /// From back to front: Layer gives out sorting orders in this sequence.
    /// </summary>
    SpriteRenderer?[] Renderers => [m_borderBack, m_icon, m_border, m_flagBack, m_flag];

    /// <summary>
    /// The hasFlag setter ignores a value equal to the current one, so the first false would raise
    /// nothing; the flagless look is set up here.
    /// </summary>
    protected override void OnCreated() => noFlagEvent.Raise();

    /// <summary>Higher ones cover lower ones.</summary>
    public int Layer
    {
        set
        {
            // Each layer owns a block of six orders, so marks never interleave: layer 2 uses 13 to
            // 17, layer 3 starts at 19. Parts must not fall below the number of renderers.
            var order = Parts * value;
            foreach (var renderer in Renderers)
            {
                order++;
                renderer?.SortingOrder = order;
            }
        }
    }

    // Either of these counts, as the kind of battle says.
    public int camp { set => SetColor(ObjectType.Unknown, value, isByCamp: true); }
    public ObjectType relationType { set => SetColor(value, -1, isByCamp: false); }

    public Sprite? icon { set => m_icon?.Sprite = value; }

    void SetColor(ObjectType relation, int camp, bool isByCamp)
    {
        var matchType = GameManager.Instance.matchType;
        // Lets through the camp in the two Vantri types and the relation in all others, so the
        // order in which the two setters are called does not matter.
        if (isByCamp != (matchType is BattleType.VantriCamp or BattleType.VantriDouble)) return;
        var color = NpcHud.GetObjectColor(relation, matchType, camp);
        m_borderBack?.Color = color;
        m_flag?.Color = color;
    }

    /// <summary>For the local player.</summary>
    public void SetBorderShow() => SetBorder(true);
    public void SetNoSelfBorderShow() => SetBorder(false);

    void SetBorder(bool shown)
    {
        Show(m_border, m_borderSprite);
        Show(m_flagBack, m_flagBackSprite);

        void Show(SpriteRenderer? renderer, Sprite? sprite)
        {
            // With no sprite assigned the renderer is left untouched, even when the border is to
            // be hidden.
            if (!renderer || sprite == null) return;
            renderer.Node.Active = shown;
            renderer.Sprite = shown ? sprite : null;
        }
    }

    [JsonIgnore]
    public bool Visible
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            // Switches the renderers, not their nodes, so parts that SetBorder has turned off stay
            // off when the mark shows again.
            foreach (var renderer in Renderers) renderer?.Enabled = value;
        }
    } = true;

    /// <summary>Degrees.</summary>
    public void SetAngle(float angle)
    {
        // Turns about the vertical axis, as the map is seen from above. Only the borders turn;
        // icon and flag stay upright.
        var rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(angle));
        m_border?.Node.LocalRotation = rotation;
        m_borderBack?.Node.LocalRotation = rotation;
    }

    public bool hasFlag
    {
        set
        {
            if (value == m_HasFlag) return;
            m_HasFlag = value;
            (value ? haveFlagEvent : noFlagEvent).Raise();
        }
    }
}
