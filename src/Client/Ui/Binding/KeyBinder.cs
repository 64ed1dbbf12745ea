namespace Skarn.Client;

/// <summary>Follows a single value.</summary>
public abstract class KeyBinder : Binder
{
    public string key = "";

    public override bool CheckObserved(string key) => key == this.key;
}
