using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Turns the local player with the <see cref="JoyStick"/> on the same node, and with the keys that pull it. It does not send moves.</summary>
public sealed class MoveButtonInputMove : Component
{
    /// <summary>The player keeps this far from walls.</summary>
    const int Margin = 25;

    readonly MoveInput m_input = new();
    readonly int[] m_adjustTryAngle = new int[3];
    JoyStick? m_joyStick;

    protected override void OnStarted()
    {
        m_joyStick = Get<JoyStick>();
        m_joyStick?.onDrag += HandleMove;
        m_joyStick?.onDragEnd += Stop;
    }

    protected override void OnFrame() => m_joyStick?.SetValue(new(Input.Horizontal, Input.Vertical));

    public void HandleMove(Vector2 value)
    {
        if (m_input.Begin(value) == null) return;
        var angle = JoyStick.GetAngle(value);
        if (AdjustAngle(angle, out var adjusted)) MoveInput.Turn(angle, adjusted);
        else Stop();
    }

    public void Stop() => m_input.Stop();

    /// <summary>The wanted heading, or an axis beside it, in which the player gets on; false when there is none.</summary>
    public bool AdjustAngle(int angle, out int adjusted)
    {
        adjusted = angle;
        if (SimClient.Instance?.mainPlayer is not { } player || VisualManager.LocalPlayerGameObject is not { } model) return false;
        var from = CollideManager.ToPoint(model.Position);
        var shape = player.collide;
        var candidates = FindCandidates(angle);
        var passes = 0;
        foreach (var candidate in candidates)
        {
            var probe = Point3.Translate(from, candidate, shape.radius);
            if (!CheckCollideTerrain(from, probe, shape.radius)) continue;
            passes++;
            // Who stands free goes in the first heading that the ground allows.
            if (!(passes == 1 && CollideManager.IsFree(shape, from)) && !CollideManager.IsFree(shape, probe)) continue;
            adjusted = candidate;
            return true;
        }
        return false;
    }

    ReadOnlySpan<int> FindCandidates(int angle)
    {
        var axis = angle / 90 * 90;
        var next = (axis + 90) % 360;
        (m_adjustTryAngle[0], m_adjustTryAngle[1], m_adjustTryAngle[2]) = (angle, axis, next);
        if (angle != axis) return m_adjustTryAngle;
        m_adjustTryAngle[1] = next;
        return m_adjustTryAngle.AsSpan(0, 2);
    }

    public static bool CheckCollideTerrain(Point3 from, Point3 probe, int radius) =>
        NetBattleManager.Instance.simSceneInfo is { } ground && ground.TraceMove(radius, from, probe, out _) && ground.IsLocationValid(probe.x, probe.z, radius + Margin, out _)
        && CollideManager.IsUnbarred(from, probe, radius + Margin);

    public static bool CheckCollideObject(ISimCollide shape) => CollideManager.CheckCollideObject(shape, checkPlayer: false);

    /// <summary>Whether the player gets on in exactly that heading.</summary>
    public static bool CanForward(int angle)
    {
        if (SimClient.Instance?.mainPlayer is not { } player || VisualManager.LocalPlayerGameObject is not { } model) return false;
        var from = CollideManager.ToPoint(model.Position);
        var probe = Point3.Translate(from, angle, player.collide.radius);
        return CheckCollideTerrain(from, probe, player.collide.radius) && CollideManager.IsFree(player.collide, probe);
    }

    /// <summary>The heading, or the axis that it is near to, in which the ground is open two steps ahead.</summary>
    public static bool AdjustRegularAngle(int angle, out int adjusted)
    {
        adjusted = angle;
        if (SimClient.Instance?.mainPlayer is not { } player || VisualManager.LocalPlayerGameObject is not { } model) return false;
        var from = CollideManager.ToPoint(model.Position);
        foreach (var candidate in (ReadOnlySpan<int>)[angle, (angle + 30) / 90 * 90])
        {
            if (!CheckCollideTerrain(from, Point3.Translate(from, candidate, player.collide.radius * 2), player.collide.radius)) continue;
            adjusted = candidate;
            return true;
        }
        return false;
    }
}
