/*
 * Runs the states of one layer and lays their movement on the figure. Each frame the animator
 * calls Update, which counts time and follows at most one transition, then, if there is a figure,
 * Apply, which samples the clip and blends it with the pose last shown. Both work on _time and on
 * _shown and _former, which change places at each transition. Reset tells no behaviour; it makes
 * the next Update enter from the root again.
 */
namespace Skarn.Platform;

/// <summary>Where one animator stands in one layer of its controller.</summary>
sealed class AnimatorLayer(Animator animator, AnimatorState root, int index)
{
    AnimatorState? _state;
    AnimationClip? _clip;
    /// <summary>Rounds of the state's movement.</summary>
    float _time;
    float _blended, _blendTime;
    JointPose[] _shown = [], _former = [];

    public StateInfo State => new(_state?.Name ?? "", _time, index);
    public bool InTransition => _blended < _blendTime;

    public void Reset()
    {
        _state = null;
        _blendTime = 0;
    }

    public void Update(float seconds)
    {
        if (_state is null)
        {
            Enter(root);
            // What was said before the first look counts at once.
            if (FindWay() is { } first) Take(first, blendTime: 0);
            return;
        }
        _blended += seconds;
        var speed = _state.Speed is { } parameter ? animator.GetFloat(parameter) : 1;
        // Half a second of a clip 2 seconds long adds 0.25 at speed 1. Without a clip the count is
        // in seconds, and an unknown speed parameter reads as 0, which stops it.
        _time += seconds * speed / (_clip?.Length ?? 1);
        if (FindWay() is { } way) Take(way, way.Time);
        else Tell(_state, static (behaviour, layer) => behaviour.OnStateFrame(layer.Animator, layer.State));
    }

    Animator Animator => animator;

    /// <summary>Ways out of the layer as a whole come first, those of the state itself last.</summary>
    AnimatorTransition? FindWay() => _state is null ? null : FindWay(_state);

    AnimatorTransition? FindWay(AnimatorState state)
    {
        // A null from the machine, even for a way already followed, ends only the machine's own
        // list; the inner state's ways are still tried.
        if (state.Machine is not null && FindWay(state.Machine) is { } way) return way;
        foreach (var transition in state.Transitions)
        {
            if (transition.Target is null || _time < transition.After || !animator.Holds(transition.When)) continue;
            // It has been followed already, and still comes before the rest. Only a trigger lets a state begin again.
            return _state!.IsInside(transition.Target) && !animator.HasTrigger(transition.When) ? null : transition;
        }
        return null;
    }

    void Take(AnimatorTransition transition, float blendTime)
    {
        // Used up before behaviours are told, so a trigger that one of them sets again is kept for
        // a later transition.
        animator.UseTriggers(transition.When);
        (_shown, _former) = (_former, _shown);
        (_blended, _blendTime) = (0, blendTime);

        var former = _state!;
        Tell(former, static (behaviour, layer) => behaviour.OnStateLeft(layer.Animator, layer.State));
        var target = transition.Target!;
        // Left from the inside out, up to the first machine that also holds the target. From x in
        // B in A to y in C in A, B is left, C entered, and A hears nothing.
        for (var machine = former.Machine; machine is not null && target.Machine?.IsInside(machine) != true; machine = machine.Machine)
            Tell(machine, static (behaviour, layer) => behaviour.OnMachineLeft(layer.Animator));
        EnterMachines(target.Machine, former);
        Enter(target);
    }

    void EnterMachines(AnimatorState? machine, AnimatorState former)
    {
        if (machine is null || former.IsInside(machine)) return;
        EnterMachines(machine.Machine, former);
        Tell(machine, static (behaviour, layer) => behaviour.OnMachineEntered(layer.Animator));
    }

    void Enter(AnimatorState state)
    {
        while (state.IsMachine)
        {
            Tell(state, static (behaviour, layer) => behaviour.OnMachineEntered(layer.Animator));
            // The first start that holds and leads to a direct child wins, else the first child.
            // Here After is not asked, and triggers stay set.
            state = state.Starts.Find(start => start.Target?.Machine == state && animator.Holds(start.When))?.Target ?? state.Inner[0];
        }
        _state = state;
        _time = 0;
        FindClip();
        Tell(state, static (behaviour, layer) => behaviour.OnStateEntered(layer.Animator, layer.State));
    }

    /// <summary>Again when the model has changed.</summary>
    public void FindClip() => _clip = _state is null ? null : animator.FindClip(_state.Clip);

    void Tell(AnimatorState state, Action<StateBehaviour, AnimatorLayer> call)
    {
        foreach (var place in state.Behaviours)
            GameLoop.Guard((behaviour: animator.Behaviours[place], layer: this, call), static told => told.call(told.behaviour, told.layer));
    }

    /// <summary>Lays this layer's movement over the pose of those below.</summary>
    public void Apply(Figure figure, ReadOnlySpan<bool> kept)
    {
        // Poses of another joint count cannot be blended from, so a running blend ends here.
        if (_shown.Length != figure.Count) (_shown, _former, _blendTime) = (new JointPose[figure.Count], new JointPose[figure.Count], 0);
        var own = figure.Sample(_clip, _time);
        // The test also keeps a blend time of 0 from being a divisor. After 0.05 of 0.2 seconds
        // the share is 0.25.
        var share = InTransition ? _blended / _blendTime : 1;
        for (var i = 0; i < own.Length; i++)
        {
            var below = figure.Pose[i];
            // Unnamed joints are stored as such, so a later blend starts them from the pose then
            // below, not from an old one.
            below.Named = false;
            var pose = own[i].Named ? own[i] : below;
            if (share < 1) pose = JointPose.Lerp(_former[i].Named ? _former[i] : below, pose, share);
            _shown[i] = pose;
            // Kept joints are still stored in _shown, so this layer's own blend goes on unseen.
            if (index == 0 || !kept[i]) figure.Pose[i] = pose;
        }
    }
}
