/*
 * Draws a sprite or a plain area into a mesh and decides which touches count as hitting it. Build
 * picks the sprite, the area and the packed colour, then hands them to the one builder that fits
 * the kind. Positions grow upwards while texture coordinates grow downwards, so each builder maps
 * the area's Top to uv.Y and its lower edge to uv.Top. IsHit goes the other way, from a point to a
 * pixel, and shares Target and Slice with the drawing, so a change to either moves both the
 * picture and its touchable part.
 */
using System.Numerics;

namespace Skarn.Platform;

/// <summary>A sprite in a rectangle. Without one it is a plain area of its colour.</summary>
public class Image : Graphic, ISized
{
    public enum Kind
    {
        /// <summary>Stretched as a whole.</summary>
        Plain,
        /// <summary>Corners keep their shape, if the sprite has borders.</summary>
        Sliced,
        /// <summary>Only the part that <see cref="fillAmount"/> says.</summary>
        Filled,
        /// <summary>Repeated in its own size.</summary>
        Tiled,
        /// <summary>Stretched, with corners cut round by <see cref="rounding"/>.</summary>
        Rounded,
    }

    /// <summary>
    /// The order matters: BuildFilled takes everything from Clockwise on for a pie and everything
    /// before it for a straight edge.
    /// </summary>
    public enum Fill
    {
        FromLeft, FromRight, FromBottom, FromTop,
        /// <summary>Round the middle, from the top.</summary>
        Clockwise, CounterClockwise,
    }

    public Sprite? sprite;
    /// <summary>Shown while the control around it is switched off; without one the image turns grey.</summary>
    public Sprite? disabledSprite;
    public Kind kind = Kind.Sliced;
    /// <summary>0 to 1.</summary>
    public float fillAmount = 1;
    public Fill fill;
    /// <summary>Radius of the corners against the shorter side; 0.5 gives a disc.</summary>
    public float rounding = 0.5f;
    /// <summary>Keeps the sprite's proportions inside the rectangle.</summary>
    public bool preserveAspect;
    /// <summary>Touches pass through where the sprite is less opaque than this.</summary>
    public float touchAlpha;
    /// <summary>Adds light to what lies below in place of covering it.</summary>
    public bool additive;

    public float PreferredWidth => sprite?.Size.X ?? rect.size.X;
    /// <summary>
    /// The width has no influence: a sprite asks for its own size, and without one the rectangle
    /// keeps the size it has.
    /// </summary>
    public float PreferredHeight(float width) => sprite?.Size.Y ?? rect.size.Y;

    protected internal override void Build(UiMesh mesh)
    {
        // A local of the same name, so that the disabled look never overwrites the field. Target
        // still reads the field, so the proportions stay those of the normal sprite while the
        // disabled one is shown.
        var sprite = this.sprite;
        if (mesh.Disabled && sprite is not null)
        {
            if (disabledSprite is not null) sprite = disabledSprite;
            else mesh.Effect = FlatEffect.Gray;
        }
        var target = Target(rect.area);
        var packed = mesh.Pack(color, additive);
        if (sprite is null)
        {
            mesh.Texture = UiMesh.White;
            if (kind == Kind.Filled) BuildFilled(mesh, target, new(0, 0, 1, 1), packed);
            else if (kind == Kind.Rounded) BuildRounded(mesh, target, new(0, 0, 1, 1), packed);
            else mesh.Quad(target, new(0, 0, 1, 1), packed);
            return;
        }
        mesh.Texture = sprite.Texture;
        if (kind == Kind.Filled) BuildFilled(mesh, target, sprite.Uv, packed);
        else if (kind == Kind.Rounded) BuildRounded(mesh, target, sprite.Uv, packed);
        else if (kind == Kind.Tiled) BuildTiled(mesh, sprite, target, packed);
        else if (kind == Kind.Sliced && sprite.Border != default) BuildSliced(mesh, sprite, target, packed);
        else mesh.Quad(target, sprite.Uv, packed);
    }

    /// <summary>
    /// Takes the smaller of both scales and centres the result: a sprite of 100 x 50 in an area of
    /// 200 x 200 gets min(2, 4) = 2, so 200 x 100 with 50 left free above and below.
    /// </summary>
    Area Target(Area area)
    {
        if (!preserveAspect || sprite is null) return area;
        var size = sprite.Size * MathF.Min(area.Width / sprite.Size.X, area.Height / sprite.Size.Y);
        return new(area.Center.X - size.X / 2, area.Center.Y - size.Y / 2, size.X, size.Y);
    }

