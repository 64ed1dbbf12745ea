/*
 * Forwards one axis of the scroll position to the view model and reads nothing back.
 */
namespace Skarn.Client;

/// <summary>Tells how far the list beside it is scrolled.</summary>
public sealed class ModelFloatValueFromScrollRect : Component, IBindableDataSource
{
    IBindableDataProvider? m_Provider;

    public string key = "";
    public bool isHorizontal = true;

    /// <summary>
    /// Reads m_Provider at each event, so binding anew needs no new subscription.
    /// </summary>
    protected override void OnCreated() => Get<ScrollView>()?.onChanged += position => m_Provider?.SetFloat(key, isHorizontal ? position.X : position.Y);

    public void Bind(IBindableDataProvider? provider) => m_Provider = provider;
    public void OnChange() { }
    public bool CheckObserved(string key) => false;
}
