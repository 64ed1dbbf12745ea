using static Skarn.Client.TurntableManager;

namespace Skarn.Client;

/// <summary>A wheel of fortune for the start wait.</summary>
public sealed class TurntableWindow : Window
{
    /// <summary>As far as the window knows.</summary>
    TurntableState curState;
    /// <summary>The tilt at which the wheel rests.</summary>
    float eulerAngleX, eulerAngleY;

    /// <summary>Its sectors lie against the clock from the top, as large as the buffers' shares.</summary>
    public Rect turntable = null!;
    public Label tipText = null!;

    /// <summary>The template spins the wheel between the first two, and has something for the moment when it stands.</summary>
    public EventList startTurnAround = new(), endTurnAround = new(), showEffect = new();

    protected override void OnInit() => (eulerAngleX, eulerAngleY) = (turntable.Node.LocalAngles.X, turntable.Node.LocalAngles.Y);

    protected override void OnShow() => tipText.Enabled = false;

    protected override void OnClose()
    {
        SetAngle(0);
        tipText.text = "";
    }

    public void ChangeTurntableState(TurntableState state)
    {
        if (state == curState) return;
        switch (curState)
        {
            case TurntableState.TurnAround:
                endTurnAround.Raise();
                break;
            case TurntableState.LastLap:
                SetAngle(TargetAngle);
                break;
        }
        curState = state;
        switch (state)
        {
            case TurntableState.TurnAround:
                startTurnAround.Raise();
                break;
            case TurntableState.Effect:
                showEffect.Raise();
                tipText.text = GetTipStr();
                tipText.Enabled = true;
                break;
        }
    }

    public void SetAngle(float angle) => turntable.Node.LocalAngles = new(eulerAngleX, eulerAngleY, -angle);
}
