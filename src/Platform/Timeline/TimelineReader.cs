/*
 * Builds a timeline asset from parsed XML, keeping tracks and clips in document order; an element
 * that yields no track is skipped with everything in it, one that yields no clip is left out
 * alone.
 */
using System.Xml.Linq;

namespace Skarn.Platform;

/// <summary>Reads a timeline: an element for each track, in it one for each clip, both named by their classes.</summary>
static class TimelineReader
{
    public static TimelineAsset? Read(AssetReader asset)
    {
        var content = new XmlContent(asset);
        if (content.Parse() is not { } source) return null;
        var timeline = new TimelineAsset();
        foreach (var element in source.Elements())
        {
            if (content.Create<TimelineTrack>(element) is not { } track) continue;
            // Only attributes are filled in here, because the children of a track are its clips.
            content.FillAttributes(track, element);
            foreach (var child in element.Elements())
                if (ReadClip(content, child) is { } clip) track.Clips.Add(clip);
            timeline.Tracks.Add(track);
        }
        return timeline;
    }

    static TimelineClip? ReadClip(XmlContent content, XElement element)
    {
        if (content.Create<TimelineClip>(element) is not { } clip) return null;
        content.Fill(clip, element);
        // This only reports: the clip is still returned and joins its track.
        if (clip.Duration <= 0) content.Report(element, "a clip needs a duration");
        return clip;
    }
}
