namespace Skarn.Client;

/// <summary>One buffer of the local player. Pressed, it explains itself.</summary>
public sealed class BuffItemElemnet : Component
{
    BufferConfig? m_buffer;

    /// <summary>Seconds.</summary>
    float m_life, m_addTime;

    public Image? iconImage;

    /// <summary>Covers the share of the buffer's life that has passed.</summary>
    public Image? lifeImage;
    public Label? amountText;

    protected override void OnCreated() => Get<Button>()?.onClick += () => TipWindow.ShowTip("buffer", Node, m_buffer);

    public void SetBuffer(BufferConfig buffer, float addTime)
    {
        (m_buffer, m_life, m_addTime) = (buffer, buffer.life * 0.001f, addTime);
        iconImage?.sprite = buffer.icon;
    }

    public void SetAddTime(float addTime) => m_addTime = addTime;

    public void SetAmount(int amount)
    {
        if (amountText is not { } label) return;
        label.Node.Active = amount > 1;
        label.text = amount.ToString();
    }

    public void OnUpdate(float curTime)
    {
        // What outlasts the battle does not run out.
        var lasts = m_life <= 0 || NetBattleInfo.Instance.battleRoomInfo?.battleTime < m_life;
        lifeImage?.fillAmount = lasts ? 0 : Math.Clamp((curTime - m_addTime) / m_life, 0, 1);
    }
}
