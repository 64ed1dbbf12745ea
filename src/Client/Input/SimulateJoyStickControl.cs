using System.Numerics;

namespace Skarn.Client;

/// <summary>Lets keys pull the stick on the same node.</summary>
public sealed class SimulateJoyStickControl : Component
{
    JoyStickControl? joyStickControl;
    Vector2 m_lastDirection;

    public string horizontalAxis = "Horizontal";
    public string verticalAxis = "Vertical";

    static float GetAxis(string name) => name switch { "Horizontal" => Input.Horizontal, "Vertical" => Input.Vertical, _ => 0 };

    protected override void OnStarted() => joyStickControl = Get<JoyStickControl>();

    // Before all else in a frame: the player's model turns one frame sooner.
    protected override void OnEnabled() => GameLoop.Current.FrameBegan += Pull;
    protected override void OnDisabled() => GameLoop.Current.FrameBegan -= Pull;

    void Pull()
    {
        if (joyStickControl == null) return;
        var direction = new Vector2(GetAxis(horizontalAxis), GetAxis(verticalAxis));
        joyStickControl.ManualSetContentPosition(direction);
        if (m_lastDirection == Vector2.Zero && direction != Vector2.Zero) joyStickControl.ManualPointDown();
        if (m_lastDirection != Vector2.Zero && direction == Vector2.Zero) joyStickControl.ManulPointUp();
        m_lastDirection = direction;
    }
}
