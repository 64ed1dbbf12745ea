/*
 * The mixer blends the clips under the current time into one colour and one sprite and writes both
 * to the bound image. When it first meets an image it stores that image's own look, which then
 * fills whatever share the clips' weights leave over. The stored look goes back when the graph
 * stops or another image is bound.
 */
using System.Numerics;

namespace Skarn.Client;

/// <summary>Fades an image from one clip's sprite and colour to the next one's, and to its own where no clip is.</summary>
public sealed class ImageSwitcherTrack : TimelineTrack
{
    public override Type OutputType => typeof(Image);

    protected override TrackMixer CreateMixer(Director director) => new ImageSwitcherMixerBehaviour();

    sealed class ImageSwitcherMixerBehaviour : TrackMixer
    {
        Color m_DefaultColor;
        Sprite? m_DefaultSprite;
        Image? m_TrackBinding;

        protected override void OnFrame(object? bound, ReadOnlySpan<PlayingClip> clips)
        {
            if (bound is not Image image) return;
            if (image != m_TrackBinding)
            {
                // Must come before the next line, which overwrites the look that belongs to the
                // former image.
                Restore();
                (m_TrackBinding, m_DefaultColor, m_DefaultSprite) = (image, image.color, image.sprite);
            }

            var color = Vector4.Zero;
            float total = 0, greatest = 0;
            var active = 0;
            var sprite = m_DefaultSprite;
            foreach (var clip in clips)
            {
                if (clip.Weight <= 0 || clip.Clip is not ImageSwitcherClip shown) continue;
                color += shown.color.Vector * clip.Weight;
                total += clip.Weight;
                active++;
                // Of equal weights the earlier clip wins, since only a greater one replaces it.
                if (clip.Weight > greatest) (greatest, sprite) = (clip.Weight, shown.sprite);
            }
            // A clip that fades alone keeps its sprite.
            if (active > 1 && 1 - total > greatest) sprite = m_DefaultSprite;
            // A single clip at weight 0.25 leaves 0.75 of the own colour; weights that sum to 1
            // leave none.
            color += m_DefaultColor.Vector * (1 - total);
            image.color = new(color.X, color.Y, color.Z, color.W);
            image.sprite = sprite;
        }

        protected override void OnGraphStopped() => Restore();

        void Restore()
        {
            if (m_TrackBinding) (m_TrackBinding.color, m_TrackBinding.sprite) = (m_DefaultColor, m_DefaultSprite);
        }
    }
}

public sealed class ImageSwitcherClip : TimelineClip
{
    public Color color = Color.White;
    public Sprite? sprite;

    public override bool Blends => true;
}
