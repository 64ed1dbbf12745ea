namespace Skarn.Client;

/// <summary>The player's own profile: who he is to others, and what he has fought.</summary>
public sealed class PersonalInformationWindow : Window
{
    const double PriceAge = 5 * 60;

    readonly PlayerWatch m_Player;
    string curSignature = "";

    public Image PlayerIcon = null!;
    public Button changeIconBtn = null!, ChangeNameButton = null!;
    public Label NameText = null!, LevelText = null!;
    public Label? praiseText;
    public InputField? DescInput;
    public MatchInfoForm matchInfoForm = null!;
    // Not built yet: players see their title, and choose another one.
    // Not built yet: players see their rank, how far the next one is, and the best they ever had.

    public PersonalInformationWindow() => m_Player = new(RefreshAttr, "iconIndex", "name", "level", "signature", "bePraisedTimes");

    protected override void OnInit()
    {
        changeIconBtn.onClick += OpenChangeIconWindow;
        ChangeNameButton.onClick += static () => ChangeNameManager.current?.ShowWindow();
        DescInput?.onEndEdit += ChangeSignature;
    }

    static void OpenChangeIconWindow() => WindowDatabase.ShowWindow<ChangeIconWindow>();

    protected override void OnShow()
    {
        if (Time.Now - ChangeNameManager.sendTime >= PriceAge) ChangeNameManager.current?.SendQueryRenameInfo();
        m_Player.Begin();
        matchInfoForm.RefresContent();
    }

    protected override void OnClose() => m_Player.End();

    void RefreshAttr(QxObject player)
    {
        PlayerIcon.AttrToIcon(player.QueryAttr("iconIndex"));
        NameText.text = TextManager.WithoutTags((string)player.QueryAttr("name"));
        LevelText.AttrToText(player.QueryAttr("level"));
        praiseText?.text = TextManager.GetText("bePraisedCount", (int)player.QueryAttr("bePraisedTimes"));
        // Only a new one: the player may be writing while something else changes.
        if ((string)player.QueryAttr("signature") is var signature && signature != curSignature) DescInput?.SetSilently(curSignature = signature);
    }

    void ChangeSignature(string text)
    {
        var problem = text == "" ? "signatureIsNull"
            : PlayerName.IsSignatureTooLong(text) ? "signatureIsTooLong"
            : UtilFunc.ShieldedWordExistJudgement(text) ? "hasShieldedWord"
            : null;
        if (problem != null)
        {
            PopInfoWindow.ShowInfo(TextManager.GetText(problem));
            DescInput!.SetSilently(curSignature);
            return;
        }
        NetManager.Instance.netMainPlayer?.AddAttrCallback("signature", OnChangesignature);
        NetManager.Instance.ChangeSignature(text);
    }

    /// <summary>It may come when the window is closed already.</summary>
    static void OnChangesignature(AttrCallbackPara para)
    {
        PopInfoWindow.ShowInfo(TextManager.GetText("changeSignatureSuccess"));
        NetManager.Instance.netMainPlayer?.RemoveAttrCallback("signature", OnChangesignature);
    }
}
