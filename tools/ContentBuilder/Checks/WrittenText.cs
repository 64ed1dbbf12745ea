namespace Skarn.ContentBuilder;

/// <summary>One text as an author wrote it, and the member of a class that it fills.</summary>
sealed record WrittenText(string Path, int Line, Type Owner, string Member, string Text)
{
    public bool Fills(Type owner, string member) => Member == member && Owner.IsAssignableTo(owner);

    public ContentError Error(string message) => new(Path, Line, message);
}
