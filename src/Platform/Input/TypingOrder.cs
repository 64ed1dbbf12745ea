namespace Skarn.Platform;

/// <summary>
/// For back ends that tell the keys and the letters of a frame apart: brings them into the order in which they were typed. In a
/// slow frame a player writes two fields and sends them.
/// </summary>
public static class TypingOrder
{
    /// <summary>The keys that went down, <see cref="Key.None"/> for those without a name here, and whether each writes a letter.</summary>
    public static void Feed(List<(Key Key, bool Writes)> keys, List<string> letters)
    {
        if (Count(keys) == letters.Count) FeedInPairs(keys, letters);
        else FeedApart(keys, letters);
    }

    static int Count(List<(Key Key, bool Writes)> keys)
    {
        var (writing, control) = (0, Input.IsDown(Key.Control));
        foreach (var (key, writes) in keys)
        {
            control |= key == Key.Control;
            if (writes && !control) writing++;
        }
        return writing;
    }

    static void FeedInPairs(List<(Key Key, bool Writes)> keys, List<string> letters)
    {
        var letter = 0;
        foreach (var (key, writes) in keys)
        {
            if (key != Key.None) InputFeed.KeyDown(key);
            if (writes && !Input.IsDown(Key.Control)) InputFeed.Type(letters[letter++]);
        }
    }

    /// <summary>An input method or a held key has written as well. Whoever ends a line or leaves a field has mostly written it before.</summary>
    static void FeedApart(List<(Key Key, bool Writes)> keys, List<string> letters)
    {
        foreach (var (key, _) in keys)
            if (key is not (Key.None or Key.Enter or Key.Tab)) InputFeed.KeyDown(key);
        foreach (var letter in letters) InputFeed.Type(letter);
        foreach (var (key, _) in keys)
            if (key is Key.Enter or Key.Tab) InputFeed.KeyDown(key);
    }
}
