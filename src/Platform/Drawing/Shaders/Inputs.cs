/*
 * Keeps one shared ShaderInput for each uniform that the drawing pass sets, so that the names are
 * written in one place.
 */
namespace Skarn.Platform;

/// <summary>What the drawing pass itself tells the shaders.</summary>
static class Inputs
{
    /// <summary>
    /// Each string must match the uniform's spelling in the shader source, as "jointCount" does in
    /// MeshShaders.
    /// </summary>
    public static readonly ShaderInput
        View = new("view"), Forward = new("forward"), Sun = new("sun"), Ambient = new("ambient"), AmbientSky = new("ambientSky"), AmbientGround = new("ambientGround"),
        Joints = new("joints"), JointCount = new("jointCount"), Outline = new("outline"), Fall = new("fall"), Time = new("time"), Sway = new("sway"),
        Alpha = new("alpha"), Tint = new("tint"),
        Picture = new("picture"), Shadow = new("shadow"), Step = new("step"),
        Ground = new("ground"), Extent = new("extent");
}
