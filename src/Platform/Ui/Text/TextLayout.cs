using System.Buffers;
using System.Globalization;
using System.Text;

namespace Skarn.Platform;

/// <summary>
/// A text taken apart into letters and pictures, and these into lines. All lengths are shares of the font size, so that
/// one result serves every size.
/// </summary>
sealed class TextLayout
{
    /// <summary>A letter or picture and the characters of the source that it stands for.</summary>
    public struct Item
    {
        public int Start, End;
        public int Letter;
        public Face? Face;
        public Sprite? Sprite;
        public float X, Advance;
        public Color? Color;
        public Side Side;
        /// <summary>Counts from 1; 0 is none.</summary>
        public int Link;
        /// <summary>In the layout's last drawn size; see <see cref="Label"/>.</summary>
        public GlyphImage? Image, Edge;
    }

    /// <summary>Where a tag wants a line to stand; <see cref="Flush"/> spreads it over the whole width.</summary>
    public enum Side { AsLabel, Left, Center, Right, Flush }

    public readonly record struct Line(int First, int End, float Width, Side Side);

    const int SoftHyphen = 0xAD;
    const string NoLineStart = "，。！？、：；）》」』”’…,.!?:;)";
    /// <summary>Height of a picture between letters.</summary>
    public const float PictureSize = 1.2f;

    Item[] _items = [];
    string _text = "";
    Font? _font;
    SpriteSheet? _sprites;
    bool _rich, _outlined;
    float _width = -1;
    /// <summary>Where dots stand in place of the rest, and what they hide.</summary>
    (int Index, Item Hidden)? _dots;
    readonly List<string> _links = [];
    int _link;

    public Span<Item> Items => _items.AsSpan(0, Count);
    public int Count { get; private set; }
    public List<Line> Lines { get; } = new(1);
    /// <summary>Width of the longest line when only the text itself breaks lines.</summary>
    public float NaturalWidth { get; private set; }
    /// <summary>Changes with the items and with their places in the lines.</summary>
    public int Version { get; private set; }

    /// <summary>Takes the text apart, if anything has changed since the last time.</summary>
    public void Read(string text, Font font, SpriteSheet? sprites, bool rich, bool outlined)
    {
        if (text == _text && font == _font && sprites == _sprites && rich == _rich && outlined == _outlined) return;
        (_text, _font, _sprites, _rich, _outlined) = (text, font, sprites, rich, outlined);
        Count = 0;
        _dots = null;
        Parse();
        _width = -1;
        Break(float.MaxValue);
        NaturalWidth = 0;
        foreach (var line in Lines) NaturalWidth = MathF.Max(NaturalWidth, line.Width);
    }

    // ---- tags and letters

    void Parse()
    {
        Color? color = null;
        var side = Side.AsLabel;
        _links.Clear();
        _link = 0;
        for (var i = 0; i < _text.Length;)
        {
            if (_rich && _text[i] == '<' && _text.IndexOf('>', i) is var end && end > i && Tag(i, end + 1, ref color, ref side))
            {
                i = end + 1;
                continue;
            }
            Rune.DecodeFromUtf16(_text.AsSpan(i), out var rune, out var length);
            if (rune.Value is not ('\r' or SoftHyphen)) Add(new() { Start = i, End = i + length, Letter = rune.Value, Color = color, Side = side });
            i += length;
        }
    }

    bool Tag(int start, int end, ref Color? color, ref Side side)
    {
        var tag = _text.AsSpan(start + 1, end - start - 2);
        var equals = tag.IndexOf('=');
        var value = equals < 0 ? default : tag[(equals + 1)..].Trim().Trim('"').Trim('\'');
        var name = equals < 0 ? tag : tag[..equals];
        switch (name)
        {
            case "color" when Color.TryParse(value, out var own):
                color = own;
                return true;
            case "/color":
                color = null;
                return true;
            case "align" when Enum.TryParse<Side>(value, ignoreCase: true, out var wanted):
                side = wanted;
                return true;
            case "/align":
                side = Side.AsLabel;
                return true;
            case "link" when value.Length > 0:
                _links.Add(value.ToString());
                _link = _links.Count;
                return true;
            case "/link":
                _link = 0;
                return true;
            case "br":
                Add(new() { Start = start, End = end, Letter = '\n', Side = side });
                return true;
            case "space" when value.EndsWith("em") && float.TryParse(value[..^2], CultureInfo.InvariantCulture, out var width):
                Add(new() { Start = start, End = end, Advance = width, Side = side });
                return true;
            case "sprite" or "sprite name" or "sprite index" when _sprites?.Find(value, name is "sprite name") is { } sprite:
                Add(new() { Start = start, End = end, Sprite = sprite, Advance = PictureSize * sprite.Size.X / sprite.Size.Y, Side = side });
                return true;
            default:
                return false;
        }
    }

    void Add(Item item)
    {
        if (item.Letter > '\n')
        {
            item.Face = _font!.FaceOf(item.Letter);
            item.Advance = item.Face.Advance(item.Letter) + item.Face.Spacing(_outlined);
        }
        if (Count == _items.Length)
        {
            var longer = ArrayPool<Item>.Shared.Rent(Math.Max(16, Count * 2));
            Items.CopyTo(longer);
            ArrayPool<Item>.Shared.Return(_items, clearArray: true);
            _items = longer;
        }
        item.Link = _link;
        _items[Count++] = item;
    }

    /// <summary>Leaves its memory to other texts. It is read anew when somebody asks again.</summary>
    public void Forget()
    {
        ArrayPool<Item>.Shared.Return(_items, clearArray: true);
        (_items, Count, _font, _dots) = ([], 0, null, null);
    }

