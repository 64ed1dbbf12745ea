/*
 * Writes window events as words into one static list that both subclasses share, so the order of
 * events can be read across windows; Take returns the words and empties the list.
 */
namespace Skarn.Client.Tests;

/// <summary>Notes what happens to it.</summary>
public class NotedWindow : Window
{
    public static readonly List<string> Notes = [];
    /// <summary>
    /// While true, both showing and closing are answered with false. Being static, it lasts until
    /// it is set back.
    /// </summary>
    public static bool Refuses { get; set; }

    public static string Take()
    {
        var notes = string.Join(' ', Notes);
        Notes.Clear();
        return notes;
    }

    protected override void OnInit() => Notes.Add("init");
    protected override bool OnPreShow() => !Refuses;
    protected override void OnShow() => Notes.Add("show");
    protected override void OnPostShow() => Notes.Add("shown");
    protected override bool OnPreClose() => !Refuses;
    protected override void OnClose() => Notes.Add("close");
    protected override void OnPostClose() => Notes.Add("closed");
    protected override void OnShut() => Notes.Add("shut");
}

public sealed class FirstScreen : NotedWindow;

public sealed class SecondScreen : NotedWindow;
