using System.Numerics;

namespace Skarn.Client;

/// <summary>Tells all shaders whither its node looks, and the colour of the light beside it.</summary>
public sealed class LightToShader : Component
{
    const float Shortest = 1e-5f;

    SceneLight? theLight;

    public string lightDirName = "_lightDir", lightColorName = "_lightColor";

    protected override void OnCreated() => theLight = Get<SceneLight>();

    protected override void OnFrame()
    {
        var forward = Node.Forward;
        SceneView.Current.Set(lightDirName, new(forward.Length() < Shortest ? Vector3.Zero : Vector3.Normalize(forward), 0));
        if (theLight) SceneView.Current.Set(lightColorName, theLight.Color.Vector);
    }
}
