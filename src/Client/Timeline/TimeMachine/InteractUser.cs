namespace Skarn.Client;

public interface IInteractHandler
{
    void Interact();
}

/// <summary>Remembers that a player has touched it, until somebody reacts.</summary>
public sealed class InteractUser : Component, IInteractHandler
{
    bool m_hasInteract;

    protected override void OnEnabled() => ResetInteract();

    public void Interact() => m_hasInteract = true;
    public bool CheckIfInteract() => m_hasInteract;
    public void ResetInteract() => m_hasInteract = false;
}
