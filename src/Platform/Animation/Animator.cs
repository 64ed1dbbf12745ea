namespace Skarn.Platform;

/// <summary>
/// Moves the joints of the model on its node or below, as its controller's states say. It runs after the timelines, whose
/// <see cref="PoseClip"/>s go over the states. Switched off, it forgets where it was.
/// </summary>
public sealed class Animator : Component
{
    AnimatorController? _controller;
    AnimatorLayer[] _layers = [];
    StateBehaviour[] _behaviours = [];
    double[] _values = [];
    ModelRenderer? _renderer;
    Figure? _figure;
    bool[] _kept = [], _free = [];
    readonly List<(AnimationClip Clip, float Time, float Weight)> _shown = [];

    public AnimatorController? Controller
    {
        get => _controller;
        set
        {
            if (_controller == value) return;
            _controller = value;
            _behaviours = value is null ? [] : [.. value.Behaviours.Select(static behaviour => behaviour.Copy())];
            _layers = value is null ? [] : [.. value.Layers.Select((layer, index) => new AnimatorLayer(this, layer, index))];
            _figure = null;
            Reset();
        }
    }

    /// <summary>In the order of the controller.</summary>
    public IReadOnlyList<AnimatorParameter> Parameters => _controller?.Parameters ?? [];
    /// <summary>Those of all layers and states; they are this animator's own.</summary>
    public IReadOnlyList<StateBehaviour> Behaviours => _behaviours;

    public StateInfo StateOf(int layer) => _layers[layer].State;
    public bool InTransition(int layer) => _layers[layer].InTransition;

    // ---- parameters; unknown names are ignored, for not every figure can do everything

    public float GetFloat(string name) => (float)Get(name);
    public void SetFloat(string name, float value) => Set(name, value);
    public int GetInt(string name) => (int)Get(name);
    public void SetInt(string name, int value) => Set(name, value);
    public bool GetBool(string name) => Get(name) != 0;
    public void SetBool(string name, bool value) => Set(name, value ? 1 : 0);
    /// <summary>Stays set until a transition follows it.</summary>
    public void SetTrigger(string name) => Set(name, 1);

    double Get(string name) => _controller?.IndexOf(name) is >= 0 and var index ? _values[index] : 0;

    void Set(string name, double value)
    {
        if (_controller?.IndexOf(name) is >= 0 and var index) _values[index] = value;
    }

    internal bool Holds(AnimatorCondition[] conditions)
    {
        foreach (var condition in conditions)
            if (!condition.Holds(Get(condition.Parameter))) return false;
        return true;
    }

    internal bool HasTrigger(AnimatorCondition[] conditions)
    {
        foreach (var condition in conditions)
            if (IsTrigger(condition)) return true;
        return false;
    }

    internal void UseTriggers(AnimatorCondition[] conditions)
    {
        foreach (var condition in conditions)
            if (IsTrigger(condition)) Set(condition.Parameter, 0);
    }

    bool IsTrigger(AnimatorCondition condition) =>
        _controller!.IndexOf(condition.Parameter) is >= 0 and var index && _controller.Parameters[index].Type == AnimatorParameter.Kind.Trigger;

    // ---- the frame

    protected internal override void OnEnabled()
    {
        // A behaviour may have switched it off in the middle of a change of states.
        foreach (var layer in _layers) layer.Reset();
        AnimationLoop.Current.Add(this);
    }

    protected internal override void OnDisabled()
    {
        AnimationLoop.Current.Remove(this);
        Reset();
    }

    void Reset()
    {
        _values = [.. Parameters.Select(static parameter => parameter.Value)];
        foreach (var layer in _layers) layer.Reset();
        _shown.Clear();
    }

    /// <summary>Goes on by some seconds. With none, what parameters say is in force at once.</summary>
    public void Update(float seconds)
    {
        FindFigure();
        foreach (var layer in _layers) layer.Update(seconds);
        if (_figure is null) return;

        _figure.Reset();
        var kept = _controller is not null && Holds(_controller.Kept.When) ? _kept : _free;
        foreach (var layer in _layers) layer.Apply(_figure, kept);
        foreach (var (clip, time, weight) in _shown)
        {
            var pose = _figure.Sample(clip, time / clip.Length);
            for (var i = 0; i < pose.Length; i++)
                if (pose[i].Named && !kept[i]) _figure.Pose[i] = JointPose.Lerp(_figure.Pose[i], pose[i], weight);
        }
        _shown.Clear();
        _figure.Apply();
    }

    void FindFigure()
    {
        if (!_renderer) _renderer = Node.GetBelow<ModelRenderer>();
        if (_figure?.IsOf(_renderer) ?? _renderer?.Model is null) return;
        _figure = _renderer?.Model is { } model ? new(_renderer, model) : null;
        _free = new bool[_figure?.Count ?? 0];
        _kept = [.. _free.Select((_, joint) => _controller is not null && _figure!.IsNamed(joint, _controller.Kept.Joints))];
        foreach (var layer in _layers) layer.FindClip();
    }

    /// <summary>The model's movement of that name.</summary>
    public AnimationClip? FindClip(string name)
    {
        FindFigure();
        return _figure?.Clip(name);
    }

    /// <summary>Lays a movement over the states in this frame.</summary>
    internal void Show(AnimationClip clip, float time, float weight)
    {
        if (Running) _shown.Add((clip, time, weight));
    }
}
