namespace Skarn.Client;

/// <summary>The back key does what the button beside it does, such as closing a window, unless something lies over the button.</summary>
public sealed class BackKeyControl : Component
{
    static readonly List<BackKeyControl> s_Shown = [];

    protected override void OnEnabled() => s_Shown.Add(this);
    protected override void OnDisabled() => s_Shown.Remove(this);

    bool CanPress => Node.Get<Button>() is { interactable: true } && Node.Get<Rect>() is { } rect
        && Pointer.Hit(rect.screenCenter) is { } hit && hit.GetAbove<Button>()?.Node == Node;

    /// <summary>False when no button on the screen waits for the key.</summary>
    public static bool Press()
    {
        if (s_Shown.FindLast(static control => control.CanPress) is not { } top) return false;
        top.Node.Get<Button>()!.Click();
        return true;
    }
}
