/*
 * Turns animation clips into joint poses and writes a finished pose to the nodes of one renderer.
 * Sample fills a scratch array from a clip and leaves Pose alone; Pose is what callers fill, and
 * nodes move only when Apply reads it. All arrays run parallel to the model's joints.
 */
using System.Numerics;

namespace Skarn.Platform;

/// <summary>The joints of one model while an animator moves them.</summary>
sealed class Figure
{
    readonly ModelRenderer _renderer;
    readonly ModelAsset _model;
    readonly Quaternion[] _rest;
    readonly JointPose[] _clipPose;
    readonly Dictionary<AnimationClip, int[]> _jointsOfClips = [];

    public Figure(ModelRenderer renderer, ModelAsset model)
    {
        (_renderer, _model) = (renderer, model);
        // Rest turns do not change, so they are converted once here and reused by every Apply.
        _rest = Array.ConvertAll(model.Joints, static joint => Angles.ToRotation(joint.Turn));
        _clipPose = new JointPose[model.Joints.Length];
        Pose = new JointPose[model.Joints.Length];
    }

    public JointPose[] Pose { get; }
    public int Count => Pose.Length;

    /// <summary>
    /// False too once the renderer shows another model, as the arrays and joint indexes here fit
    /// only this one.
    /// </summary>
    public bool IsOf(ModelRenderer? renderer) => renderer == _renderer && renderer.Model == _model;
    public AnimationClip? Clip(string name) => _model.Clip(name);
    public bool IsNamed(int joint, string[] beginnings) => Array.Exists(beginnings, beginning => _model.Joints[joint].Name.StartsWith(beginning, StringComparison.Ordinal));

    public void Reset() => Pose.AsSpan().Fill(JointPose.Rest);

    /// <summary>The pose of a movement alone; valid until the next call.</summary>
    public ReadOnlySpan<JointPose> Sample(AnimationClip? clip, float rounds)
    {
        // Clears what the last clip left, so joints without a track stay at rest and not Named.
        _clipPose.AsSpan().Fill(JointPose.Rest);
        if (clip is null) return _clipPose;
        // At 2.5 rounds a looping clip is read at 0.5, any other at its end, 1.
        var time = clip.Loop ? rounds - MathF.Floor(rounds) : Math.Clamp(rounds, 0, 1);
        var joints = JointsOf(clip);
        for (var i = 0; i < joints.Length; i++)
        {
            if (joints[i] >= 0) _clipPose[joints[i]].Set(clip.Tracks[i].Channel, AnimationClip.Sample(clip.Tracks[i].Keys, time));
        }
        return _clipPose;
    }

    /// <summary>For each track the joint that it moves; -1 for one that this model does not have.</summary>
    int[] JointsOf(AnimationClip clip)
    {
        // Joints are searched by name only on a clip's first use; the result has the order of its
        // tracks.
        if (!_jointsOfClips.TryGetValue(clip, out var joints))
            _jointsOfClips.Add(clip, joints = Array.ConvertAll(clip.Tracks, track => _model.JointIndex(track.Joint)));
        return joints;
    }

    /// <summary>Moves the joints' nodes.</summary>
    public void Apply()
    {
        var nodes = _renderer.Joints;
        for (var i = 0; i < Pose.Length; i++)
        {
            ref var pose = ref Pose[i];
            var node = nodes[i];
            node.LocalPosition = _model.Joints[i].Position + pose.Shift;
            // The rest turn stands on the left, so the pose turns the joint about its own rested
            // axes.
            node.LocalRotation = pose.Turn == Vector3.Zero ? _rest[i] : _rest[i] * Angles.ToRotation(pose.Turn);
            node.LocalScale = pose.Size;
        }
    }
}
