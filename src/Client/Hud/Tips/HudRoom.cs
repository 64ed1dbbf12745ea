namespace Skarn.Client;

/// <summary>Where signs on a canvas below the windows can be read: wholly in the picture, beside all that the windows show, and beside each other.</summary>
public sealed class HudRoom(Canvas canvas)
{
    /// <summary>Seconds from one look at the windows to the next: they seldom change.</summary>
    const float LookInterval = 0.25f;

    readonly List<Area> m_windows = [], m_signs = [];
    double m_nextLook;

    /// <summary>Forgets the signs. In each frame, before the first of them.</summary>
    public void Begin()
    {
        m_signs.Clear();
        if (Time.Now < m_nextLook) return;
        m_nextLook = Time.Now + LookInterval;
        m_windows.Clear();
        foreach (var window in WindowDatabase.GetWindowList())
        {
            if (!window || !window.IsShow) continue;
            foreach (var graphic in window.Node.GetAllBelow<Graphic>()) m_windows.Add(graphic.rect.BoundsIn(canvas.rect));
        }
    }

    /// <summary>Takes the place, unless something else is there.</summary>
    public bool Take(Area place)
    {
        var picture = canvas.rect.area;
        if (!picture.Contains(new(place.X, place.Y)) || !picture.Contains(new(place.Right, place.Top))) return false;
        if (IsTaken(m_windows, place) || IsTaken(m_signs, place)) return false;
        m_signs.Add(place);
        return true;
    }

    static bool IsTaken(List<Area> areas, Area place)
    {
        foreach (var area in areas)
            if (area.Intersect(place) is { Width: > 0, Height: > 0 }) return true;
        return false;
    }
}
