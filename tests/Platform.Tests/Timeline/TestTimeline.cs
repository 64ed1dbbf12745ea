namespace Skarn.Platform.Tests;

/// <summary>
/// A timeline drawn as text, a line for each track and a letter for each tenth of a second: "aaa.bb". It notes what happens:
/// "+a" starts, "a" is shown, "-a" stops. <see cref="Step"/> returns the notes of that frame.
/// </summary>
public sealed class TestTimeline
{
    const float Letter = 0.1f;

    readonly List<string> _notes = [];
    readonly Dictionary<char, Action<Director>> _actions = [];

    public TestTimeline(params string[] tracks)
    {
        foreach (var drawing in tracks)
        {
            var track = new TimelineTrack();
            foreach (var letter in drawing.Distinct().Where(char.IsLetter))
                track.Clips.Add(new Noted(this) { Name = $"{letter}", Start = drawing.IndexOf(letter) / 10.0, Duration = drawing.Count(other => other == letter) / 10.0 });
            Asset.Tracks.Add(track);
        }
        Director = new Node().Add(new Director { Timeline = Asset, PlayOnActivation = false });
        Director.Stopped += _ => Note("stopped");
    }

    public TimelineAsset Asset { get; } = new();
    public Director Director { get; }

    /// <summary>In every frame of a clip, after it was noted.</summary>
    public void During(char clip, Action<Director> action) => _actions[clip] = action;

    public void Note(string note) => _notes.Add(note);

    public string Take()
    {
        var notes = string.Join(' ', _notes);
        _notes.Clear();
        return notes;
    }

    public string Step(int letters = 1)
    {
        GameLoop.Current.Step(letters * Letter);
        return Take();
    }

    public string Play()
    {
        Director.Play();
        return Step();
    }

    sealed class Noted(TestTimeline owner) : TimelineClip
    {
        protected override ClipBehaviour CreateBehaviour(Director director) => new Behaviour(owner, Name);
    }

    sealed class Behaviour(TestTimeline owner, string name) : ClipBehaviour
    {
        protected override void OnClipStarted() => owner.Note("+" + name);
        protected override void OnClipStopped() => owner.Note("-" + name);

        protected override void OnFrame(object? bound, PlayingClip clip)
        {
            owner.Note(name);
            if (owner._actions.TryGetValue(name[0], out var action)) action(Director);
        }
    }
}
