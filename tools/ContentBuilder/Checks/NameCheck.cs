namespace Skarn.ContentBuilder;

/// <summary>Texts that must be one of the names that something else gives. The place says where a missing name is to be added.</summary>
sealed class NameCheck(string kind, string place, Func<CheckedContent, IEnumerable<string>> names) : IContentCheck
{
    readonly List<(Type Owner, string Member)> _members = [];

    /// <summary>Another place where such a name is written; <typeparamref name="T"/> may be a base class.</summary>
    public NameCheck In<T>(params string[] members)
    {
        _members.AddRange(members.Select(static member => (typeof(T), member)));
        return this;
    }

    public IEnumerable<ContentError> Check(CheckedContent content)
    {
        var known = names(content).ToHashSet();
        // Content without any such name, as tests have it, leaves that table out.
        if (known.Count == 0) yield break;
        foreach (var text in content.Texts)
        {
            if (text.Text != "" && _members.Exists(member => text.Fills(member.Owner, member.Member)) && !known.Contains(text.Text))
                yield return text.Error($"the {kind} '{text.Text}' is not {place}");
        }
    }
}
