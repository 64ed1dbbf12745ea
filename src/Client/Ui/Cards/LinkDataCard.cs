namespace Skarn.Client;

/// <summary>The base of cards that show one kind of record.</summary>
public abstract class LinkDataCard<T> : BaseCard where T : BaseCardData
{
    protected T? data => GetData<T>();
}
