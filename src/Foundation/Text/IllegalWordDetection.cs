namespace Skarn.Foundation;

/// <summary>
/// Finds banned words in what players write. Client and server ask it with the same list, each on a thread of its own.
/// Words are listed in small letters.
/// </summary>
public static class IllegalWordDetection
{
    static readonly Lock changing = new();
    static volatile WordData m_Data = new([]);

    /// <summary>Adds to the words that are known already.</summary>
    public static void Init(IEnumerable<string> words)
    {
        lock (changing) m_Data = new([.. m_Data.words.Union(words)]);
    }

    /// <summary>The text with every letter of a banned word masked.</summary>
    public static string Filter(string? text, char mask)
    {
        if (string.IsNullOrEmpty(text)) return "";
        var letters = text.ToCharArray();
        foreach (var (start, length) in DetectIllegalWords(text)) letters.AsSpan(start, length).Fill(mask);
        return new(letters);
    }

    public static bool IllegalWordsExistJudgement(string? text) => DetectIllegalWords(text).Count > 0;

    /// <summary>Where banned words begin, and how long they are. Words that overlap an earlier one are not among them.</summary>
    public static List<(int Start, int Length)> DetectIllegalWords(string? text)
    {
        List<(int, int)> found = [];
        if (string.IsNullOrEmpty(text)) return found;
        // The same on every device: by the rules of some languages a capital I is not the one of i.
        if (EnsuranceLower(text)) text = text.ToLowerInvariant();
        var data = m_Data;
        for (var i = 0; i < text.Length;)
        {
            var length = data.WordAt(text.AsSpan(i));
            if (length > 0) found.Add((i, length));
            i += Math.Max(1, length);
        }
        return found;
    }

    /// <summary>Whether the text must be put into small letters first.</summary>
    public static bool EnsuranceLower(string text) => text.AsSpan().ContainsAnyInRange('A', 'Z');

    /// <summary>
    /// The words, and for each character what is worth a look: nearly all of a text is passed without asking the set.
    /// Bits count places and lengths from 0 and 1; the last one stands for all from there on.
    /// </summary>
    sealed class WordData
    {
        const int LastBit = 7;

        public readonly string[] words;
        readonly HashSet<string>.AlternateLookup<ReadOnlySpan<char>> wordsSet;
        /// <summary>The places in words at which the character stands.</summary>
        readonly byte[] fastCheck = new byte[char.MaxValue + 1];
        /// <summary>The lengths of the words that begin with it.</summary>
        readonly byte[] fastLength = new byte[char.MaxValue + 1];
        /// <summary>Whether a word ends with it.</summary>
        readonly bool[] endCache = new bool[char.MaxValue + 1];

        public WordData(string[] words)
        {
            this.words = words;
            wordsSet = words.ToHashSet().GetAlternateLookup<ReadOnlySpan<char>>();
            foreach (var word in words)
            {
                if (word == "") continue;
                for (var place = 0; place < word.Length; place++) fastCheck[word[place]] |= Bit(place);
                fastLength[word[0]] |= Bit(word.Length - 1);
                endCache[word[^1]] = true;
            }
        }

        static byte Bit(int place) => (byte)(1 << Math.Min(place, LastBit));

        /// <summary>The length of the word with which the text begins, or 0. The shortest counts, but one of a single letter only when no other fits.</summary>
        public int WordAt(ReadOnlySpan<char> text)
        {
            var lengths = fastLength[text[0]];
            for (var last = 1; last < text.Length; last++)
            {
                var bit = Bit(last);
                if (lengths < bit || (fastCheck[text[last]] & bit) == 0) break;
                if ((lengths & bit) != 0 && endCache[text[last]] && wordsSet.Contains(text[..(last + 1)])) return last + 1;
            }
            return lengths & 1;
        }
    }
}
