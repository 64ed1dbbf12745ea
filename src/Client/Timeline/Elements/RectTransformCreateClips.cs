/*
 * Each clip supplies the node that its base class creates when the clip starts and destroys when
 * it stops. Image and text are built from the fields here, a prefab is cloned. The base class sets
 * pivot, anchors, size, angles and scale after OnCreateChild returns, so values given to them here
 * would be overwritten.
 */
namespace Skarn.Client;

public sealed class RectTransformCreateImageAsset : RectTransformBaseCreateAsset
{
    public Sprite? sprite;
    public Color color = Color.White;

    protected override Node OnCreateChild(Node parent) => new Node("Image", parent).Add(new Image { sprite = sprite, color = color, touchable = false }).Node;
}

public sealed class RectTransformCreateTextAsset : RectTransformBaseCreateAsset
{
    public string text = "";
    public Color color = Color.Black;
    public Align alignment = Align.Center;
    public Font? font;
    public float fontSize = 18;

    protected override Node OnCreateChild(Node parent) =>
        new Node("Text", parent).Add(new Label { text = text, color = color, align = alignment, font = font, size = fontSize }).Node;
}

public sealed class RectTransformCreatePrefabAsset : RectTransformBaseCreateAsset
{
    public Template? prefab;

    /// <summary>
    /// OnCreateChild relies on this check when it uses the prefab without one.
    /// </summary>
    protected override ClipBehaviour? CreateBehaviour(Director director) => prefab == null ? null : base.CreateBehaviour(director);

    protected override Node OnCreateChild(Node parent)
    {
        var made = prefab!.Clone(parent);
        made.Get<SoundSource>()?.Output = AudioMixerManager.GetEffectAudioGroup();
        return made;
    }
}
