/*
 * Reads the text of a sound line by line and lays it out as a Song. While lines are read,
 * instruments, sections and their parts are only gathered in fields, and the open instrument,
 * section and part decide what the next line means. When all lines are in, Read puts the chosen
 * sections one after another, and Add turns their words into notes. Files named by "use" are read
 * in place into the same fields. Those fields are not cleared, so a reader serves one call of
 * Read.
 */
namespace Skarn.ContentBuilder;

/// <summary>Turns the text of a sound into instruments and notes; content/sounds/README.md tells how it is written.</summary>
sealed class SongReader(SourceFile file)
{
    const int BeatsInBar = 4;
    const string UsualNote = "c5";
    const float Loud = 1.3f, Soft = 0.55f;

    readonly Dictionary<string, Instrument> _instruments = [];
    readonly Dictionary<string, Section> _sections = [];
    readonly HashSet<string> _used = [];
    Song _song = new();
    Instrument? _instrument;
    Section? _section;
    Part? _part;
    RecipeLine? _order;

    public Song Read()
    {
        Read(file);
        // Names are looked up only now, so an order may stand above its sections and name one
        // several times. Without an order just the section begun last is played.
        if (_order is not null)
        {
            foreach (var name in _order.Words.Skip(1)) Add(_sections.GetValueOrDefault(name) ?? throw _order.Error($"there is no section '{name}'"));
        }
        else if (_section is not null)
        {
            Add(_section);
        }
        else
        {
            // A text with instruments but no section lets them all sound together once. Beats
            // stays 0, so they are heard within the song's Tail.
            foreach (var instrument in _instruments.Values) _song.Notes.Add(new(instrument, 0, 1, Pitch.Read(UsualNote)!.Value, 1));
        }
        return _song.Notes.Count > 0 ? _song : throw file.Error(0, "there is nothing to hear");
    }

    void Read(SourceFile source)
    {
        foreach (var line in RecipeLine.Read(source.Path, source.Text))
        {
            // Paths start from the reader's own file, even for a "use" inside a used file. A name
            // is read once, which also ends circles of files that use each other.
            if (line.Words is not ["use", var other, ..]) Read(line);
            else if (_used.Add(other)) Read(file.ReadOther(other + ".sound", line.Number));
        }
    }

    void Read(RecipeLine line)
    {
        // A line indented deeper than the open part continues it, so even its first word is
        // something to play and not a keyword.
        if (_part is not null && line.Indent > _part.Line.Indent)
        {
            _part.Add(line, line.Words);
            return;
        }
        _part = null;
        // While an instrument is open, unknown words are its waves; once an unindented line has
        // closed it, they name the instrument of a part.
        if (line.Indent == 0) _instrument = null;
        switch (line.Words[0])
        {
            case "sound":
                // Replaces the whole song, which loses nothing because notes are added after the
                // last line. The last such line read wins, also one from a used file.
                _song = new()
                {
                    Tempo = line.Float("tempo", 120),
                    Swing = line.Float("swing", 0),
                    Looseness = line.Float("loose", 0),
                    Volume = Volume(line),
                    Room = line.Float("room", 1),
                    Echo = line.Float("echo", 0.75f),
                    Loop = line.Has("loop"),
                    Wide = line.Has("wide"),
                };
                break;
            case "instrument":
                var name = line.Word(1, "a name");
                _instruments[name] = _instrument = new() { Volume = Volume(line), Pan = line.Float("pan", 0), Room = line.Float("room", 0), Echo = line.Float("echo", 0) };
                break;
            case "section":
                _sections[line.Word(1, "a name")] = _section = new();
                break;
            case "order":
                _order = line;
                break;
            case "chords":
                if (_section is null) throw line.Error("chords belong to a section");
                // Each word is a bar and commas divide it evenly: "Am7,D7" gives each chord two
                // beats. Further lines add more bars.
                _section.Bars.AddRange(line.Words.Skip(1).Select(bar => bar.Split(',').Select(chord => Chord.Read(chord) ?? throw line.Error($"there is no chord '{chord}'")).ToArray()));
                break;
            case var word when _instrument is not null:
                _instrument.Layers.Add(ReadLayer(line, word));
                break;
            case var word:
                // The instrument must already have been read. The part keeps that object, even if
                // the name is defined again later.
                if (!_instruments.TryGetValue(word, out var instrument)) throw line.Error($"there is no instrument '{word}'");
                _section ??= new();
                _section.Parts.Add(_part = new(line, instrument, line.Float("step", 0.5f), (int)line.Float("octave", 4), (int)line.Float("shift", 0), Volume(line)));
                _part.Add(line, line.Words.Skip(1));
                break;
        }
        line.End();
    }

    /// <summary>
    /// From decibels to a factor: 0 gives 1, -6 about 0.5 and 20 gives 10.
    /// </summary>
    static float Volume(RecipeLine line) => MathF.Pow(10, line.Float("volume", 0) / 20);

    static Layer ReadLayer(RecipeLine line, string wave)
    {
        if (!Enum.TryParse<Wave>(wave, ignoreCase: true, out var known)) throw line.Error($"there is no wave '{wave}'");
        // Lends its own defaults to whatever the line leaves out. A bend takes effect only with
        // two numbers, a shake only with three.
        var usual = new Layer(known);
        return usual with
        {
            At = line.Float("at", 0),
            Level = line.Float("level", 1),
            Ratio = line.Float("ratio", 1),
            Hz = line.Float("hz", 0),
            Attack = line.Float("attack", usual.Attack),
            Decay = line.Float("decay", usual.Decay),
            Sustain = line.Float("sustain", 0),
            Release = line.Float("release", usual.Release),
            Bend = line.Floats("bend") is [var semitones, var time] ? (semitones, time) : default,
            Vibrato = line.Float("vibrato", 0),
            Shake = line.Floats("shake") is [var ratio, var depth, var decay] ? (ratio, depth, decay) : default,
            Players = Math.Max(1, (int)line.Float("players", 1)),
            Detune = line.Float("detune", usual.Detune),
            Low = ReadCut(line, "low"),
            High = ReadCut(line, "high"),
            Drive = line.Float("drive", 0),
        };
    }

