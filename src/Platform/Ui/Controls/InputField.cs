using System.Numerics;

namespace Skarn.Platform;

/// <summary>
/// A text that the player can edit. Its label shows the text, a caret and the selection; the placeholder stands there while
/// it is empty.
/// </summary>
public sealed class InputField : Selectable, IDrag, IPointerClick
{
    public enum Kind
    {
        Text,
        Digits,
        /// <summary>Digits, a sign in front and one point.</summary>
        Decimal,
        /// <summary>Shown as dots.</summary>
        Password,
    }

    const string Dot = "•";

    string _text = "";
    /// <summary>What stood here when the editing began; none while nobody edits.</summary>
    string? _before;
    float _scroll;
    double _moved;

    /// <summary>Raised by every real change, whoever made it.</summary>
    public EventList<string> onChanged = new();
    /// <summary>The player has finished: with Enter, or by touching something else.</summary>
    public EventList<string> onEndEdit = new();
    /// <summary>Enter presses it.</summary>
    public Button? submit;
    public Label? label;
    public Node? placeholder;
    public Kind kind;
    /// <summary>0: as many as wanted.</summary>
    public int characterLimit;
    public bool readOnly;
    /// <summary>Whoever opens it can write at once.</summary>
    public bool opensFocused;
    /// <summary>Escape takes back what was written, and does nothing else: for a text that counts as soon as its editing ends.</summary>
    public bool escapeRestores;
    public bool multiLine;
    /// <summary>
    /// Asked for every character that is typed or pasted, with the text so far and the place: returns the character to put
    /// in, or '\0' to refuse it.
    /// </summary>
    public Func<string, int, char, char>? validator;
    /// <summary>The selection reaches from here to the focus, where the caret stands. Both count characters.</summary>
    public int selectionAnchor, selectionFocus;

    /// <summary>The field that the keyboard writes into.</summary>
    public static InputField? focused { get; private set; }

    static InputField? _last;

    /// <summary>Directs the keyboard to the field that had it last, if the player still sees it.</summary>
    public static void Return()
    {
        if (_last && Pointer.Reaches(_last.Node)) _last.Activate();
    }

    internal static void ForgetFocus() => focused = _last = null;

    public InputField() => movesWhenPressed = false;

    public bool isFocused => focused == this;

    public string text
    {
        get => _text;
        set
        {
            if (_text == (value ?? "")) return;
            SetSilently(value);
            onChanged.Raise(_text);
        }
    }

    public void SetSilently(string? value)
    {
        var end = _text.Length;
        _text = value ?? "";
        selectionAnchor = Keep(selectionAnchor);
        selectionFocus = Keep(selectionFocus);
        Show();

        // Who stands behind the text writes on behind the new one.
        int Keep(int place) => place == end ? _text.Length : Math.Min(place, _text.Length);
    }

    void Show()
    {
        if (label) label.text = kind == Kind.Password ? string.Concat(Enumerable.Repeat(Dot, _text.Length)) : _text;
        if (placeholder) placeholder.Active = _text.Length == 0;
    }

    /// <summary>Directs the keyboard here, behind what is written already.</summary>
    public void Activate()
    {
        if (!interactable || !Running || isFocused) return;
        focused?.Deactivate();
        focused = _last = this;
        if (label) label.cut = false;
        _before ??= _text;
        MoveToEnd();
    }

    public void Deactivate()
    {
        if (!isFocused) return;
        Leave();
        _before = null;
        onEndEdit.Raise(_text);
    }

    /// <summary>For a question that comes while the player writes, who has not finished. Gives the field to go on with.</summary>
    public static InputField? Interrupt()
    {
        var field = focused;
        field?.Leave();
        return field;
    }

    /// <summary>After an interruption, if the player still sees it.</summary>
    public void Resume()
    {
        if (focused is null && CanBeEntered) Activate();
    }

    void Leave()
    {
        focused = null;
        if (label) label.cut = !multiLine;
        selectionAnchor = selectionFocus;
    }

    void Restore()
    {
        text = _before!;
        Leave();
        _before = null;
        Input.UseBack();
    }

    public void Select(int anchor, int focus)
    {
        selectionAnchor = Math.Clamp(anchor, 0, _text.Length);
        selectionFocus = Math.Clamp(focus, 0, _text.Length);
        _moved = Time.Now;
    }

    public void SelectAll() => Select(0, _text.Length);
    public void MoveToEnd() => Select(_text.Length, _text.Length);

