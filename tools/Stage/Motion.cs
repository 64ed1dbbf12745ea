using System.Numerics;

namespace Skarn.Stage;

/// <summary>Moves a model's joints: a base clip that loops and one over it that plays once.</summary>
sealed class Motion : Component
{
    ModelRenderer _model = null!;
    string _base = "idle", _once = "";
    float _baseTime, _onceTime;

    protected override void OnCreated()
    {
        _model = Node.GetBelow<ModelRenderer>()!;
        GameLoop.Current.Animating += Animate;
    }

    protected override void OnDestroyed() => GameLoop.Current.Animating -= Animate;

    public void Loop(string clip)
    {
        if (clip == _base) return;
        (_base, _baseTime) = (clip, 0);
    }

    public void Play(string clip) => (_once, _onceTime) = (clip, 0);

    public bool IsPlaying => _once != "";

    void Animate(float delta)
    {
        var model = _model.Model!;
        var loop = model.Clip(_base);
        var once = model.Clip(_once);
        _baseTime += delta;
        _onceTime += delta;
        if (once is null || _onceTime > once.Length) (_once, once) = ("", null);
        for (var i = 0; i < model.Joints.Length; i++)
        {
            // A running hero's legs go on while the arms strike.
            var leg = model.Joints[i].Name.StartsWith("leg", StringComparison.Ordinal) && _base != "idle";
            if (leg || !Pose(i, once, _onceTime)) Pose(i, loop, _baseTime);
        }
    }

    bool Pose(int index, AnimationClip? clip, float time)
    {
        if (clip is null) return false;
        var joint = _model.Model!.Joints[index];
        Vector3 turn = default, shift = default, size = Vector3.One;
        var found = false;
        foreach (var track in clip.Tracks)
        {
            if (track.Joint != joint.Name) continue;
            found = true;
            var value = AnimationClip.Sample(track.Keys, time / clip.Length % 1);
            var axis = (int)track.Channel % 3;
            if (track.Channel < AnimationClip.Channel.ShiftX) turn[axis] = value;
            else if (track.Channel < AnimationClip.Channel.SizeX) shift[axis] = value;
            else size[axis] = value;
        }
        var node = _model.Joints[index];
        node.LocalPosition = joint.Position + shift;
        node.LocalRotation = Angles.ToRotation(joint.Turn) * Angles.ToRotation(turn);
        node.LocalScale = size;
        return found;
    }
}
