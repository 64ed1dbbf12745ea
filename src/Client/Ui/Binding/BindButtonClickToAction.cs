namespace Skarn.Client;

/// <summary>Makes the button beside it call a command of the view model.</summary>
public sealed class BindButtonClickToAction : KeyBinder
{
    string m_ID = "";
    BindAction? m_Action;

    protected override void OnCreated()
    {
        if (Get<Button>() is not { } button) return;
        button.interactable = true;
        button.onClick += () => m_Action?.Invoke(m_ID);
    }

    protected override void Leave() => m_Action = null;

    protected override void Pull(IBindableDataProvider provider) => (m_ID, m_Action) = (provider.GetString("ID"), provider.GetAction(key));
}
