using System.Numerics;

namespace Skarn.Client;

/// <summary>Knows by the tags of their nodes what shines at its edges. Only the best devices show it.</summary>
public static class OutlineSystem
{
    static readonly Dictionary<string, HashSet<OutlineComponent>> outlinesDict = [];

    static OutlineSystem() => Application.Ended += outlinesDict.Clear;

    public static bool supports => LODManager.systemLod == LODType.High;

    // Soft edges need no fine picture.
    public static int TempWidth => Screen.Width / 2;
    public static int TempHeight => Screen.Height / 2;

    public static bool CheckEnable(GameSetting.GameQuality quality) => quality == GameSetting.GameQuality.Good;

    public static void Add(OutlineComponent outline)
    {
        if (!supports || outline.Node.Tag == "") return;
        if (!outlinesDict.TryGetValue(outline.Node.Tag, out var outlines)) outlinesDict[outline.Node.Tag] = outlines = [];
        outlines.Add(outline);
    }

    public static void Remove(OutlineComponent outline) => GetOutlines(outline.Node.Tag)?.Remove(outline);

    public static HashSet<OutlineComponent>? GetOutlines(string tag) => outlinesDict.GetValueOrDefault(tag);

    /// <summary>Fills the list with what of a tag can be seen now.</summary>
    public static int GetRenderers(string tag, List<Renderer> renderers, Func<Vector3, bool> test)
    {
        renderers.Clear();
        foreach (var outline in GetOutlines(tag) ?? [])
        {
            if (!outline.Running || !outline.visible) continue;
            foreach (var render in outline.renders)
                if (render is { Running: true, Seen: true } && test(render.Node.Position) && !renderers.Contains(render)) renderers.Add(render);
        }
        return renderers.Count;
    }
}
