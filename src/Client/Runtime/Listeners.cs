namespace Skarn.Client;

static class Listeners
{
    /// <summary>Calls the listeners of an event one by one: where one fails, the others still hear of it.</summary>
    public static void Call<T>(T? all, Action<T> call) where T : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(all))
        {
            try
            {
                call(listener);
            }
            catch (Exception e)
            {
                Logger.Exception(e);
            }
        }
    }
}
