namespace Skarn.Client;

/// <summary>What binders have in common that make a piece of UI for each view model that they find.</summary>
public abstract class ObjectBinder : KeyBinder
{
    /// <summary>What is copied: a template, or a part of the window that is switched off.</summary>
    public Node? prefab;

    // All was made when it was bound, awake or not.
    protected override void OnCreated() { }

    protected static Node Make(Node prefab, Node parent, IBindableDataProvider element)
    {
        var made = prefab.Clone(parent);
        made.Active = true;
        element.BindDataToGameObject(made);
        return made;
    }

    /// <summary>Whatever is there, but for what the next ones are copied from.</summary>
    protected void Clear(Node parent)
    {
        foreach (var child in parent.Children.ToArray())
            if (!IsPrefab(child)) Remove(child);
    }

    protected static void Remove(Node? made)
    {
        if (!made) return;
        // The next one is there already: both would be seen until the frame ends.
        made.Active = false;
        made.Destroy();
    }

    protected virtual bool IsPrefab(Node node) => node == prefab;
}
