using System.Numerics;

namespace Skarn.Client;

/// <summary>Lets players who have no keyboard copy and paste: a long press on the field offers it.</summary>
public sealed class ClipboardControl : Component, IPointerDown, IPointerUp, IPointerExit
{
    static readonly Color Ink = Color.Parse("#4B2142");

    Node popUp = null!;
    Button m_selectButton = null!, m_copyButton = null!, m_pasteButton = null!;
    bool m_hasPress;
    float m_pressTime;

    /// <summary>The one beside it when nothing is said.</summary>
    public InputField? inputField;
    [TextKey] public string selectTextKey = "selectAll", copyTextKey = "copy", pasteTextKey = "paste";
    public Vector2 buttonSize = new(100, 30);
    /// <summary>Between the buttons, and between them and the field.</summary>
    public float spacing = 2;
    public int padding = 2;
    /// <summary>Seconds.</summary>
    public float pressTime = 1;
    public Sprite? buttonSprite;
    public Font? font;

    bool hasSelectText => inputField!.selectionAnchor != inputField.selectionFocus;
    bool inputNotSameClipboard => inputField!.text != Clipboard.Text;

    protected override void OnCreated()
    {
        inputField ??= Get<InputField>();
        if (inputField) CreateUI(inputField);
        else Enabled = false;
    }

    void CreateUI(InputField field)
    {
        field.onChanged += _ =>
        {
            if (popUp.Active) Refresh();
        };

        popUp = new Node("ClipboardUI", field.Node, active: false);
        var place = popUp.Add<Rect>();
        place.pivot = Vector2.Zero;
        place.anchorMin = place.anchorMax = new(0.5f, 0);
        place.anchoredPosition = new(0, field.Node.GetOrAdd<Rect>().size.Y + spacing);
        place.sizeDelta = new(3 * buttonSize.X + 2 * spacing + 2 * padding, buttonSize.Y + 2 * padding);
        popUp.Add(new Row { spacing = spacing, padding = new(padding) });
        m_selectButton = CreateButton("Select", OnSelect, selectTextKey);
        m_copyButton = CreateButton("Copy", OnCopy, copyTextKey);
        m_pasteButton = CreateButton("Paste", OnPaste, pasteTextKey);
    }

    Button CreateButton(string name, Action onClick, string titleKey)
    {
        var node = new Node(name, popUp);
        node.Add<Rect>().size = buttonSize;
        node.Add(new Image { sprite = buttonSprite });
        var button = node.Add<Button>();
        button.onClick += onClick;
        var text = new Node("Text", node);
        // Clear of the sprite's border.
        text.Add<Rect>().margins = new(buttonSize.Y / 4, 0, buttonSize.Y / 4, buttonSize.Y / 12);
        text.Add(new Label { text = TextManager.GetText(titleKey), font = font, size = buttonSize.Y / 2, color = Ink, align = Align.Center });
        return button;
    }

    protected override void OnDisabled()
    {
        m_hasPress = false;
        if (popUp) popUp.Active = false;
    }

    // ---- the long press

    public void OnPointerDown(PointerEvent pointer) => (m_hasPress, m_pressTime) = (true, 0);
    public void OnPointerUp(PointerEvent pointer) => m_hasPress = false;
    public void OnPointerExit(PointerEvent pointer) => m_hasPress = false;

    protected override void OnFrame()
    {
        if (popUp.Active)
        {
            // The mouse is a touch, too.
            if (Input.Touches is [{ Phase: TouchPhase.Began } press, ..] && !popUp.Get<Rect>()!.ContainsScreenPoint(press.Position)) popUp.Active = false;
        }
        else if (m_hasPress)
        {
            if (m_pressTime < pressTime)
            {
                m_pressTime += Time.Delta;
                return;
            }
            m_hasPress = false;
            Refresh();
        }
    }

    /// <summary>Offers what would change anything; nothing at all when that is so.</summary>
    void Refresh()
    {
        inputField!.Activate();
        m_selectButton.Node.Active = inputField.text != "" && !hasSelectText;
        // A password stays hidden.
        m_copyButton.Node.Active = hasSelectText && inputNotSameClipboard && inputField.kind != InputField.Kind.Password;
        m_pasteButton.Node.Active = Clipboard.Text != "" && inputNotSameClipboard;
        popUp.Active = m_selectButton.Node.Active || m_copyButton.Node.Active || m_pasteButton.Node.Active;
    }

    void OnSelect()
    {
        // First, as the press has taken the keyboard away, and it comes back with the cursor at the end.
        inputField!.Activate();
        inputField.SelectAll();
        Refresh();
    }

    void OnCopy()
    {
        Clipboard.Text = inputField!.text;
        inputField.MoveToEnd();
        Refresh();
    }

    /// <summary>In place of the whole text, as far as the field takes it.</summary>
    void OnPaste()
    {
        inputField!.SelectAll();
        inputField.Insert(Clipboard.Text);
        Refresh();
    }
}
