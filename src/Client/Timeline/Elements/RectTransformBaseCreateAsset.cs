using System.Numerics;

namespace Skarn.Client;

/// <summary>Puts a new piece of UI into a rectangle for as long as the clip lasts.</summary>
public abstract class RectTransformBaseCreateAsset : TimelineClip
{
    /// <summary>The director's name for the rectangle.</summary>
    public string rectTransformRef = "";

    /// <summary>Look for it by key first, each time the clip begins.</summary>
    public bool useRuntime;
    public string runtimeKey = "";

    public Vector2 pivot = new(0.5f), anchorMin = new(0.5f), anchorMax = new(0.5f);
    public Vector2 sizeDelta = new(32);
    public Vector2 anchoredPosition;

    /// <summary>Degrees.</summary>
    public Vector3 rotation;
    public Vector3 scale = Vector3.One;

    /// <summary>The key by which others find the new piece; empty for none.</summary>
    public string createRuntimeKey = "";

    protected abstract Node OnCreateChild(Node parent);

    protected override ClipBehaviour? CreateBehaviour(Director director) => new RectTransformCreateBehaviour(this);

    sealed class RectTransformCreateBehaviour(RectTransformBaseCreateAsset clip) : ClipBehaviour
    {
        Node? m_child;

        protected override void OnClipStarted()
        {
            var element = clip.useRuntime ? RuntimeUIManager.GetUIComponent(clip.runtimeKey) : null;
            if ((element?.rectTransform ?? Director.Resolve<Rect>(clip.rectTransformRef)) is not { } parent) return;
            m_child = clip.OnCreateChild(parent.Node);
            var rect = m_child.GetOrAdd<Rect>();
            (rect.pivot, rect.anchorMin, rect.anchorMax) = (clip.pivot, clip.anchorMin, clip.anchorMax);
            (rect.sizeDelta, rect.anchoredPosition) = (clip.sizeDelta, clip.anchoredPosition);
            (m_child.LocalAngles, m_child.LocalScale) = (clip.rotation, clip.scale);
            if (clip.createRuntimeKey != "") m_child.GetOrAdd<UIComponent>().SetRuntimeKey(clip.createRuntimeKey);
        }

        protected override void OnClipStopped() => m_child?.Destroy();
    }
}
