namespace Skarn.Client;

public static class BindableDataExtension
{
    /// <summary>Hands a view model to everything on a node and below that can show values of one.</summary>
    public static void BindDataToGameObject(this IBindableDataProvider? provider, Node target)
    {
        foreach (var source in target.GetAllBelow<IBindableDataSource>(includeInactive: true)) source.Bind(provider);
    }
}