    // ---- nine slices

    static void BuildSliced(UiMesh mesh, Sprite sprite, Area target, uint packed)
    {
        var (across, down) = Slice(sprite, target);
        for (var part = 0; part < 9; part++)
        {
            var (left, right, uvLeft, uvRight) = across[part % 3];
            var (top, bottom, uvTop, uvBottom) = down[part / 3];
            if (right > left && top > bottom) mesh.Quad(new(left, bottom, right - left, top - bottom), new(uvLeft, uvTop, uvRight - uvLeft, uvBottom - uvTop), packed);
        }
    }

    /// <summary>
    /// Describes both axes for drawing and for touches alike. The one down starts at target.Top and
    /// runs to smaller positions, which is why BuildSliced asks for top &gt; bottom.
    /// </summary>
    static (SliceAxis Across, SliceAxis Down) Slice(Sprite sprite, Area target)
    {
        var (uv, border, scale) = (sprite.Uv, sprite.Border, BorderScale(sprite, target));
        return (new(target.X, target.Right, uv.X, uv.Right, sprite.Size.X, border.X, border.Z, scale),
            new(target.Top, target.Y, uv.Y, uv.Top, sprite.Size.Y, border.Y, border.W, scale));
    }

    /// <summary>How much larger than drawn a sprite's borders are in this area.</summary>
    protected static float BorderScale(Sprite sprite, Area target)
    {
        if (sprite.BorderBase == default) return 1;
        // The height decides if the base has one, otherwise the width: a base 40 high in an area
        // 80 high gives 2, then held between BorderScale.X and BorderScale.Y. The first of these
        // must not be above the second, or Math.Clamp throws.
        var scale = sprite.BorderBase.Y > 0 ? target.Height / sprite.BorderBase.Y : target.Width / sprite.BorderBase.X;
        return Math.Clamp(scale, sprite.BorderScale.X, sprite.BorderScale.Y);
    }

    // ---- with round corners

    void BuildRounded(UiMesh mesh, Area target, Area uv, uint packed)
    {
        const int steps = 8;
        // The mesh may hold vertices already, so all indices below count from here.
        var middle = mesh.Vertices.Count;
        // Half a pixel in and out: the edge fades over one, as if it had been drawn that way.
        var soft = 0.5f / mesh.PixelScale;
        // At least soft, so that the inner ring's radius, round - soft, cannot fall below 0.
        var round = MathF.Max(soft, MathF.Min(target.Width, target.Height) * Math.Min(rounding, 0.5f));
        Add(target.Center, packed);
        for (var i = 0; i < 4 * (steps + 1); i++)
        {
            // Each corner has 9 points over a quarter turn, and the subtraction repeats the angle
            // where two corners meet: i = 8 and i = 9 both give 90 degrees, but about different
            // centres. The straight edges lie between such pairs. Corners go from upper right over
            // upper left and lower left to lower right.
            var (sin, cos) = MathF.SinCos((i - i / (steps + 1)) * MathF.PI / 2 / steps);
            var corner = i / (steps + 1);
            var center = new Vector2(corner is 0 or 3 ? target.Right - round : target.X + round, corner < 2 ? target.Top - round : target.Y + round);
            Add(center + new Vector2(cos, sin) * (round - soft), packed);
            // Packed colour 0 lets the edge fade out between the two rings.
            Add(center + new Vector2(cos, sin) * (round + soft), 0);
        }
        var count = mesh.Vertices.Count - middle - 1;
        for (var i = 0; i < count; i += 2)
        {
            // Inner and outer points alternate, hence steps of 2; the remainder joins the last
            // pair to the first. Each step adds one triangle to the middle and two for the soft
            // edge.
            int inner = middle + 1 + i, outer = inner + 1, nextInner = middle + 1 + (i + 2) % count, nextOuter = nextInner + 1;
            mesh.Triangle(middle, inner, nextInner);
            mesh.Triangle(inner, outer, nextOuter);
            mesh.Triangle(inner, nextOuter, nextInner);
        }

        void Add(Vector2 at, uint color) => mesh.Vertices.Add(new(at,
            new(uv.X + (at.X - target.X) / target.Width * uv.Width, uv.Y + (target.Top - at.Y) / target.Height * uv.Height), color));
    }

    // ---- repeated

