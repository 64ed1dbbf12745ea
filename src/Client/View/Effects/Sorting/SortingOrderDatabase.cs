namespace Skarn.Client;

/// <summary>Gives everything that is drawn alike one place in the order, so that it is drawn together.</summary>
public static class SortingOrderDatabase
{
    static readonly Dictionary<string, int> sortingOrders = [];

    static SortingOrderDatabase() => Application.Ended += sortingOrders.Clear;

    /// <summary>In the order in which keys are first asked for.</summary>
    public static int GetSortingOrder(string key)
    {
        if (!sortingOrders.TryGetValue(key, out var order)) sortingOrders[key] = order = sortingOrders.Count;
        return order;
    }
}
