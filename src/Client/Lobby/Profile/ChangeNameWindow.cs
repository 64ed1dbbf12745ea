/*
 * Takes a new name, shows what it costs and sends it. OnShow notes the present name in m_Name;
 * m_Player then calls RefreshAttr at once and after each change of the name or the rename cards.
 * The sure button leads through OnChangeName, which checks the text, then the means to pay, and
 * only then calls Rename. The window stays open until RefreshAttr sees a name other than m_Name.
 * The price comes from the static fields of ChangeNameManager.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>Takes a new name. The first one has to be chosen: there is no way back then.</summary>
public sealed class ChangeNameWindow : Window
{
    readonly PlayerWatch m_Player;
    string m_Name = "";
    /// <summary>
    /// Kept so that the next refresh can stop a wait that is still running.
    /// </summary>
    Routine? m_Price;

    public Label title = null!, sureTipText = null!;
    public Label? tipsText;
    public Image? headIcon;
    public InputField inputField = null!;
    public Button sureBut = null!, cancelBut = null!;
    public Button? randomNameBut;
    /// <summary>After each check of what has been typed.</summary>
    public EventList onCheckErrorEvent = new(), onCheckTrueEvent = new();

    public ChangeNameWindow() => m_Player = new(RefreshAttr, PlayerAttr.name, CapitalName.rename);

    static string CurrentName => NetManager.Instance.netMainPlayer is { } player ? (string)player.QueryAttr(PlayerAttr.name) : "";

    protected override void OnInit()
    {
        inputField.submit = sureBut;
        inputField.onChanged += name => CheckName(name);
        randomNameBut?.onClick += () =>
        {
            inputField.text = "";
            inputField.Activate();
        };
        sureBut.onClick += OnChangeName;
        cancelBut.onClick += Close;
    }

    protected override void OnShow()
    {
        // Has to come before Begin, which calls RefreshAttr at once: with an outdated m_Name the
        // window would close as soon as it opened.
        m_Name = CurrentName;
        title.text = TextManager.GetText(m_Name == "" ? "Welcome" : "ChangeName");
        cancelBut.Node.Active = m_Name != "";
        headIcon?.sprite = PlayerIconDatabase.GetIcon(PlayerIconDatabase.GetCurIconIndex()) ?? headIcon.sprite;
        m_Player.Begin();
        inputField.text = "";
        CheckName("");
        inputField.Activate();
    }

    protected override void OnClose() => m_Player.End();

    void RefreshAttr(QxObject player)
    {
        // Opened with no name, the window closes when "Ann" arrives; while the name is still empty
        // or equal to m_Name, only the price text is renewed.
        if ((string)player.QueryAttr(PlayerAttr.name) is var name && name != "" && name != m_Name)
        {
            Close();
            return;
        }
        // An older wait could otherwise end after a card has arrived, and write the price over the
        // text for a free change.
        m_Price?.Stop();
        if ((long)player.QueryAttr(CapitalName.rename) < 1) m_Price = StartRoutine(WaitQuerRename());
        else sureTipText.text = TextManager.GetText(m_Name == "" ? "OK" : "reNameFree");
    }

    /// <summary>
    /// Waits only while a query is under way. If none was ever sent, m_isQueryOver is true from the
    /// start and the initial price of 100 gold is shown.
    /// </summary>
    Steps WaitQuerRename()
    {
        while (!ChangeNameManager.m_isQueryOver) yield return null;
        var currency = ChangeNameManager.ReNameType switch
        {
            CapitalType.gold => "gold",
            CapitalType.nobind => "dianquan",
            _ => "",
        };
        sureTipText.text = TextManager.GetText("reNameExpense", TextManager.GetText(currency), ChangeNameManager.ReNameValue);
    }

    bool CheckName(string name)
    {
        // Null stands for a good name. A result without a case of its own uses its enum name as
        // the text key.
        var problem = UtilFunc.CheckName(name) switch
        {
            UtilFunc.ChangeName.canUse => null,
            UtilFunc.ChangeName.isNull => "nameIsNull",
            UtilFunc.ChangeName.tooLong => "nameIsTooLong",
            var other => other.ToString(),
        };
        if (problem != null) tipsText?.text = TextManager.GetText(problem);
        (problem == null ? onCheckTrueEvent : onCheckErrorEvent).Raise();
        return problem == null;
    }

    void OnChangeName()
    {
        var name = inputField.text;
        // The text is checked first, so a bad name gives its tip without a message about money on
        // top.
        if (!CheckName(name) || !ChecReNameExpense()) return;
        if (name == CurrentName) PopInfoWindow.ShowInfo(TextManager.GetText("UpdateNameFailed"));
        else NetManager.Instance.Rename(CurrentName, name);
    }

    /// <summary>Whether the player can pay for it. A card for a new name comes before money.</summary>
    static bool ChecReNameExpense()
    {
        if (NetManager.Instance.netMainPlayer is not { } player) return false;
        if ((long)player.QueryAttr(CapitalName.rename) > 0) return true;
        // At a price of 100 gold and without a card, 100 gold is enough, while 99 leads to
        // "LackGold" and false.
        if ((long)player.QueryAttr(CapitalName.Get(ChangeNameManager.ReNameType)) >= ChangeNameManager.ReNameValue) return true;
        var lack = ChangeNameManager.ReNameType switch
        {
            CapitalType.gold => "LackGold",
            CapitalType.nobind => "LackNoBind",
            CapitalType.jewelPiece => "LackJewel",
            _ => null,
        };
        // For a currency not listed above the answer is still false, but no message appears.
        if (lack != null) PopInfoWindow.ShowInfo(TextManager.GetText(lack));
        return false;
    }
}
