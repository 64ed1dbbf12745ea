using System.Numerics;

namespace Skarn.Client;

/// <summary>
/// Keeps what floats over players apart where they crowd. Whoever is nearest stays in place and in front; the others move up or down
/// a little, and where that is not enough they show their health without their name.
/// </summary>
public sealed class PlayerHudCrowd
{
    /// <summary>How much room a HUD takes, in the canvas' units from its lower edge.</summary>
    const float Width = 100, Height = 44, NamelessHeight = 25;
    const float Gap = 1;

    /// <summary>Further away nobody knew whose it is.</summary>
    const float MaxShift = 52;

    /// <summary>Names that would have to move further are left out.</summary>
    const float MaxNamedShift = 18;

    // What has just changed must not change back for a trifle.
    const float NearerMargin = 60, WidthMargin = 6, SideMargin = 16, NameMargin = 8;

    /// <summary>How fast HUDs go to a new place and names come and go: the nearer, the slower, and never so fast that it catches the eye.</summary>
    const float MoveRate = 12, MaxSpeed = 240;

    /// <summary>The nearest first.</summary>
    readonly List<Item> m_items = [];

    sealed class Item(PlayerHud hud)
    {
        public readonly PlayerHud hud = hud;
        public Vector2 place;
        public float distance;

        /// <summary>Since the last <see cref="Arrange"/>.</summary>
        public bool isPlaced;
        public bool isNew = true, isNameless;

        /// <summary>Up from its place: where it belongs, and how far it has come.</summary>
        public float shift, shownShift;

        public float bottom => place.Y + shift;
        public float top => bottom + (isNameless ? NamelessHeight : Height);
    }

    /// <summary>In each frame for each HUD that is to be seen, before <see cref="Arrange"/>. The place is that of its lower edge.</summary>
    public void Place(PlayerHud hud, Vector2 place, float distance)
    {
        var item = Find(hud);
        if (item == null) m_items.Add(item = new(hud));
        (item.place, item.distance, item.isPlaced) = (place, distance, true);
    }

    Item? Find(PlayerHud hud)
    {
        foreach (var item in m_items)
            if (item.hud == hud) return item;
        return null;
    }

    /// <summary>Whether something of this size would cross a name.</summary>
    public bool HasName(Vector2 center, Vector2 size)
    {
        foreach (var item in m_items)
        {
            var name = item.place.Y + item.shownShift + (NamelessHeight + Height) / 2;
            if (!item.isNameless && MathF.Abs(center.X - item.place.X) < (Width + size.X) / 2 && MathF.Abs(center.Y - name) < (Height - NamelessHeight + size.Y) / 2) return true;
        }
        return false;
    }

    public void Arrange(float seconds)
    {
        m_items.RemoveAll(static item => !item.isPlaced);
        Sort();
        var step = 1 - MathF.Exp(-seconds * MoveRate);
        for (var i = 0; i < m_items.Count; i++)
        {
            var item = m_items[i];
            MakeRoom(i);
            item.shownShift = item.isNew ? item.shift : item.shownShift + Math.Clamp((item.shift - item.shownShift) * step, -MaxSpeed * seconds, MaxSpeed * seconds);
            item.hud.Node.LocalPosition = new(item.place.X, item.place.Y + item.shownShift, 0);
            if (item.hud.nameFade is { } name) name.alpha = float.Lerp(name.alpha, item.isNameless ? 0 : 1, item.isNew ? 1 : step);
            item.isNew = item.isPlaced = false;
        }
    }

    void Sort()
    {
        var hasChanged = false;
        for (var i = 1; i < m_items.Count; i++)
        {
            for (var j = i; j > 0 && m_items[j].distance + NearerMargin < m_items[j - 1].distance; j--)
            {
                (m_items[j], m_items[j - 1]) = (m_items[j - 1], m_items[j]);
                hasChanged = true;
            }
            hasChanged |= m_items[i].isNew;
        }
        if (!hasChanged) return;
        // What is first is drawn behind all others.
        foreach (var item in m_items) item.hud.Node.MoveToFirst();
    }

    void MakeRoom(int index)
    {
        var item = m_items[index];
        if (FindRoom(index, Height, MaxNamedShift - (item.isNameless ? NameMargin : 0)) is { } named) (item.shift, item.isNameless) = (named, false);
        else (item.shift, item.isNameless) = (FindRoom(index, NamelessHeight, MaxShift) ?? 0, true);
    }

    /// <summary>The smallest shift that keeps it clear of those before it.</summary>
    float? FindRoom(int index, float height, float maxShift)
    {
        var item = m_items[index];
        if (IsFree(index, 0, height)) return 0;
        var (best, bestCost) = ((float?)null, float.MaxValue);
        for (var i = 0; i < index; i++)
        {
            if (!IsBeside(item, m_items[i])) continue;
            Try(m_items[i].top + Gap - item.place.Y);
            Try(m_items[i].bottom - Gap - height - item.place.Y);
        }
        return best;

        void Try(float shift)
        {
            var cost = MathF.Abs(shift) + (shift * item.shift < 0 ? SideMargin : 0);
            if (MathF.Abs(shift) <= maxShift && cost < bestCost && IsFree(index, shift, height)) (best, bestCost) = (shift, cost);
        }
    }

    bool IsFree(int index, float shift, float height)
    {
        var item = m_items[index];
        var bottom = item.place.Y + shift;
        for (var i = 0; i < index; i++)
            if (IsBeside(item, m_items[i]) && bottom < m_items[i].top && bottom + height > m_items[i].bottom) return false;
        return true;
    }

    static bool IsBeside(Item item, Item other) => MathF.Abs(item.place.X - other.place.X) < Width + (item.shift != 0 || item.isNameless ? WidthMargin : 0);
}
