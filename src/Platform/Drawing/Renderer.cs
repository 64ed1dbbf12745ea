using System.Numerics;
using System.Text.Json.Serialization;

namespace Skarn.Platform;

/// <summary>A component that cameras see.</summary>
public abstract class Renderer : Component
{
    Material? _own;

    /// <summary>The authored material, which others may use as well. Setting it takes back what was changed on the own one.</summary>
    public Material? SharedMaterial
    {
        get;
        set
        {
            field = value;
            _own = null;
        }
    }

    /// <summary>A copy that belongs to this renderer alone, made when it is first asked for.</summary>
    [JsonIgnore]
    public Material Material
    {
        get => _own ??= (SharedMaterial ?? UsualMaterial).Copy();
        set => _own = value;
    }

    internal Material ShownMaterial => _own ?? SharedMaterial ?? UsualMaterial;
    private protected virtual Material UsualMaterial => Material.Figure;

    public SortingLayer SortingLayer { get; set; } = SortingLayer.Default;
    public int SortingOrder { get; set; }

    /// <summary>A camera showed it in the last frame.</summary>
    public bool Seen => SeenFrame >= Time.Frame - 1;
    internal int SeenFrame { get; set; } = -2;

    /// <summary>A ball that holds all of it, in the world.</summary>
    public abstract (Vector3 Center, float Radius) Bounds { get; }

    protected internal override void OnEnabled() => SceneView.Current.Renderers.Add(this);
    protected internal override void OnDisabled() => SceneView.Current.Renderers.Remove(this);
}
