namespace Skarn.Client;

public static class BindableDataExtension
{
    /// <summary>Hands a view model to everything on a node and below that can show values of one.</summary>
    public static void BindDataToGameObject(this IBindableDataProvider? provider, Node target) => provider.BindTo(target.SourcesBelow());

    internal static void BindTo(this IBindableDataProvider? provider, List<IBindableDataSource> sources)
    {
        foreach (var source in sources)
            // A list among them has thrown its former rows away by now.
            if (source is not Component component || component) source.Bind(provider);
    }

    /// <summary>Own ones first. Below a <see cref="BindObjectFromKey"/> all follow the view model that it finds.</summary>
    internal static List<IBindableDataSource> SourcesBelow(this Node node, BindObjectFromKey? except = null)
    {
        List<IBindableDataSource> found = [];
        Collect(node);
        return found;

        void Collect(Node from)
        {
            if (!from) return;
            if (from.Get<BindObjectFromKey>() is { } inner && inner != except)
            {
                found.Add(inner);
                return;
            }
            foreach (var component in from.Components)
                if (component is IBindableDataSource source && component && component != except) found.Add(source);
            foreach (var child in from.Children) Collect(child);
        }
    }
}
