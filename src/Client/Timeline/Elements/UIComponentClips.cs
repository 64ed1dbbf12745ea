/*
 * Each clip changes a piece of UI in OnStart and returns the action that undoes it. The base class
 * finds the piece when the clip begins, keeps that action and runs it at the clip's end if the
 * piece is still there. What the undo needs is captured by the lambda, so the clips themselves
 * hold no state of a play.
 */
using System.Numerics;

namespace Skarn.Client;

/// <summary>Plays a timeline on the piece.</summary>
public sealed class UIComponentPlayablePlayClip : UIComponentBaseAsset
{
    public string playableName = "";

    protected override ClipBehaviour? CreateBehaviour(Director director) => playableName == "" ? null : base.CreateBehaviour(director);

    protected override Action OnStart(UIComponent component)
    {
        component.Play(playableName);
        return () => component.Stop(playableName);
    }
}

/// <summary>Shows an effect on the piece.</summary>
public sealed class UIComponentCreateEffectClip : UIComponentBaseAsset
{
    /// <summary>The key of the effect's template.</summary>
    public string prefab = "";
    public Vector3 offset;

    protected override ClipBehaviour? CreateBehaviour(Director director) => prefab == "" ? null : base.CreateBehaviour(director);

    protected override Action OnStart(UIComponent component)
    {
        var effectList = component.effectList;
        // Without a manager the id is NoEffect. The undo looks the manager up again, as it may
        // have gone or changed meanwhile.
        var effectId = EffectManager.current?.CreateObjectEffect(effectList, prefab, 0, effectList.Node, offset, linkAsChild: true, PointType.None, canCull: false, null) ?? EffectManager.NoEffect;
        return () => EffectManager.current?.DeleteObjectEffect(effectList, effectId);
    }
}

public sealed class UIComponentVisibleClip : UIComponentBaseAsset
{
    public bool visible;

    protected override Action OnStart(UIComponent component)
    {
        // Read before the write, so a piece that was already visible stays so after a clip that
        // shows it.
        var oldVisible = component.visible;
        component.visible = visible;
        return () => component.visible = oldVisible;
    }
}

public sealed class UIComponentEnableClip : UIComponentBaseAsset
{
    public bool enable;

    protected override Action OnStart(UIComponent component)
    {
        var oldEnable = component.enable;
        component.enable = enable;
        return () => component.enable = oldEnable;
    }
}
