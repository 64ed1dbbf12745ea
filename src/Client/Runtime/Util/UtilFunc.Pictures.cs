using System.Numerics;

namespace Skarn.Client;

// Pictures of what the player sees.
public static partial class UtilFunc
{
    /// <summary>The window's pixels that a piece of UI covers before this camera.</summary>
    public static Area GetRectTranseformScreenRectangle(Camera cam, Rect rectTransform)
    {
        var area = rectTransform.area;
        Vector2 low = new(float.MaxValue), high = new(float.MinValue);
        foreach (var corner in (ReadOnlySpan<Vector2>)[new(area.X, area.Y), new(area.X, area.Top), new(area.Right, area.Y), new(area.Right, area.Top)])
        {
            var seen = cam.WorldToScreen(rectTransform.ToWorld(corner));
            (low, high) = (Vector2.Min(low, new(seen.X, seen.Y)), Vector2.Max(high, new(seen.X, seen.Y)));
        }
        return new(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }

    /// <summary>Hands over what is seen there when this frame is drawn; nothing where there is no window.</summary>
    public static void CaptureImage(Area rect, Action<Texture>? onFinished)
    {
        CoroutineHandler.StartStaticCoroutine(Capture());

        Steps Capture()
        {
            yield return Wait.EndOfFrame;
            if (Screen.Capture(rect) is { } picture) onFinished?.Invoke(picture);
        }
    }

    /// <summary>False, with the reason in the log, when the file cannot be written.</summary>
    public static bool SaveTextureToPngFile(Texture texture, string path)
    {
        try
        {
            File.WriteAllBytes(path, texture.ToPng());
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Logger.Exception(e);
            return false;
        }
    }

    /// <summary>Names the six sides of a hero, if there is a label for each, and draws the chart of them anew.</summary>
    public static void RefreshRolePropUI(RoleVisualConfig? role, Label?[] propNameText, Label?[] propValueText, RadarShape? radarShape)
    {
        ReadOnlySpan<string> names = ["live", "appearance", "range", "difficulty", "dexterous", "outburst"];
        if (role == null) return;
        for (var i = 0; propNameText.Length == names.Length && i < names.Length; i++) propNameText[i]?.text = TextManager.GetText(names[i]);
        radarShape?.UpdateVertices();
    }
}
