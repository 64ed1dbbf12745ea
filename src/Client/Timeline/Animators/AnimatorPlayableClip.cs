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

    /// <summary>Acts in the first frame of the clip: before, nobody knows the animator.</summary>
    abstract class FirstFrameBehaviour : ClipBehaviour
    {
        bool firstFrame = true;

        protected sealed override void OnClipStarted() => firstFrame = true;

        protected sealed override void OnFrame(object? bound, PlayingClip clip)
        {
            if (firstFrame && bound is Animator animator) Act(animator);
            firstFrame = false;
        }

        protected abstract void Act(Animator animator);
    }

    sealed class Setter<T>(AnimatorPlayableClip clip, T value, T resetValue, Func<Animator, string, T> get, Action<Animator, string, T> set) : FirstFrameBehaviour
        where T : IEquatable<T>
    {
        T resetValue = resetValue;
        Animator? anim;

        protected override void Act(Animator animator)
        {
            anim = animator;
            if (clip is { resetOnOver: true, useResetValue: false }) resetValue = get(anim, clip.valueName);
            set(anim, clip.valueName, value);
        }

        protected override void OnGraphStopped()
        {
            // What somebody else has set meanwhile stays.
            if (anim && clip.resetOnOver && get(anim!, clip.valueName).Equals(value)) set(anim!, clip.valueName, resetValue);
        }
    }

    sealed class Trigger(string name) : FirstFrameBehaviour
    {
        protected override void Act(Animator animator)
        {
            if (animator.Node.ActiveInTree) animator.SetTrigger(name);
        }
    }
}
