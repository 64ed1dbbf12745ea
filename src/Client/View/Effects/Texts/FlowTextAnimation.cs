using System.Numerics;

namespace Skarn.Client;

/// <summary>How the texts of its name move, grow and fade. Curves run from 0 to 1 over a text's life.</summary>
public sealed class FlowTextAnimation : DataAsset
{
    /// <summary>Seconds.</summary>
    public float life = 3;

    /// <summary>Units per second, unless the curves say it.</summary>
    public Vector3 speed = new(0, 100, 0);
    public bool animateSpeed;
    public Curve speedCurveX = new();
    public Curve speedCurveY = new();
    public Curve speedCurveZ = new();

    public bool animateSize;
    public Curve sizeCurve = new();

    /// <summary>Read by nobody.</summary>
    public Color color = Color.White;
    public bool animateColor;
    public Curve colorCurveR = new();
    public Curve colorCurveG = new();
    public Curve colorCurveB = new();
    public Curve colorCurveA = new();

    /// <summary>Each curve is read so often when the asset is loaded, and never again.</summary>
    public int count = 50;

    Vector3[] speedCurves = [];
    float[] sizeCurves = [];
    Color[] colorCurves = [];

    protected override void OnLoaded()
    {
        count = Math.Max(1, count);
        speedCurves = Sample(time => new Vector3(speedCurveX.At(time), speedCurveY.At(time), speedCurveZ.At(time)));
        sizeCurves = Sample(sizeCurve.At);
        colorCurves = Sample(time => new Color(colorCurveR.At(time), colorCurveG.At(time), colorCurveB.At(time), colorCurveA.At(time)));

        T[] Sample<T>(Func<float, T> read) => [.. Enumerable.Range(0, count).Select(i => read(i / (float)count))];
    }

    /// <summary>False when the text's life is over.</summary>
    public bool Update(FlowText text, Quaternion rotation, float delta)
    {
        if (life <= text.time + delta) return false;
        text.time += delta;
        var sample = Math.Min((int)(text.time / life * count), count - 1);
        text.Node.Rotation = rotation;
        if (text.bindPoint) text.Node.Position = text.bindPoint.Position;
        else text.Node.Position += (animateSpeed ? speedCurves[sample] : speed) * delta;
        if (animateSize) text.Node.LocalScale = new(sizeCurves[sample]);
        if (animateColor) text.richText?.color = colorCurves[sample];
        return true;
    }
}
