namespace Skarn.Client;

/// <summary>Its clips fire bullets; played on a model, that one is tied by <see cref="LinkBulletClip"/>s.</summary>
public sealed class BulletTrack : TimelineTrack
{
    /// <summary>Says whom the director ties.</summary>
    public void ReferTo(Director director, Node model)
    {
        foreach (var clip in Clips.OfType<LinkBulletClip>())
        {
            director.Refer(clip.sourceRef, model);
            director.Refer(clip.firePointRef, model);
        }
    }
}
