namespace Skarn.Client;

/// <summary>What the chosen talent does, and the buttons to raise it and to take all back.</summary>
[FindsControls]
public sealed class TalentOperateUI : Component
{
    TalentItem? m_item;

    public Image iconImage = null!;
    public Image? levelImage;
    public Label nameText = null!, descText = null!, levelDescText = null!;
    public Button activeButton = null!, washPointButton = null!;
    public Label buttonText = null!, hasTalentText = null!, tipText = null!;

    /// <summary>Seconds for which all can be taken back only once.</summary>
    public float countDown = 5;

    // Keys of texts.
    public string levelFormatText = "({0}/{1})";
    [TextKey] public string hasTalentString = "", activeString = "激活", tipString = "升级获得天赋点";

    public EventList<TalentItem> onActiveClick = new();
    public EventList onSureWashClick = new();

    protected override void OnCreated()
    {
        foreach (var graphic in (Graphic[])[iconImage, nameText, descText, levelDescText]) graphic.touchable = false;
        activeButton.onClick += () =>
        {
            if (m_item != null) onActiveClick.Raise(m_item);
        };
        washPointButton.onClick += () =>
            MessageBox.Show(OnAnswer, TextManager.GetText("重置天赋点"), TextManager.GetText("是否重置天赋点"), MessageBoxButtons.OKCancel);
        buttonText.text = TextManager.GetText(activeString);
        tipText.text = TextManager.GetText(tipString);
    }

    void OnAnswer(DialogResult answer)
    {
        if (answer == DialogResult.OK) onSureWashClick.Raise();
    }

    public void RefreshHasTalent(int value) => hasTalentText.text = TextManager.GetText(hasTalentString, value);

    public void Refresh(TalentItem? item)
    {
        if (item == null) return;
        m_item = item;
        var config = item.config;
        iconImage.sprite = config.activeIcon;
        iconImage.effect = item.level < 1 ? FlatEffect.Gray : FlatEffect.None;
        levelImage?.fillAmount = (float)item.level / Math.Max(config.maxLevel, 1);
        nameText.text = TextManager.GetText(config.text);
        if (config.maxLevel > 1) nameText.text += " " + TextManager.GetText(levelFormatText, item.level, config.maxLevel);
        descText.text = TextManager.GetText(config.desc);
        levelDescText.text = config.levelDescKey == "" ? "" : TextManager.GetText($"{config.levelDescKey}_{item.level}");
        activeButton.interactable = item.canActive;
    }
}
