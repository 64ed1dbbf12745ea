namespace Skarn.Client;

/// <summary>A piece of UI that shows values of a view model.</summary>
public interface IBindableDataSource
{
    void Bind(IBindableDataProvider? provider);
    /// <summary>Something that it shows has changed.</summary>
    void OnChange();
    /// <summary>Whether it shows this value.</summary>
    bool CheckObserved(string key);
}
