namespace Skarn.Client;

/// <summary>Lets guides wait for its piece of UI and point at it, under the key that the view model says.</summary>
public sealed class BindStringValueToTrainTarget : KeyBinder
{
    string m_trainTargetKey = "";

    protected override void Pull(IBindableDataProvider provider) => SetTarget(provider.GetString(key));

    void SetTarget(string newKey)
    {
        if (newKey == m_trainTargetKey) return;
        var component = Get<UIComponent>();
        if (m_trainTargetKey != "")
        {
            TrainManager.current?.RemoveTarget(m_trainTargetKey);
            if (component) RuntimeUIManager.RemoveUIComponent(m_trainTargetKey, component);
        }
        m_trainTargetKey = newKey;
        if (newKey == "") return;
        TrainManager.current?.AddTarget(newKey);
        RuntimeUIManager.AddUIComponent(newKey, component);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        SetTarget("");
    }
}
