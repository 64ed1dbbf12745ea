/*
 * Shows the player's attributes, signature, account state and past battles. OnShow first asks for
 * the price of a new name if the last request is too old, then starts m_Player, whose RefreshAttr
 * fills the texts at once and again after each change. The account button and the battle list are
 * set once per showing. A signature typed here goes through ChangeSignature, which either restores
 * the old text or sends the new one, and OnChangesignature reports when the attribute has changed.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>The player's own profile: who he is to others, and what he has fought.</summary>
public sealed class PersonalInformationWindow : Window
{
    /// <summary>
    /// How old the last request may be before the price is asked for again, in the unit of
    /// Time.Now.
    /// </summary>
    const double PriceAge = 5 * 60;

    readonly PersonalInformationWindowData m_WindowData = new();
    readonly PlayerWatch m_Player;
    /// <summary>
    /// The signature last taken from the player object. RefreshAttr compares with it, and a refused
    /// text is replaced by it.
    /// </summary>
    string curSignature = "";

    public Image PlayerIcon = null!;
    public Button changeIconBtn = null!, ChangeNameButton = null!;
    public Label NameText = null!, LevelText = null!;
    public Label? praiseText;
    public InputField? DescInput;
    public MatchInfoForm matchInfoForm = null!;
    /// <summary>Lets a player come back to his account from everywhere, until it is shown instead that he can.</summary>
    public Button authenticateBtn = null!;
    public Label authenticateText = null!;
    public Node authenticateObj = null!;
    public Button titleBtn = null!;
    public Label titleText = null!;
    public TitleShowUI titleUI = null!;

    public PersonalInformationWindow() => m_Player = new(
        RefreshAttr, PlayerAttr.iconIndex, PlayerAttr.name, PlayerAttr.level, PlayerAttr.signature, PlayerAttr.bePraisedTimes, PlayerAttr.displayTitle);

    protected override void OnInit()
    {
        changeIconBtn.onClick += OpenChangeIconWindow;
        ChangeNameButton.onClick += static () => ChangeNameManager.current?.ShowWindow();
        titleBtn.onClick += titleUI.Show;
        DescInput?.onEndEdit += text => ChangeSignature(text);
        authenticateBtn.onClick += OnBtnAccountManageBtnClicked;
        m_WindowData.BindDataToGameObject(Node);
    }

    static void OpenChangeIconWindow() => WindowDatabase.ShowWindow<ChangeIconWindow>();

    protected override void OnShow()
    {
        // Asked at 1000, the price is not asked for again at 1299, but is at 1300. As sendTime
        // starts at double.MinValue, the first showing always gets through.
        if (Time.Now - ChangeNameManager.sendTime >= PriceAge) ChangeNameManager.current?.SendQueryRenameInfo();
        m_Player.Begin();
        m_WindowData.OnShow();
        CheckAccountBtn();
        matchInfoForm.RefresContent();
    }

    protected override void OnClose()
    {
        // Belongs to Begin in OnShow: without it each showing would add one more handler to
        // onNetStatusChanged, and a closed window would still be refreshed.
        m_Player.End();
        m_WindowData.OnClose();
    }

    void RefreshAttr(QxObject player)
    {
        PlayerIcon.AttrToIcon(player.QueryAttr(PlayerAttr.iconIndex));
        NameText.text = TextManager.WithoutTags((string)player.QueryAttr(PlayerAttr.name));
        LevelText.AttrToText(player.QueryAttr(PlayerAttr.level));
        // A missing or empty title name falls back to the text for having none.
        titleText.text = TitleDatabase.GetTitleName((int)player.QueryAttr(PlayerAttr.displayTitle)) is { Length: > 0 } title ? title : TextManager.GetText("NoDisplayTitle");
        praiseText?.text = TextManager.GetText("bePraisedCount", (int)player.QueryAttr(PlayerAttr.bePraisedTimes));
        // Only a new one: the player may be writing while something else changes.
        if ((string)player.QueryAttr(PlayerAttr.signature) is var signature && signature != curSignature) DescInput?.SetSilently(curSignature = signature);
    }

    /// <summary>False for what others should not read.</summary>
    bool ChangeSignature(string text)
    {
        // The first problem found decides the message. An empty text is refused, so a signature
        // can be replaced here but not removed.
        var problem = text == "" ? "signatureIsNull"
            : PlayerName.IsSignatureTooLong(text) ? "signatureIsTooLong"
            : UtilFunc.ShieldedWordExistJudgement(text) ? "hasShieldedWord"
            : null;
        if (problem != null)
        {
            PopInfoWindow.ShowInfo(TextManager.GetText(problem));
            // DescInput cannot be null here: the calls come from its own event and from SaveDesc,
            // which tests it first.
            DescInput!.SetSilently(curSignature);
            return false;
        }
        // Registered before the request goes out, so that the change cannot be missed. The handler
        // is static and therefore does not keep a closed window in memory.
        NetManager.Instance.netMainPlayer?.AddAttrCallback(PlayerAttr.signature, OnChangesignature);
        NetManager.Instance.ChangeSignature(text);
        return true;
    }

    /// <summary>For a button of the template.</summary>
    public void SaveDesc()
    {
        // True means only that the text was sent, so this message does not wait for the one in
        // OnChangesignature.
        if (DescInput && ChangeSignature(DescInput.text)) PopInfoWindow.ShowInfo(TextManager.GetText("SaveSignature"));
    }

    /// <summary>It may come when the window is closed already.</summary>
    static void OnChangesignature(AttrCallbackPara para)
    {
        PopInfoWindow.ShowInfo(TextManager.GetText("changeSignatureSuccess"));
        // Takes itself off after reporting, so that it does not go on announcing later changes of
        // the signature.
        NetManager.Instance.netMainPlayer?.RemoveAttrCallback(PlayerAttr.signature, OnChangesignature);
    }

    // ---- the account

    void CheckAccountBtn()
    {
        // Decided before loginInfo is read: with a lobby entry, neither the button nor its
        // replacement is shown.
        if (LoginWindow.lobbyEntry != null)
        {
            // It belongs to the command line.
            authenticateBtn.Node.Active = authenticateObj.Active = false;
            return;
        }
        var type = LoginManager.Instance.loginInfo.loginType;
        // Someone logged in by smscode is offered a password and, outside "tezar", keeps the
        // button; with a password or channel login authenticateObj takes its place.
        authenticateText.text = TextManager.GetText(type == LoginManager.LoginType.smscode ? "personalInfo_setPassword" : "personalInfo_accountUP");
        // Players of "tezar" have a password from the start, and change it before they log in.
        IsAuthenticate(type is LoginManager.LoginType.password or LoginManager.LoginType.channel || GameManager.Instance.IsEdition("tezar"));
    }

    void IsAuthenticate(bool isSetUp)
    {
        // Exactly one of the two is visible. The account forms also receive this method, so they
        // can switch the display while this window is open.
        authenticateBtn.Node.Active = !isSetUp;
        authenticateObj.Active = isSetUp;
    }

    void OnBtnAccountManageBtnClicked()
    {
        var login = LoginManager.Instance.loginInfo;
        // These two login types go to the password form, with an empty text if no phone is known;
        // the others go to the form for binding a phone.
        if (login.loginType is LoginManager.LoginType.smscode or LoginManager.LoginType.password)
            WindowDatabase.ShowWindow<EditPasswordForm>(form => form.Show(login.phone ?? "", IsAuthenticate));
        else
            WindowDatabase.ShowWindow<BindPhoneForm>(form => form.Show(IsAuthenticate));
    }
}
