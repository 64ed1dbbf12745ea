using System.Numerics;

namespace Skarn.Client;

/// <summary>Lets a floating text begin, at a reference or at a place that is found by key.</summary>
public sealed class FlowTextPlayableAsset : TimelineClip
{
    /// <summary>The kind of text.</summary>
    public string key = "";

    /// <summary>The key of what it says.</summary>
    public string text = "";
    public string pointRef = "";

    /// <summary>Takes the place of the key; when there is none, one at the top of the screen.</summary>
    public bool useRuntime;
    public string runtimeKey = "";
    public Vector2 offset;
    public int orderInLayer;

    protected override ClipBehaviour? CreateBehaviour(Director director)
    {
        var point = useRuntime ? null : director.Resolve<Node>(pointRef);
        return key != "" && (useRuntime || point is not null) ? new FlowTextPlayableBehaviour(this, point) : null;
    }

    Node CreatePlace()
    {
        var rect = WindowDatabase.CreateRectTransform(runtimeKey + "_TransformComponent", orderInLayer, rect =>
        {
            rect.anchorMin = rect.anchorMax = new(0.5f, 1);
            rect.sizeDelta = Vector2.Zero;
            rect.anchoredPosition = offset;
        });
        rect.Node.Add(new TransformComponent { key = runtimeKey });
        return rect.Node;
    }

    sealed class FlowTextPlayableBehaviour(FlowTextPlayableAsset clip, Node? point) : ClipBehaviour
    {
        readonly string m_text = TextManager.GetText(clip.text);

        protected override void OnClipStarted() =>
            FlowTextManager.current?.Create(clip.key, m_text, clip.useRuntime ? RuntimeTransformManager.GetTransform(clip.runtimeKey) ?? clip.CreatePlace() : point);
    }
}
