using System.Numerics;

namespace Skarn.Client;

/// <summary>
/// Lets a skill be aimed as in battles, and used when its button is let go. Until the stick beside it is pulled out of the button, the
/// hero aims at the nearest foe; with a key also at the mouse, as soon as it moves. It comes after the stick's own aim, and before what
/// ends the aim.
/// </summary>
public sealed class SkillAim : Component, IBindPlayerData, IPointerDown, IPointerUp
{
    Rocker m_Rocker = null!;
    PlayerController? m_Player;
    Node? m_Mark;
    bool m_IsPress;

    /// <summary>Where the mouse was when the key went down; none for fingers.</summary>
    Vector2? m_MouseStart;

    public string skillId = "";

    /// <summary>How far he looks for foes.</summary>
    public float range = 900;

    /// <summary>Holds the button.</summary>
    public Key key;

    protected override void OnCreated() => m_Rocker = Get<Rocker>()!;
    protected override void OnEnabled() => Input.HoldWith(key, Node.Name);
    protected override void OnDisabled()
    {
        Input.HoldWith(key, "");
        Release();
    }

    public void BindPlayer(PlayerController player) => m_Player = player;

    public void OnPointerDown(PointerEvent pointer)
    {
        m_IsPress = true;
        m_MouseStart = pointer.Id == Input.TouchOf(key) ? Input.MousePosition : null;
        // A short tap ends before the next frame.
        Aim();
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        Release();
        if (m_Player) m_Player.inputHandler?.BeginSkill(skillId);
    }

    void Release()
    {
        m_IsPress = false;
        m_Mark?.Destroy();
        m_Mark = null;
    }

    protected override void OnFrame()
    {
        if (!m_IsPress) return;
        Aim();
        // It turns with him.
        if (m_Mark is null && m_Player && m_Player.GetSkill(skillId) is { canUse: true } skill) m_Mark = skill.aimMark?.Clone(skill.Node);
    }

    void Aim()
    {
        if (m_Player && m_Rocker.value.Length() <= 1) m_Player.inputHandler?.Aim(FindAim(m_Player.Node.Position));
    }

    Vector3 FindAim(Vector3 place)
    {
        var mouse = m_MouseStart == null ? place : FindGround(Input.MousePosition, place.Y) ?? place;
        var aim = m_MouseStart != null && m_MouseStart != Input.MousePosition ? mouse : FindFoe(place) ?? mouse;
        var way = (aim - place) with { Y = 0 };
        return way.LengthSquared() < 1 ? Vector3.Zero : Vector3.Normalize(way);
    }

    Vector3? FindFoe(Vector3 place) => EnemyManager.current?.enemies
        .Select(enemy => enemy.Node.Position)
        .Where(foe => Vector3.Distance(foe, place) < range)
        .OrderBy(foe => Vector3.Distance(foe, place))
        .Cast<Vector3?>()
        .FirstOrDefault();

    /// <summary>What lies under a point of the window.</summary>
    static Vector3? FindGround(Vector2 screen, float height)
    {
        if (TrainCamera.GetCamera() is not { } camera) return null;
        Vector3 near = camera.ScreenToWorld(new(screen, camera.Near)), far = camera.ScreenToWorld(new(screen, camera.Far));
        return near.Y <= far.Y ? null : Vector3.Lerp(near, far, (near.Y - height) / (near.Y - far.Y));
    }
}
