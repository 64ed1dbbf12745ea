using System.Numerics;

namespace Skarn.Client;

/// <summary>
/// A filled chart around its pivot, with a corner on each axis as far out as that axis's value: 0 at the pivot, 1 at the rim.
/// It ignores touches.
/// </summary>
public sealed class RadarShape : Graphic
{
    readonly Dictionary<int, Rect> bindPositionTransforms = [];

    public int angleCount = 3;
    /// <summary>Of the first axis, in degrees to the left from straight up. The others follow to the left.</summary>
    public float startAngle;
    public List<float> valueArray = [];

    public float stepAngle => angleCount < 1 ? 0 : 360f / angleCount;

    protected override void OnCreated() => touchable = false;

    /// <summary>At least 3. All values become 1.</summary>
    public void SetAngleCount(int count)
    {
        angleCount = Math.Max(3, count);
        valueArray = [.. Enumerable.Repeat(1f, angleCount)];
    }

    public float GetValue(int index) => index >= 0 && index < valueArray.Count ? valueArray[index] : 1;

    public void SetValue(int index, float value)
    {
        if (index >= 0 && index < valueArray.Count) valueArray[index] = value;
    }

    /// <summary>Brings all values between 0 and 1.</summary>
    public void UpdateVertices()
    {
        for (var i = 0; i < valueArray.Count; i++) valueArray[i] = Math.Clamp(valueArray[i], 0, 1);
    }

    /// <summary>Keeps a child, such as an axis's name, at the tip of an axis.</summary>
    public void SetBindTransform(int index, Rect element) => bindPositionTransforms[index] = element;
    public void ClearBindTransforms() => bindPositionTransforms.Clear();

    /// <summary>Point 0 is the pivot, the axes begin with 1. In shares of the rectangle's size.</summary>
    public Vector2 GetOffset(int point, float value)
    {
        if (point < 1) return default;
        var (sin, cos) = MathF.SinCos((startAngle + stepAngle * (point - 1)) * MathF.PI / 180);
        return new Vector2(-sin, cos) * 0.5f * value;
    }

    // The pivot is the origin of the rectangle's own space.
    public Vector2 GetVertexPos(int point, float value) => GetOffset(point, value) * rect.size;

    protected override void Build(UiMesh mesh)
    {
        if (angleCount < 3) return;
        mesh.Texture = UiMesh.White;
        var packed = mesh.Pack(color);
        for (var point = 0; point <= angleCount; point++) mesh.Vertices.Add(new(GetVertexPos(point, GetValue(point - 1)), new(0.5f), packed));
        for (var point = 1; point <= angleCount; point++) mesh.Triangle(0, point, point % angleCount + 1);
    }

    protected override void OnAfterFrame()
    {
        foreach (var (index, element) in bindPositionTransforms)
            if (element) element.anchoredPosition = GetVertexPos(index + 1, 1);
    }
}