    // ---- touches

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        Activate();
        if (isFocused && CharacterAt(pointer) is { } character) Select(character, character);
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (isFocused && CharacterAt(pointer) is { } character) Select(selectionAnchor, character);
    }

    /// <summary>A click is taken here, so that a row below is not clicked with the field.</summary>
    public void OnPointerClick(PointerEvent pointer) { }

    int? CharacterAt(PointerEvent pointer) =>
        label && label.rect.ScreenToLocal(pointer.Position, out var point) ? Math.Min(label.CharacterAt(point), _text.Length) : null;

    // ---- keyboard

    internal static void Type(IReadOnlyList<KeyStroke> strokes)
    {
        // A handler may end the editing: the rest of the strokes is for nobody, until Tab leads back.
        for (var i = 0; i < strokes.Count; i++)
        {
            if (focused is { } field) field.Type(strokes[i]);
            else if (strokes[i].Key == Key.Tab) Enter();
        }
    }

    /// <summary>To the field that had the keyboard last, or else to the first that is seen.</summary>
    static void Enter()
    {
        Return();
        if (focused is null) Canvas.FrontToBack.SelectMany(static canvas => canvas.Node.GetAllBelow<InputField>()).ToList().Find(static field => field.CanBeEntered)?.Activate();
    }

    bool CanBeEntered => interactable && !readOnly && Pointer.Reaches(Node);

    void Type(KeyStroke stroke)
    {
        if (stroke.Text.Length > 0)
        {
            Insert(stroke.Text);
            return;
        }
        switch (stroke.Key)
        {
            case Key.Left or Key.Right:
                var direction = stroke.Key == Key.Left ? -1 : 1;
                if (selectionAnchor != selectionFocus && !stroke.Shift) MoveTo(direction < 0 ? First : Last, false);
                else MoveTo(Beside(direction), stroke.Shift);
                break;
            case Key.Home or Key.Up:
                MoveTo(0, stroke.Shift);
                break;
            case Key.End or Key.Down:
                MoveTo(_text.Length, stroke.Shift);
                break;
            case Key.Backspace or Key.Delete when !readOnly:
                if (selectionAnchor == selectionFocus) selectionAnchor = Beside(stroke.Key == Key.Backspace ? -1 : 1);
                Replace("");
                break;
            case Key.Enter when multiLine:
                Insert("\n");
                break;
            case Key.Enter when submit:
                // Where nothing can be sent yet, the player writes on.
                if (submit is not { interactable: true, Running: true }) break;
                Deactivate();
                submit.Click();
                break;
            case Key.Escape when escapeRestores:
                Restore();
                break;
            case Key.Enter or Key.Escape:
                Deactivate();
                break;
            case Key.Tab:
                Neighbour(stroke.Shift ? -1 : 1).Activate();
                break;
            case Key.A when stroke.Control:
                SelectAll();
                break;
            case Key.C or Key.X when stroke.Control && kind != Kind.Password && First < Last:
                Clipboard.Text = _text[First..Last];
                if (stroke.Key == Key.X) Replace("");
                break;
            case Key.V when stroke.Control:
                Insert(Clipboard.Text);
                break;
        }
    }

    int First => Math.Min(selectionAnchor, selectionFocus);
    int Last => Math.Max(selectionAnchor, selectionFocus);

    /// <summary>The next place for the caret: letters of two characters and pictures are passed as a whole.</summary>
    int Beside(int direction) => label && kind != Kind.Password
        ? label.Step(selectionFocus, direction)
        : Math.Clamp(selectionFocus + direction, 0, _text.Length);

    /// <summary>The next field that can be written into, in the order of the canvas; after the last one comes the first. Others may lie under a window.</summary>
    InputField Neighbour(int direction)
    {
        var fields = Node.GetAbove<Canvas>()?.Node.GetAllBelow<InputField>().FindAll(field => field == this || field.CanBeEntered) ?? [this];
        return fields[(fields.IndexOf(this) + direction + fields.Count) % fields.Count];
    }

    void MoveTo(int character, bool keepAnchor) => Select(keepAnchor ? selectionAnchor : character, character);

    /// <summary>Puts a text in place of the selection, as if it were typed: only what the field takes.</summary>
    public void Insert(string added)
    {
        var before = _text[..First] + _text[Last..];
        var accepted = "";
        foreach (var character in added)
        {
            var soFar = before.Insert(First, accepted);
            if (characterLimit > 0 && soFar.Length >= characterLimit) break;
            if (character != '\n' && char.IsControl(character) || character == '\n' && !multiLine) continue;
            var valid = Accepts(soFar, First + accepted.Length, character) ? validator?.Invoke(soFar, First + accepted.Length, character) ?? character : '\0';
            if (valid != '\0') accepted += valid;
        }
        // The limit must not leave half of a letter that takes two characters.
        if (accepted.Length > 0 && char.IsHighSurrogate(accepted[^1])) accepted = accepted[..^1];
        if (accepted.Length > 0) Replace(accepted);
    }

    bool Accepts(string soFar, int index, char character) => kind switch
    {
        Kind.Digits => char.IsAsciiDigit(character),
        Kind.Decimal => char.IsAsciiDigit(character) || character == '-' && index == 0 && !soFar.StartsWith('-') || character == '.' && !soFar.Contains('.'),
        _ => true,
    };

    void Replace(string replacement)
    {
        if (readOnly) return;
        var (first, changed) = (First, _text[..First] + replacement + _text[Last..]);
        selectionAnchor = selectionFocus = first + replacement.Length;
        _moved = Time.Now;
        if (changed == _text) return;
        _text = changed;
        Show();
        onChanged.Raise(_text);
    }

    // ---- caret

    protected internal override void OnCreated()
    {
        Show();
        if (!label) return;
        label.shrink = false;
        // While nobody writes, dots say that there is more.
        label.cut = !multiLine;
        var caret = new Node("Caret", label.Node);
        caret.Add<Rect>().margins = default;
        caret.Add(new Caret { field = this });
    }

    protected internal override void OnEnabled()
    {
        if (opensFocused) Activate();
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        Deactivate();
        _before = null;
    }

    /// <summary>The caret blinks, but not while it moves.</summary>
    internal bool ShowsCaret => isFocused && !readOnly && (Time.Now - _moved) % 1 < 0.6;

    /// <summary>Moves a text that is longer than its window so that the caret is seen.</summary>
    internal void FollowCaret(float caret, float width)
    {
        if (multiLine || !label) return;
        var scroll = Math.Clamp(_scroll, caret - width, caret);
        if (!isFocused || label.PreferredWidth <= width) scroll = 0;
        _scroll = scroll;
        label.scroll = new Vector2(-scroll, 0);
    }
}
