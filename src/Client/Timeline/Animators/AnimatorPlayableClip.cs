namespace Skarn.Client;

/// <summary>Sets a parameter of the animator when it begins. When the whole timeline ends, it sets the parameter back.</summary>
public sealed class AnimatorPlayableClip : TimelineClip
{
    public enum AnimatorOp { SetFloat, SetInt, SetTrigger, SetBool }

    public AnimatorOp opType;
    public bool resetOnOver = true;

    /// <summary>Back to the reset value; else to what it was before.</summary>
    public bool useResetValue = true;
    public float floatValue, floatResetValue;
    public int intValue, intResetValue;
    public bool boolValue, boolResetValue;

    /// <summary>The parameter.</summary>
    public string valueName = "";

    protected override ClipBehaviour CreateBehaviour(Director director) => opType switch
    {
        AnimatorOp.SetFloat => new Setter<float>(this, floatValue, floatResetValue, static (animator, name) => animator.GetFloat(name), static (animator, name, value) => animator.SetFloat(name, value)),
        AnimatorOp.SetInt => new Setter<int>(this, intValue, intResetValue, static (animator, name) => animator.GetInt(name), static (animator, name, value) => animator.SetInt(name, value)),
        AnimatorOp.SetBool => new Setter<bool>(this, boolValue, boolResetValue, static (animator, name) => animator.GetBool(name), static (animator, name, value) => animator.SetBool(name, value)),
        _ => new Trigger(valueName),
    };

    sealed class Setter<T>(AnimatorPlayableClip clip, T value, T resetValue, Func<Animator, string, T> get, Action<Animator, string, T> set) : FirstFrameBehaviour
        where T : IEquatable<T>
    {
        T resetValue = resetValue;
        Animator? anim;

        protected override void OnFirstFrame(object? bound, PlayingClip playing)
        {
            if (bound is not Animator animator) return;
            // Only in the first round: in the next one the animator has the clip's own value.
            if (anim is null && clip is { resetOnOver: true, useResetValue: false }) resetValue = get(animator, clip.valueName);
            anim = animator;
            set(anim, clip.valueName, value);
        }

        protected override void OnGraphStopped()
        {
            // What somebody else has set meanwhile stays.
            if (anim && clip.resetOnOver && get(anim, clip.valueName).Equals(value)) set(anim, clip.valueName, resetValue);
        }
    }

    sealed class Trigger(string name) : FirstFrameBehaviour
    {
        protected override void OnFirstFrame(object? bound, PlayingClip playing)
        {
            if (bound is Animator { Node.ActiveInTree: true } animator) animator.SetTrigger(name);
        }
    }
}
