namespace Skarn.Client;

/// <summary>Says which parts of a model throw its shadow, and how large the spot is that stands for it.</summary>
public sealed class ShadowComponent : Component
{
    public float scale = 1;

    /// <summary>Without any, all below.</summary>
    public ModelRenderer[] shadowRenderList = [];

    protected override void OnCreated()
    {
        foreach (var render in Node.GetAllBelow<ModelRenderer>(includeInactive: true))
        {
            render.CastsShadow = shadowRenderList.Length == 0 || shadowRenderList.Contains(render);
            render.SpotScale = scale;
        }
    }
}
