namespace Skarn.ContentBuilder;

/// <summary>Looks for one kind of fault that no reader notices, and that would fail in silence in the game. Add it to <see cref="ContentChecks.All"/>.</summary>
interface IContentCheck
{
    IEnumerable<ContentError> Check(CheckedContent content);
}
