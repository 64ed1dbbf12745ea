namespace Skarn.Client;

/// <summary>A hero that can be chosen, or one of its skins.</summary>
public sealed class HeroCard : Component
{
    public Button button = null!;
    public Image picture = null!;
    public Label? heroName;
    /// <summary>Shown on the chosen one.</summary>
    public Node ring = null!, check = null!;
    /// <summary>Shown on one that the player does not own.</summary>
    public Node? locked;

    public int hero { get; private set; }
    public int skin { get; private set; }

    public void Show(int role, int skin)
    {
        (hero, this.skin) = (role, skin);
        picture.sprite = RoleIconDatabase.GetHeadIcon(role, skin);
        heroName?.text = RoleNameDatabase.GetRoleSkinName(role, skin);
    }

    public void Lock()
    {
        locked?.Active = true;
        picture.color = Color.White with { A = 0.5f };
        button.interactable = false;
    }

    public void SetChosen(bool chosen) => ring.Active = check.Active = chosen;
}
