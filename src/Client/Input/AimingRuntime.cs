using System.Numerics;

namespace Skarn.Client;

/// <summary>Where the local player aims. All directions lie on the ground, 1 long or zero.</summary>
public static class AimingRuntime
{
    const float Shortest = 0.00001f;

    static AimingRuntime() => Application.Ended += static () =>
    {
        m_LocalPlayerLockAimRotate = false;
        m_LocalPlayerAimDir = m_AutoAimDirection = m_AimingLineDirection = Vector3.Zero;
    };

    /// <summary>The player's model looks where the player aims.</summary>
    public static bool m_LocalPlayerLockAimRotate { get; private set; }
    public static Vector3 m_LocalPlayerAimDir { get; private set; }

    /// <summary>Toward the enemy that was chosen for the player; zero without one.</summary>
    public static Vector3 m_AutoAimDirection { get; private set; }

    /// <summary>Where the indicator points.</summary>
    public static Vector3 m_AimingLineDirection { get; private set; }

    public static bool autoAimEnable => GameSetting.enableAutoAim;
    public static bool hasAutoAimDirection => autoAimEnable && m_AutoAimDirection != Vector3.Zero;

    /// <summary>Degrees from 0 to 360.</summary>
    public static float aimingLineAngle
    {
        get
        {
            var angle = MathF.Atan2(m_AimingLineDirection.X, m_AimingLineDirection.Z) * 180 / MathF.PI;
            return angle < 0 ? angle + 360 : angle;
        }
    }

    public static Vector2 aimingLineTargetDir => new(m_AimingLineDirection.X, m_AimingLineDirection.Z);

    public static void SetLocalPlayerAimDirection(Vector3 dir) => m_LocalPlayerAimDir = m_AimingLineDirection = OnGround(dir);
    public static void SetAutoAimDirection(Vector3 dir) => m_AutoAimDirection = m_AimingLineDirection = OnGround(dir);
    public static void ClearAutoAimDirection() => m_AutoAimDirection = Vector3.Zero;
    public static void SetLocalPlayerLockAimRotate(bool locked) => m_LocalPlayerLockAimRotate = locked;

    internal static Vector3 OnGround(Vector3 dir)
    {
        dir.Y = 0;
        var length = dir.Length();
        return length > Shortest ? dir / length : Vector3.Zero;
    }
}
