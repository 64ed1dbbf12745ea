using System.Numerics;

namespace Skarn.Client;

/// <summary>Changes the daylight of the scene. Two clips that overlap fade into one another; after the last one its light stays.</summary>
public sealed class AmbientSettingTrack : TimelineTrack
{
    protected override TrackMixer CreateMixer(Director director) => new AmbientSettingMixerBehaviour();

    sealed class AmbientSettingMixerBehaviour : TrackMixer
    {
        protected override void OnFrame(object? bound, ReadOnlySpan<PlayingClip> clips)
        {
            AmbientSettingAsset? first = null, second = null;
            var weight = 0f;
            foreach (var playing in clips)
            {
                if (playing.Weight <= 0 || playing.Clip is not AmbientSettingAsset clip) continue;
                (second, weight) = (clip, playing.Weight);
                if (first != null) break;
                first = clip;
            }
            if (first == null || second!.GetLight(second.ambientMode) is not { } to) return;
            SceneView.Current.Ambient = Mix(first.GetLight(second.ambientMode)!.Value, to, weight);
        }

        static Color Mix(Color from, Color to, float weight)
        {
            var mixed = Vector4.Lerp(from.Vector, to.Vector, weight);
            return new(mixed.X, mixed.Y, mixed.Z, mixed.W);
        }
    }
}

public sealed class AmbientSettingAsset : TimelineClip
{
    public enum AmbientMode { Skybox = 0, Trilight = 1, Flat = 3, Custom = 4 }

    public AmbientMode ambientMode;
    public float ambientIntensity = 1;
    public Color ambientSkyColor = Color.White, ambientEquatorColor = Color.White, ambientGroundColor = Color.White;
    public Color ambientLight = Color.White;

    public override bool Blends => true;

    /// <summary>By the settings of a mode; none when that leaves the light alone. Light comes from all sides alike, so there is one colour for each.</summary>
    internal Color? GetLight(AmbientMode mode)
    {
        switch (mode)
        {
            case AmbientMode.Skybox:
                return new(ambientIntensity, ambientIntensity, ambientIntensity, 1);
            case AmbientMode.Trilight:
                var mean = (ambientSkyColor.Vector + ambientEquatorColor.Vector + ambientGroundColor.Vector) / 3;
                return new(mean.X, mean.Y, mean.Z, mean.W);
            case AmbientMode.Flat:
                return ambientLight;
            default:
                return null;
        }
    }
}