    static void BuildTiled(UiMesh mesh, Sprite sprite, Area target, uint packed)
    {
        var uv = sprite.Uv;
        var size = sprite.Size;
        // Starts at the upper left and cuts the last column and line, with the texture cut by the
        // same share: 250 across with a sprite 100 wide gives 100, 100 and 50, the last with half
        // of uv.Width. The sprite's size must be above 0, as the loops advance by it.
        for (var top = target.Top; top > target.Y; top -= size.Y)
        {
            for (var left = target.X; left < target.Right; left += size.X)
            {
                float width = MathF.Min(size.X, target.Right - left), height = MathF.Min(size.Y, top - target.Y);
                mesh.Quad(new(left, top - height, width, height), uv with { Width = uv.Width * width / size.X, Height = uv.Height * height / size.Y }, packed);
            }
        }
    }

    // ---- filled

    void BuildFilled(UiMesh mesh, Area target, Area uv, uint packed)
    {
        var share = Math.Clamp(fillAmount, 0, 1);
        if (share == 0) return;
        if (fill >= Fill.Clockwise)
        {
            BuildPie(mesh, target, uv, share, packed);
            return;
        }
        // Cuts the sprite, not squeezes it. FromTop with a share of 0.25 has y = 0.75 and height =
        // 0.25, so the texture starts at uv.Top - 1 * uv.Height, its upper edge.
        float x = 0, y = 0, width = 1, height = 1;
        if (fill is Fill.FromLeft or Fill.FromRight) width = share;
        else height = share;
        if (fill == Fill.FromRight) x = 1 - share;
        if (fill == Fill.FromTop) y = 1 - share;
        mesh.Quad(new(target.X + x * target.Width, target.Y + y * target.Height, width * target.Width, height * target.Height),
            new(uv.X + x * uv.Width, uv.Top - (y + height) * uv.Height, width * uv.Width, height * uv.Height), packed);
    }

    void BuildPie(UiMesh mesh, Area target, Area uv, float share, uint packed)
    {
        var turn = fill == Fill.Clockwise ? 1 : -1;
        var first = mesh.Vertices.Count;
        Add(new(0.5f, 0.5f));
        // From the middle of the top past the corners, which stand at eighths of the way.
        Add(OnEdge(0));
        // A share of 0.5 passes the corners at 0.125 and 0.375; with the start, the end and the
        // middle that makes 5 points and 3 triangles.
        for (var corner = 0.125f; corner < share; corner += 0.25f) Add(OnEdge(corner));
        Add(OnEdge(share));
        for (var i = first + 1; i + 1 < mesh.Vertices.Count; i++) mesh.Triangle(first, i, i + 1);

        void Add(Vector2 at) => mesh.Vertices.Add(new(new(target.X + at.X * target.Width, target.Y + at.Y * target.Height),
            new(uv.X + at.X * uv.Width, uv.Top - at.Y * uv.Height), packed));

        Vector2 OnEdge(float way)
        {
            var (sin, cos) = MathF.SinCos(way * 2 * MathF.PI);
            var direction = new Vector2(sin * turn, cos);
            // Dividing by the longer component pushes the direction out to the edge of a unit
            // square: an eighth of the way gives (1, 1), the corner. Since the square is stretched
            // only afterwards, corners stay at eighths in any rectangle.
            return new Vector2(0.5f) + direction / MathF.Max(MathF.Abs(direction.X), MathF.Abs(direction.Y)) / 2;
        }
    }

    // ---- touches

    public override bool IsHit(Vector2 point)
    {
        // Without pixels to look at, the whole rectangle counts as hit.
        if (touchAlpha <= 0 || sprite?.Texture.Pixels is not { } pixels) return true;
        var target = Target(rect.area);
        if (!target.Contains(point)) return false;

        var uv = sprite.Uv;
        Vector2 at;
        if (kind == Kind.Sliced && sprite.Border != default)
        {
            var (across, down) = Slice(sprite, target);
            at = new(across.ToUv(point.X), down.ToUv(point.Y));
        }
        else
        {
            at = new(uv.X + (point.X - target.X) / target.Width * uv.Width, uv.Y + (target.Top - point.Y) / target.Height * uv.Height);
        }
        // Clamped because a point on the right or lower edge can come out one past the last pixel.
        int column = Math.Clamp((int)(at.X * sprite.Texture.Width), 0, sprite.Texture.Width - 1), row = Math.Clamp((int)(at.Y * sprite.Texture.Height), 0, sprite.Texture.Height - 1);
        // Four bytes a pixel, the fourth being its opacity: a touchAlpha of 0.5 needs 127.5, so
        // 128 is the first value that hits.
        return pixels[(row * sprite.Texture.Width + column) * 4 + 3] >= touchAlpha * 255;
    }
}