    // ---- lines

    /// <summary>Breaks the text where it would pass this width: Latin at blanks, Chinese between any two signs.</summary>
    public void Break(float width)
    {
        if (width == _width && _dots is null) return;
        if (_dots is { } dots) _items[dots.Index] = dots.Hidden;
        _dots = null;
        _width = width;
        Version++;
        Lines.Clear();
        int first = 0, canBreak = 0;
        float x = 0, atBreak = 0;
        for (var i = 0; i < Count; i++)
        {
            ref var item = ref _items[i];
            if (item.Letter == '\n')
            {
                item.X = x;
                End(first, i, x);
                (first, canBreak, x) = (i + 1, i + 1, 0);
                continue;
            }
            if (i > first && MayBreakBefore(i)) (canBreak, atBreak) = (i, x);
            if (x + item.Advance - EmptyEnd(item) > width && item.Letter != ' ' && i > first)
            {
                // A word longer than a line breaks anywhere.
                if (canBreak <= first) (canBreak, atBreak) = (i, x);
                End(first, canBreak, atBreak);
                first = canBreak;
                for (var moved = first; moved < i; moved++) _items[moved].X -= atBreak;
                x -= atBreak;
            }
            item.X = x;
            x += item.Advance;
        }
        End(first, Count, x);
    }

    /// <summary>Leaves only the first line, which ends in dots where it would pass this width.</summary>
    public void Cut(float width)
    {
        if (width == _width) return;
        Break(float.MaxValue);
        _width = width;
        if (Lines is [var only] && only.Width <= width) return;

        var line = Lines[0];
        var face = _font!.FaceOf('…');
        Item dots = new() { Letter = '…', Face = face, Advance = face.Advance('…') };
        var index = line.First;
        while (index + 1 < line.End && _items[index + 1].X + dots.Advance <= width) index++;
        if (index == line.End) return;
        var hidden = _items[index];
        _dots = (index, hidden);
        _items[index] = dots with { Start = hidden.Start, End = hidden.End, X = hidden.X, Color = hidden.Color };
        Lines.Clear();
        Lines.Add(new(line.First, index + 1, hidden.X + dots.Advance, line.Side));
    }

    void End(int first, int end, float width)
    {
        var shown = end;
        while (shown > first && _items[shown - 1].Letter == ' ') shown--;
        if (shown > first)
        {
            ref var last = ref _items[shown - 1];
            width = last.X + last.Advance - EmptyEnd(last);
        }
        Lines.Add(new(first, end, width, end > first ? _items[first].Side : Side.AsLabel));
    }

    /// <summary>What a line needs not have room for when this is its last letter. It would push a centred line aside.</summary>
    float EmptyEnd(in Item item) => (item.Face?.Spacing(_outlined) ?? 0) + (item.Letter is '！' or '？' or '。' or '，' ? 0.45f : 0);

    bool MayBreakBefore(int index)
    {
        int letter = _items[index].Letter, before = _items[index - 1].Letter;
        if (letter == ' ' || letter != 0 && NoLineStart.Contains((char)letter)) return false;
        return before == ' ' || IsWide(before) || IsWide(letter) || letter == 0 || before == 0;
    }

    static bool IsWide(int letter) => letter >= 0x2E80;

    // ---- places in the text, for editing

    /// <summary>The line of a character, and how far into it the caret stands before that character.</summary>
    public (int Line, float X) CaretAt(int character)
    {
        for (var line = 0; line < Lines.Count; line++)
        {
            for (var i = Lines[line].First; i < Lines[line].End; i++)
                if (_items[i].Start >= character) return (line, _items[i].X);
            var next = Lines[line].End;
            if (next < Count && (_items[next].Start >= character && _items[next].Letter == '\n')) return (line, EndOf(line));
        }
        return (Lines.Count - 1, EndOf(Lines.Count - 1));
    }

    float EndOf(int line)
    {
        var (first, end, _, _) = Lines[line];
        return end > first ? _items[end - 1].X + _items[end - 1].Advance : 0;
    }

    /// <summary>The character before which a caret at this place stands.</summary>
    public int CharacterAt(int line, float x)
    {
        var (first, end, _, _) = Lines[Math.Clamp(line, 0, Lines.Count - 1)];
        for (var i = first; i < end; i++)
            if (x < _items[i].X + _items[i].Advance / 2) return _items[i].Start;
        return end < Count ? _items[end].Start : _text.Length;
    }

    /// <summary>The link that this place belongs to.</summary>
    public TextLink? LinkAt(int line, float x)
    {
        foreach (ref readonly var item in Items[Lines[line].First..Lines[line].End])
            if (item.Link > 0 && x >= item.X && x < item.X + item.Advance) return new(_links[item.Link - 1], LinkText(item.Link), item.Link - 1);
        return null;
    }

    string LinkText(int link)
    {
        var text = new StringBuilder();
        foreach (ref readonly var item in Items)
            if (item.Link == link && item.Letter != 0) text.Append(new Rune(item.Letter));
        return text.ToString();
    }

    /// <summary>The border of letters and pictures next to a character, forwards or back: a picture is passed as a whole.</summary>
    public int Step(int character, int direction)
    {
        if (direction > 0)
        {
            foreach (ref readonly var item in Items)
                if (item.End > character) return item.End;
            return _text.Length;
        }
        for (var i = Count - 1; i >= 0; i--)
            if (_items[i].Start < character) return _items[i].Start;
        return 0;
    }
}
