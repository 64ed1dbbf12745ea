namespace Skarn.Client;

/// <summary>The chosen hero on the island of the home, as long as its stage is up.</summary>
public sealed class HomeHero : Component
{
    public const string StageName = "home_stage";

    public RoleShow show = null!;

    Routine? m_load;

    protected override void OnEnabled()
    {
        RoleSelectManager.roleSelectChanged += Show;
        m_load = StartRoutine(Wake());
    }

    /// <summary>Of the stage this is the first part to wake. A hero who is there already would begin before what moves him, and stand still.</summary>
    Steps Wake()
    {
        yield return null;
        m_load = null;
        Show(RoleSelectManager.roleIndex, RoleSelectManager.skinIndex);
    }

    protected override void OnDisabled() => RoleSelectManager.roleSelectChanged -= Show;

    void Show(int role, int skin)
    {
        m_load?.Stop();
        m_load = StartRoutine(RoleShowManager.LoadRoleShowSkinPrefab(role, skin < 1 ? RoleSelectManager.GetWornSkin(role) : skin, model =>
        {
            if (model is not null) show.Play(model, show.Node);
        }));
    }
}
