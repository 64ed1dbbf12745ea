using System.Numerics;

namespace Skarn.Platform;

/// <summary>The same still things at equal distances: a fence, a row of stones. Several models take turns.</summary>
public sealed class ModelRow : Component
{
    public ModelAsset[] Models { get; set; } = [];
    public int Count { get; set; } = 1;
    public Vector3 Step { get; set; } = new(100, 0, 0);
    /// <summary>How many of one model stand together.</summary>
    public int Together { get; set; } = 1;

    protected internal override void OnCreated()
    {
        for (var i = 0; i < Count && Models.Length > 0; i++)
            new Node("piece", Node) { LocalPosition = Step * i }.Add(new ModelRenderer { Still = true, Model = Models[i / Math.Max(1, Together) % Models.Length] });
    }
}
