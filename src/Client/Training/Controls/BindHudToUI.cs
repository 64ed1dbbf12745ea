/*
 * Keeps a panel in step with one PlayerController and turned like the training camera. OnStarted
 * sets the name, the colour and the bar's marks, which are not touched again. Refresh, then run
 * after each frame, compares the player with the values last shown and writes only what differs.
 */
namespace Skarn.Client;

/// <summary>Name, level and health over a hero or foe of the training ground.</summary>
public sealed class BindHudToUI : Component
{
    Camera? m_Camera;
    /// <summary>
    /// No level is -1, so the first Refresh writes the text.
    /// </summary>
    int m_Level = -1;
    float m_Exp = -1, m_Hp = -1, m_MaxHp = -1;

    public PlayerController? m_Player;
    public Label? nameText, levelText;
    public Image? expImage;
    public HpBar? hpBar;

    /// <summary>Played at each new level.</summary>
    public Director? upgradePlayable;
    public float markPerValue = 20;

    /// <summary>For the camp 0, and for all others.</summary>
    public Color color0 = Color.White, color1 = Color.White;

    protected override void OnStarted()
    {
        if (!m_Player)
        {
            Node.Destroy();
            return;
        }
        m_Camera = TrainCamera.GetCamera();
        var color = m_Player.camp == 0 ? color0 : color1;
        nameText?.text = TextManager.GetText(m_Player.displayName);
        nameText?.color = color;
        hpBar?.shield = 0;
        hpBar?.markPerValue = markPerValue;
        hpBar?.SetHpColor(color);
        Refresh();
    }

    protected override void OnAfterFrame()
    {
        if (!m_Player) return;
        // Must be read before Refresh, which overwrites m_Level. A level of -1 means nothing was
        // shown yet, and that is no upgrade.
        var isUpgraded = m_Level >= 0 && m_Player.level != m_Level;
        Refresh();
        if (isUpgraded) upgradePlayable?.Play();
        if (m_Camera) Node.Rotation = m_Camera.Node.Rotation;
    }

    void Refresh()
    {
        var player = m_Player!;
        if (player.level != m_Level) levelText?.text = (m_Level = player.level).ToString();
        if (player.expRatio != m_Exp) expImage?.fillAmount = m_Exp = player.expRatio;
        // A change of either value writes both to the bar.
        if (player.currentHealth == m_Hp && player.maxHealth == m_MaxHp) return;
        hpBar?.hp = m_Hp = player.currentHealth;
        hpBar?.maxHp = m_MaxHp = player.maxHealth;
    }
}