    /// <summary>
    /// With a Time of 0, Cut.At stays at its second frequency, so one number holds still. None
    /// gives null, and the layer then skips that filter.
    /// </summary>
    static Cut? ReadCut(RecipeLine line, string key) => line.Floats(key) switch
    {
        [] => null,
        [var hz] => new(hz, hz, 0, 0),
        [var from, var to, var time] => new(from, to, time, 0),
        [var from, var to, var time, var resonance] => new(from, to, time, resonance),
        _ => throw line.Error($"{key} is one frequency, or from,to,time"),
    };

    void Add(Section section)
    {
        var beats = section.Beats;
        foreach (var part in section.Parts)
        {
            // Must come before the loop: a step of 0 would never reach the section's end, and a
            // part without words would divide by zero.
            if (part.Beats <= 0) throw part.Line.Error($"'{part.Line.Words[0]}' plays nothing");
            if (part.Beats > beats) throw part.Line.Error($"'{part.Line.Words[0]}' plays {part.Beats} beats in a section of {beats}");
            // A short part is played again until the section ends.
            for (var (i, beat) = (0, 0f); beat < beats; beat = ++i * part.Step)
            {
                // The beat is i times the step and not a running sum, so rounding errors do not
                // pile up.
                var index = i % part.Words.Count;
                var word = part.Words[index];
                if (word is "." or "-") continue;
                // Each "-" right after a word holds it one step longer: at a step of 0.5, "c5 - -
                // e5" holds c5 for 1.5 beats. Counting stops at the part's last word, so a hold
                // does not reach into the repeat.
                var steps = 1 + part.Words.Skip(index + 1).TakeWhile(static next => next == "-").Count();
                var (name, volume) = word[^1] switch
                {
                    '\'' => (word[..^1], part.Volume * Loud),
                    ',' => (word[..^1], part.Volume * Soft),
                    _ => (word, part.Volume),
                };
                // The chord is asked for at the beat within the section, so a repeated part
                // follows the changes. A mark for loud or soft counts for all tones joined by "+".
                foreach (var pitch in name.Split('+').SelectMany(tone => Pitches(part, tone, section.ChordAt(beat))))
                    _song.Notes.Add(new(part.Instrument, _song.Beats + beat, steps * part.Step, pitch + part.Shift, volume));
            }
        }
        _song.Beats += beats;
    }

    /// <summary>"x" for a drum, a tone by its name, a step of the chord, or "*" for all of it.</summary>
    static int[] Pitches(Part part, string tone, Chord? chord)
    {
        if (tone == "x") return [Pitch.Read(UsualNote)!.Value];
        // Named tones ignore the part's octave; steps and "*" use it. In octave 4 of Am7, "3" is 9
        // + 48 + 3 = 60, or c5, while "*" gives 57, 48, 52 and 55.
        if (Pitch.Read(tone) is { } pitch) return [pitch];
        if (chord is null) throw part.Line.Error($"'{tone}' is no tone, and there are no chords");
        if (tone == "*") return chord.Strike(part.Octave);
        return int.TryParse(tone, out var step) && step > 0 ? [chord.Step(step, part.Octave)] : throw part.Line.Error($"'{tone}' is no tone");
    }

    /// <summary>Some bars with their chords, and what each instrument plays in them.</summary>
    sealed class Section
    {
        public List<Chord[]> Bars { get; } = [];
        public List<Part> Parts { get; } = [];
        /// <summary>
        /// Chords set the length if there are any, else the longest part does. It grows while lines
        /// are read, so it holds only afterwards.
        /// </summary>
        public float Beats => Bars.Count > 0 ? Bars.Count * BeatsInBar : Parts.Max(static part => part.Beats);

        public Chord? ChordAt(float beat)
        {
            if (Bars.Count == 0) return null;
            // The beat must lie below Beats. In a bar of two chords, beat 5.5 falls in the second
            // bar at 1.5 * 2 / 4, so the first chord, and beat 6 starts the other.
            var bar = Bars[(int)beat / BeatsInBar];
            return bar[(int)(beat % BeatsInBar * bar.Length / BeatsInBar)];
        }
    }

    /// <summary>What one instrument plays, step by step.</summary>
    sealed record Part(RecipeLine Line, Instrument Instrument, float Step, int Octave, int Shift, float Volume)
    {
        public List<string> Words { get; } = [];
        public float Beats => Words.Count * Step;

        public void Add(RecipeLine line, IEnumerable<string> words)
        {
            // "x.oX" becomes four words: x, a rest, a soft x and a loud x. A "|" is not kept; it
            // only checks that the part so far fills whole bars, eight words each at a step of
            // 0.5.
            foreach (var word in words)
            {
                // Drums may be written without spaces.
                if (word.All("xXo.-".Contains)) Words.AddRange(word.Select(static hit => hit switch { 'X' => "x'", 'o' => "x,", _ => hit.ToString() }));
                else if (word != "|") Words.Add(word);
                else if (Beats % BeatsInBar != 0) throw line.Error($"a bar ends after {Beats % BeatsInBar} beats");
            }
        }
    }
}
