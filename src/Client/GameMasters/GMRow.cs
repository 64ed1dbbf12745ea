namespace Skarn.Client;

/// <summary>A row of the game masters' lists: words, and what can be written or copied.</summary>
public sealed class GMRow : ListViewItem
{
    public Label label = null!;
    public InputField? input;

    public override float GetHeight() => input?.label is { wrap: true } text ? text.PreferredHeight(text.rect.width) + 16 : base.GetHeight();

    /// <summary>A word of the command that is being put together. Writing into it changes the node's name.</summary>
    public void ShowWord(Node node)
    {
        ShowName(node);
        input!.Node.Active = new GMParameter(node.Name).isEditable;
        input.SetSilently(new GMParameter(node.Name).value);
        input.onChanged += text =>
        {
            node.Name = new GMParameter(node.Name).Rename(text);
            ShowName(node);
        };
    }

    void ShowName(Node node)
    {
        var word = new GMParameter(node.Name);
        label.text = $"{word.meaning}:{word.value}";
    }
}
