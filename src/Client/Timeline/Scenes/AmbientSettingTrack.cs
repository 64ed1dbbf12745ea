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
            if (first != null) Light(SceneView.Current, first, second!, weight);
        }

        /// <summary>In the way of the second: only its kind of light is changed.</summary>
        static void Light(SceneView view, AmbientSettingAsset first, AmbientSettingAsset second, float weight)
        {
            switch (second.ambientMode)
            {
                case AmbientSettingAsset.AmbientMode.Skybox:
                    view.Skybox = second.skybox;
                    var light = float.Lerp(first.ambientIntensity, second.ambientIntensity, weight);
                    (view.Ambient, view.AmbientLayers) = (new(light, light, light), null);
                    break;
                case AmbientSettingAsset.AmbientMode.Trilight:
                    view.Ambient = Color.Lerp(first.ambientEquatorColor, second.ambientEquatorColor, weight);
                    view.AmbientLayers = (Color.Lerp(first.ambientSkyColor, second.ambientSkyColor, weight), Color.Lerp(first.ambientGroundColor, second.ambientGroundColor, weight));
                    break;
                case AmbientSettingAsset.AmbientMode.Flat:
                    (view.Ambient, view.AmbientLayers) = (Color.Lerp(first.ambientLight, second.ambientLight, weight), null);
                    break;
            }
        }
    }
}

public sealed class AmbientSettingAsset : TimelineClip
{
    public enum AmbientMode { Skybox = 0, Trilight = 1, Flat = 3, Custom = 4 }

    public AmbientMode ambientMode;

    // With a sky box.
    public Material? skybox;
    public float ambientIntensity = 1;

    // From above, from the side and from below.
    public Color ambientSkyColor = Color.White, ambientEquatorColor = Color.White, ambientGroundColor = Color.White;

    // From all sides alike.
    public Color ambientLight = Color.White;

    public override bool Blends => true;
}
