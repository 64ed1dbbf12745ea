/*
 * Stores a title, description and icon, and on press hands itself to TipWindow as the thing to
 * describe. Subclasses can override the getters to work them out instead.
 */
namespace Skarn.Client;

/// <summary>An icon that explains itself when it is pressed.</summary>
public class BaseItemDescription : BaseEffectIconUI, IDescribable, IPointerDown, IPointerUp
{
    protected string m_title = "", m_description = "";
    protected Sprite? m_icon;

    public string Title { get => m_title; set => m_title = value; }
    public string Description { get => m_description; set => m_description = value; }
    public Sprite? IconSprite { get => m_icon; set => m_icon = value; }

    public virtual string GetTitle() => m_title;
    public virtual Sprite? GetIcon() => m_icon;
    public virtual string GetDescription() => m_description;

    public virtual void OnPointerDown(PointerEvent pointer)
    {
        TipWindow.ShowTip("item", Node, this);
        PointerDown();
    }

    public virtual void OnPointerUp(PointerEvent pointer) => PointerUp();

    /// <summary>
    /// Hooks for subclasses: overriding these keeps the tip call, while overriding OnPointerDown
    /// without calling its base drops it.
    /// </summary>
    protected virtual void PointerDown() { }
    protected virtual void PointerUp() { }
}
