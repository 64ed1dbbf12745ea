/*
 * Shows, hides and turns one indicator when called; m_isShow guards this, so a repeated Show or
 * Close does nothing and a hidden icon does not turn.
 */
using System.Numerics;

namespace Skarn.Client;

/// <summary>One busy indicator: a turning picture with a text.</summary>
public sealed class WaitingBoxUI : Component
{
    const float DegreesPerSecond = -180;

    bool m_isShow;

    public Label? Message;
    public Image? WaitingIcon;

    public bool IsShow => m_isShow;

    public string Text
    {
        get => Message ? Message.text : "";
        set
        {
            if (!Message) return;
            Message.text = value;
            if (value != "") Message.Node.Active = true;
        }
    }

    public void Show()
    {
        if (!m_isShow) Node.Active = m_isShow = true;
    }

    public void Close()
    {
        if (m_isShow) Node.Active = m_isShow = false;
    }

    public void RotateIcon()
    {
        // Scaled by the elapsed time and converted to radians: at a Delta of 0.02 one call turns
        // the icon by -3.6 degrees.
        if (m_isShow && WaitingIcon) WaitingIcon.Node.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitZ, DegreesPerSecond * Time.Delta * MathF.PI / 180);
    }
}
