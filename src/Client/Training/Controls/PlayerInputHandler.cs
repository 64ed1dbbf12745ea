/*
 * Carries what the controls ask for to the PlayerController on the same node. OnStarted fetches
 * the camera and subscribes the controller's methods; before that, calls such as Move reach none
 * of them. Sticks first turn their value into a direction with GetInputCameraDirection, which
 * gives zero as long as there is no camera.
 */
using System.Numerics;

namespace Skarn.Client;

/// <summary>What the controls tell the hero beside it. Sticks mean directions as the camera sees them.</summary>
public sealed class PlayerInputHandler : Component
{
    Camera? m_InputCamera;

    public event Action<Vector3>? moveInputPerformed;
    public event Action<Vector3>? aimInputPerformed;
    public event Action<bool>? startAimInputPerformed;
    public event Action<string>? skillBeginInputPerformed;
    public event Action<string>? skillEndInputPerformed;

    protected override void OnStarted()
    {
        m_InputCamera = TrainCamera.GetCamera();
        if (Get<PlayerController>() is not { } player) return;
        moveInputPerformed += player.OnMove;
        aimInputPerformed += player.OnAim;
        startAimInputPerformed += player.OnStartAim;
        skillBeginInputPerformed += player.OnSkillBegin;
        skillEndInputPerformed += player.OnSkillEnd;
    }

    /// <summary>Along the ground, always 1 long unless the stick rests.</summary>
    public Vector3 GetInputCameraDirection(Vector2 value)
    {
        if (Rocker.IsZero(value) || !m_InputCamera) return Vector3.Zero;
        // The stick's Y becomes depth. With the camera turned 90 degrees about the Y axis, (0, 1)
        // becomes (1, 0, 0). Dropping the height shortens the vector when the camera is tilted,
        // hence the Normalize below.
        var way = Vector3.Transform(new(value.X, 0, value.Y), m_InputCamera.Node.Rotation) with { Y = 0 };
        // A camera looking straight down can leave almost nothing on the ground, and normalizing a
        // zero vector would give NaN.
        return way.LengthSquared() < 1e-10f ? Vector3.Zero : Vector3.Normalize(way);
    }

    public void Move(Vector3 direction) => moveInputPerformed?.Invoke(direction);
    public void Aim(Vector3 direction) => aimInputPerformed?.Invoke(direction);
    public void StartAim(bool on) => startAimInputPerformed?.Invoke(on);
    public void BeginSkill(string id) => skillBeginInputPerformed?.Invoke(id);
    public void EndSkill(string id) => skillEndInputPerformed?.Invoke(id);
}
