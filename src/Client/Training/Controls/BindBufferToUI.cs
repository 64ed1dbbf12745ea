namespace Skarn.Client;

/// <summary>Shows a buffer of the hero while it works, and how much of its time is left.</summary>
public sealed class BindBufferToUI : Component, IBindPlayerData
{
    Buffer? m_Buffer;

    public string buffId = "";
    public Node? activeMark;
    public Image? leftTimeImage;

    public void BindPlayer(PlayerController player)
    {
        m_Buffer = player.GetBuffer(buffId);
        if (m_Buffer is not { } buffer) return;
        buffer.onActiveChange += ShowActive;
        ShowActive(buffer.active);
    }

    protected override void OnDestroyed() => m_Buffer?.onActiveChange -= ShowActive;

    void ShowActive(bool value) => activeMark?.Active = value;

    protected override void OnFrame()
    {
        if (m_Buffer) leftTimeImage?.fillAmount = m_Buffer.leftTimeRatio;
    }
}
