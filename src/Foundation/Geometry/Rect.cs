/*
 * Keeps four whole-number edges exactly as given, never reordering them, and derives size,
 * equality and hash from them.
 */
namespace Skarn.Foundation;

public struct Rect(int _left, int _top, int _right, int _bottom) : IEquatable<Rect>
{
    int left = _left, right = _right, top = _top, bottom = _bottom;

    public int Left { readonly get => left; set => left = value; }
    public int Right { readonly get => right; set => right = value; }
    public int Top { readonly get => top; set => top = value; }
    public int Bottom { readonly get => bottom; set => bottom = value; }

    /// <summary>
    /// Negative when the edges are swapped: left 10 and right 4 give -6.
    /// </summary>
    public readonly int Width => right - left;
    public readonly int Height => bottom - top;

    public static bool operator ==(Rect a, Rect b) =>
        a.left == b.left && a.right == b.right && a.top == b.top && a.bottom == b.bottom;
    public static bool operator !=(Rect a, Rect b) => !(a == b);

    public readonly bool Equals(Rect other) => this == other;
    public override readonly bool Equals(object? rhs) => rhs is Rect other && this == other;
    /// <summary>
    /// Setting an edge changes the hash, so don't alter a rectangle while it is a key.
    /// </summary>
    public override readonly int GetHashCode() => left + top + right + bottom;
    /// <summary>
    /// Right comes second here, but third in the constructor.
    /// </summary>
    public override readonly string ToString() => $"{left},{right},{top},{bottom}";
}
