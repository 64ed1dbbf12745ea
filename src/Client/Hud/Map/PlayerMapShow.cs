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

    SpriteRenderer?[] Renderers => [m_borderBack, m_icon, m_border, m_flagBack, m_flag];

    protected override void OnCreated() => noFlagEvent.Raise();

    /// <summary>Higher ones cover lower ones.</summary>
    public void SetLayer(int layer)
    {
        var order = Parts * layer;
        foreach (var renderer in Renderers)
        {
            order++;
            renderer?.SortingOrder = order;
        }
    }

    public void SetColor(ObjectType relation, int camp)
    {
        var color = NpcHud.GetObjectColor(relation, GameManager.Instance.matchType, camp);
        m_borderBack?.Color = color;
        m_flag?.Color = color;
    }

    public void SetBorderShow(bool isSelf)
    {
        Show(m_border, m_borderSprite);
        Show(m_flagBack, m_flagBackSprite);

        void Show(SpriteRenderer? renderer, Sprite? sprite)
        {
            if (!renderer || sprite == null) return;
            renderer!.Node.Active = isSelf;
            renderer.Sprite = isSelf ? sprite : null;
        }
    }

    public void SetIcon(Sprite? icon) => m_icon?.Sprite = icon;

    [JsonIgnore]
    public bool Visible
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (var renderer in Renderers) renderer?.Enabled = value;
        }
    } = true;

    /// <summary>Degrees.</summary>
    public void SetAngle(float angle)
    {
        var rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(angle));
        m_border?.Node.LocalRotation = rotation;
        m_borderBack?.Node.LocalRotation = rotation;
    }

    public void SetHasFlag(bool hasFlag)
    {
        if (hasFlag == m_HasFlag) return;
        m_HasFlag = hasFlag;
        (hasFlag ? haveFlagEvent : noFlagEvent).Raise();
    }
}
