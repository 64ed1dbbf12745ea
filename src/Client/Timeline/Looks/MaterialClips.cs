namespace Skarn.Client;

/// <summary>Bound by owners that let their timelines paint a part of them.</summary>
public sealed class SetMaterialTrack : TimelineTrack
{
    public override Type OutputType => typeof(Renderer);
}

/// <summary>Another material until the timeline ends.</summary>
public sealed class SetMaterialClip : TimelineClip
{
    public Material? material;

    /// <summary>The former one comes back.</summary>
    public bool autoRestore = true;

    protected override ClipBehaviour CreateBehaviour(Director director) => new SetMaterialBehaviour(this);

    sealed class SetMaterialBehaviour(SetMaterialClip clip) : FirstFrameBehaviour
    {
        Renderer? render;
        Material? oldMaterial;

        protected override void OnFirstFrame(object? bound, PlayingClip playing)
        {
            if (clip.material == null || bound is not Renderer renderer) return;
            if (render != renderer) (render, oldMaterial) = (renderer, renderer.SharedMaterial);
            renderer.SharedMaterial = clip.material;
        }

        protected override void OnGraphStopped()
        {
            if (clip.autoRestore && render) render.SharedMaterial = oldMaterial;
        }
    }
}

/// <summary>Its clips change the materials of the whole model; not while it looks other than normal.</summary>
public sealed class RenderMaterialPlayableTrack : TimelineTrack
{
    public override Type OutputType => typeof(RenderMaterialController);
}

/// <summary>Another of the model's own looks for as long as the clip lasts.</summary>
public sealed class RenderMaterialSetMaterialAsset : TimelineClip
{
    public int materialIndex;

    protected override ClipBehaviour CreateBehaviour(Director director) => new RenderMaterialSetMaterialBehaviour(this);

    sealed class RenderMaterialSetMaterialBehaviour(RenderMaterialSetMaterialAsset clip) : ClipBehaviour
    {
        RenderMaterialController? m_controller;

        protected override void OnClipStarted() => m_controller = null;

        protected override void OnFrame(object? bound, PlayingClip playing)
        {
            // The model may come, or look normal again, only after the clip has begun.
            if (m_controller is not null || bound is not RenderMaterialController controller) return;
            m_controller = controller;
            controller.SetMaterialPlay(clip.materialIndex);
        }

        protected override void OnClipStopped() => m_controller?.RestoreMaterialPlay();
    }
}

/// <summary>Moves a value of the model's materials. The last one stays.</summary>
public sealed class RenderMaterialSetFloatValueAsset : TimelineClip
{
    public string valueName = "";
    public float startValue;
    public float endValue;

    protected override ClipBehaviour CreateBehaviour(Director director) => new RenderMaterialSetFloatValueBehaviour(this);

    sealed class RenderMaterialSetFloatValueBehaviour(RenderMaterialSetFloatValueAsset clip) : ClipBehaviour
    {
        protected override void OnFrame(object? bound, PlayingClip playing) =>
            (bound as RenderMaterialController)?.SetMaterialFloat(clip.valueName, float.Lerp(clip.startValue, clip.endValue, playing.Progress));
    }
}
