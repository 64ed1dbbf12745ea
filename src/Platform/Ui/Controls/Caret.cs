/*
 * Draws selection and caret as plain quads, and on the way tells the field where the caret stands,
 * so that it can scroll a long text.
 */
namespace Skarn.Platform;

/// <summary>Draws an input field's selection and caret over its label.</summary>
sealed class Caret : Graphic
{
    const float Thickness = 3;
    static readonly Color Pink = Color.Parse("#FF6FA5");

    public InputField field = null!;

    /// <summary>
    /// Hit tests skip it, so touches reach the field behind.
    /// </summary>
    public Caret() => touchable = false;

    protected internal override void Build(UiMesh mesh)
    {
        var label = field.label!;
        var caret = label.CaretAt(field.selectionFocus);
        // Stands before the focus check because a field that lost the keyboard must still scroll
        // back to 0. Taking off scroll and left edge gives the caret's place in the unscrolled
        // text.
        field.FollowCaret(caret.X - label.scroll.X - label.rect.area.X, rect.area.Width);
        if (!field.isFocused) return;

        mesh.Texture = UiMesh.White;
        var height = label.size * 1.35f;
        if (field.selectionAnchor != field.selectionFocus)
        {
            var anchor = label.CaretAt(field.selectionAnchor);
            var selected = mesh.Pack(Pink.WithAlpha(0.35f));
            if (anchor.Y == caret.Y)
            {
                mesh.Quad(new(MathF.Min(anchor.X, caret.X), caret.Y - height / 2, MathF.Abs(anchor.X - caret.X), height), new(0, 0, 1, 1), selected);
            }
            else
            {
                var (upper, lower) = anchor.Y > caret.Y ? (anchor, caret) : (caret, anchor);
                mesh.Quad(new(upper.X, upper.Y - height / 2, rect.area.Right - upper.X, height), new(0, 0, 1, 1), selected);
                // Fills all between the two end lines: with height 27 and ends at y 100 and 19,
                // from 32.5 up to 86.5.
                mesh.Quad(new(rect.area.X, lower.Y + height / 2, rect.area.Width, upper.Y - lower.Y - height), new(0, 0, 1, 1), selected);
                mesh.Quad(new(rect.area.X, lower.Y - height / 2, lower.X - rect.area.X, height), new(0, 0, 1, 1), selected);
            }
        }
        if (field.ShowsCaret) mesh.Quad(new(caret.X - Thickness / 2, caret.Y - height / 2, Thickness, height), new(0, 0, 1, 1), mesh.Pack(Pink));
    }
}
