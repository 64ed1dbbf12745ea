namespace Skarn.Client;

/// <summary>Lets guides wait for its piece of UI and point at it, under the key that the view model says.</summary>
public sealed class BindStringValueToTrainTarget : KeyBinder
{
    string m_trainTargetKey = "";
    UIComponent? m_UIComponent;

    protected override void Pull(IBindableDataProvider provider) => SetTarget(provider.GetString(key));

    void SetTarget(string newKey)
    {
        if (newKey == m_trainTargetKey) return;
        if (m_trainTargetKey != "")
        {
            TrainManager.current?.RemoveTarget(m_trainTargetKey);
            // Also when both are destroyed by now.
            if (m_UIComponent is not null) RuntimeUIManager.RemoveUIComponent(m_trainTargetKey, m_UIComponent);
        }
        m_trainTargetKey = newKey;
        if (newKey == "") return;
        TrainManager.current?.AddTarget(newKey);
        m_UIComponent = Get<UIComponent>();
        RuntimeUIManager.AddUIComponent(newKey, m_UIComponent);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        SetTarget("");
    }
}
