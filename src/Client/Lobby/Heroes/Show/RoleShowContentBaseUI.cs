namespace Skarn.Client;

/// <summary>A part of a hero's panel that follows which hero is shown.</summary>
public abstract class RoleShowContentBaseUI : Component
{
    public Rect rectTransform => Node.GetOrAdd<Rect>();

    public abstract void RefreshRole(int roleIndex);
    public abstract void RefreshSkin(int roleIndex, int skinIndex);
    public abstract void Close();
    public abstract void Show();
}
