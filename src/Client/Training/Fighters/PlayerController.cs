/*
 * Moves and turns a hero or foe and holds its skills, buffers and visuals. The events of
 * PlayerInputHandler end in the methods OnMove to OnSkillEnd: OnMove sets the velocity at once,
 * while the directions it and OnAim store are turned into a facing by Turn on each frame. Skills,
 * buffers and visuals are looked up by id or key, and a lookup gives null when there is no match.
 * Effects change the sums m_CantMove and m_AddAttack, and whatever adds to them has to take its
 * share back.
 */
using System.Numerics;

namespace Skarn.Client;

/// <summary>A hero or a foe of the training ground: how it moves, looks around and uses skills. Nothing of it leaves this client.</summary>
public sealed partial class PlayerController : Component
{
    [Authored]
    public sealed class Visual
    {
        public string key = "";
        public Node? gameObject;
        public float defaultScale = 1;
    }

    Body m_Rigidbody = null!;
    Quaternion m_TargetRotation;
    Vector3 m_MoveDirection, m_AimDirection;
    bool m_Aiming;
    /// <summary>
    /// A count and not a flag: after two AddCantMove calls, it takes two RemoveCantMove calls
    /// before he can move.
    /// </summary>
    int m_CantMove;
    float m_AddAttack;

    /// <summary>Colours the name.</summary>
    public int camp;
    public string displayName = "";
    public float attack = 1;

    /// <summary>Units each second.</summary>
    public float speed = 200;
    public List<Skill> skills = [];
    public List<Buffer> buffers = [];
    public List<Visual> visuals = [];

    /// <summary>It follows the float "Speed", and "BeHit" makes it flinch.</summary>
    public Animator? anim;

    public bool cantMove => m_CantMove > 0;
    public PlayerInputHandler? inputHandler => Get<PlayerInputHandler>();

    protected override void OnCreated()
    {
        m_Rigidbody = Node.GetOrAdd<Body>();
        m_TargetRotation = Node.Rotation;
        currentHealth = maxHealth;
        foreach (var skill in skills) skill.player = this;
    }

    // ---- what the player asks for

    public void OnMove(Vector3 direction)
    {
        // While he is held the request is dropped, and m_MoveDirection keeps its last value.
        if (cantMove) return;
        m_Rigidbody.Velocity = direction * speed;
        m_MoveDirection = direction;
        anim?.SetFloat("Speed", direction.Length());
    }

    public void OnAim(Vector3 direction) => m_AimDirection = direction;
    public void OnStartAim(bool on) => m_Aiming = on;

    protected override void OnFrame() => Turn();

    void Turn()
    {
        if (m_Rigidbody.Kinematic) return;
        // Aim wins only while aiming is on and has a direction; otherwise he looks where he walks.
        var direction = m_Aiming && m_AimDirection != Vector3.Zero ? m_AimDirection : m_MoveDirection;
        // Atan2 with X first measures from the Z axis: (0, 0, 1) gives 0 and (1, 0, 0) gives 90
        // degrees. Without a direction he keeps his rotation.
        m_TargetRotation = direction == Vector3.Zero ? Node.Rotation : Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(direction.X, direction.Z));
        Node.Rotation = m_TargetRotation;
    }

    public void OnSkillBegin(string id)
    {
        SkillManager.current?.Begin(id);
        // A short tap ends before the next frame could turn him.
        Turn();
        GetSkill(id)?.Begin(this);
    }

    public void OnSkillEnd(string id) => GetSkill(id)?.End();

    // ---- what he has

    public Skill? GetSkill(string id) => skills.Find(skill => skill.id == id);
    public Buffer? GetBuffer(string id) => buffers.Find(buffer => buffer.id == id);
    public Node? GetVisual(string id) => visuals.Find(visual => visual.key == id)?.gameObject;

    // ---- what effects do to him

    public void AddBuffer(string id) => GetBuffer(id)?.Active(this);

    public void SwitchBuffer(string id)
    {
        if (GetBuffer(id) is not { } buffer) return;
        if (buffer.active) buffer.Deactive();
        else buffer.Active(this);
    }

    public void AddCantMove() => ChangeCantMove(1);
    public void RemoveCantMove() => ChangeCantMove(-1);

    void ChangeCantMove(int by)
    {
        m_CantMove += by;
        // OnMove ignores requests from now on, even one to stop, so the velocity he already has
        // must be cleared here.
        if (cantMove) m_Rigidbody.Velocity = Vector3.Zero;
    }

    public void SetScale(float value)
    {
        // Starts from defaultScale and not from the present size, so calls do not add up: a
        // default of 1.5 with value 2 gives 3 each time.
        foreach (var visual in visuals) visual.gameObject?.LocalScale = new(visual.defaultScale * value);
    }

    public void AddAttack(float value) => m_AddAttack += value;
    /// <summary>
    /// The multiplier covers the bonus too: attack 10 with 5 added and mul 2 gives 30.
    /// </summary>
    public float GetAttack(float mul) => (attack + m_AddAttack) * mul;
}
