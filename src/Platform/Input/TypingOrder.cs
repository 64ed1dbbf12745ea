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
        var control = Input.IsDown(Key.Control) ? 0 : keys.FindIndex(static stroke => stroke.Key == Key.Control);
        if (control < 0) control = keys.Count;
        var (before, after) = (keys.Take(control).Count(static stroke => stroke.Writes), keys.Skip(control).Count(static stroke => stroke.Writes));
        // Control writes nothing until it is let go, of which only the letters tell.
        var commands = before + after - letters.Count;
        if (commands >= 0 && commands <= after) FeedInPairs(keys, letters, before, before + commands);
        else FeedApart(keys, letters);
    }

    /// <summary>Those from the first command to the next letter were pressed with Control.</summary>
    static void FeedInPairs(List<(Key Key, bool Writes)> keys, List<string> letters, int firstCommand, int nextLetter)
    {
        var (written, letter) = (0, 0);
        foreach (var (key, writes) in keys)
        {
            var isLetter = writes && (written < firstCommand || written >= nextLetter);
            if (writes) written++;
            if (isLetter && Input.IsDown(Key.Control)) InputFeed.KeyUp(Key.Control);
            if (key != Key.None) InputFeed.KeyDown(key);
            if (isLetter) InputFeed.Type(letters[letter++]);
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
