/*
 * Lets a logged-in player pick a server and hands the choice to an IGameEntry, which does the
 * entering. Show must run first, as it stores the account, token, entry and cancel action that the
 * rest relies on. Show and ChooseServer both load the server list anew through GetWorlds and lead
 * to SelectServer, which enables entering and asks for the player's name on that server.
 */
using Skarn.Net;
using WorldInfo = Skarn.Client.GetWorldResponse.WorldInfo;

namespace Skarn.Client;

/// <summary>Who has logged in is shown on which server he plays, and enters it. Nothing enters by itself.</summary>
public sealed class EntryGameForm : LoginForm
{
    /// <summary>
    /// Seconds during which further presses of the enter button are ignored.
    /// </summary>
    const float Pause = 2;

    Action OnCancel = null!;
    IGameEntry m_Entry = null!;
    List<WorldInfo> mWorldInfos = [];
    string mSelectedServer = "", mSelectedServerName = "", mAccUid = "", mToken = "";
    bool isCountDown;

    public Label? title, textServerName, textNeedVersion, lblNickName;
    public Button btnSelectServer = null!, btnEntryGame = null!, btnSelectAccount = null!;
    /// <summary>Shown where there is a choice.</summary>
    public Node? change;
    public SelectServerForm formSelectServer = null!;

    protected override void OnCreated()
    {
        btnSelectServer.onClick += ChooseServer;
        btnEntryGame.onClick += EntryGame;
        btnSelectAccount.onClick += () =>
        {
            // Else its service would log the same player in again.
            if (GameManager.Instance.briskoManager is { } brisko && brisko) brisko.Logout(GoBack);
            else GoBack();
        };
    }

    void GoBack()
    {
        Hide();
        OnCancel();
    }

    /// <summary>
    /// Entering is possible again whenever the form appears, whatever became of an earlier
    /// countdown.
    /// </summary>
    protected override void OnEnabled() => isCountDown = false;

    public void Show(string accUid, string token, Action onCancel, IGameEntry? entry = null)
    {
        // Without an entry from the caller, the form's own manager supplies the last server and
        // the version text, and does the entering.
        m_Entry = entry ?? manager;
        (mAccUid, mToken, OnCancel) = (accUid, token, onCancel);
        mSelectedServer = "";
        Node.Active = true;
        formSelectServer.Hide();
        // Those of an earlier player.
        ShowNickName("");
        textServerName?.text = "";
        // Stays off until SelectServer runs, so nobody can enter with the empty server id set
        // above.
        btnEntryGame.interactable = false;
        GetWorlds(() =>
        {
            var last = m_Entry.GetLastServer(accUid);
            // The last server comes first, then a recommended one, then the first in the list. If
            // the last was "5" and the list has only "1" and a recommended "2", "2" is taken. An
            // empty list gives null.
            var world = mWorldInfos.Find(world => world.id == last) ?? mWorldInfos.Find(static world => world.recommended) ?? mWorldInfos.FirstOrDefault();
            if (world != null) SelectServer(world);
            else Tell("NoServer");
        });
    }

    void GetWorlds(Action onSucceeded) => WebGameApiManager.Instance.GetWorld(Waiting<GetWorldResponse>(answer =>
    {
        // Also after a failure: asking again is the way on.
        SetCanSelectServer(true);
        // Any res but 0 is a failure: the former list stays and onSucceeded is not called.
        if (answer.res != 0)
        {
            Tell(TextManager.GetText("GetWorldFailed") + TextManager.GetText(answer.msg ?? ""));
            return;
        }
        mWorldInfos = answer.items;
        onSucceeded();
    }));

    void SetCanSelectServer(bool can)
    {
        btnSelectServer.interactable = can;
        change?.Active = can;
    }

    /// <summary>
    /// Keeps the untranslated name for the entry, while the label shows its translation.
    /// </summary>
    void SelectServer(WorldInfo world)
    {
        (mSelectedServer, mSelectedServerName) = (world.id, world.name);
        textServerName?.text = TextManager.GetText(world.name);
        btnEntryGame.interactable = true;
        // GetWorlds has just allowed choosing. With a single server there is nothing to choose, so
        // it is turned off again.
        SetCanSelectServer(mWorldInfos.Count > 1);
        textNeedVersion?.text = m_Entry.DescribeVersion(world);
        // If the player picks A and then B, a late answer for A no longer matches mSelectedServer
        // and is dropped. NoRole counts as an answer too, since having no role there is no
        // failure.
        WebGameApiManager.Instance.QueryNickName(answer =>
        {
            // The player may have chosen another one meanwhile.
            if (world.id == mSelectedServer && (EnumResponseCode)answer.res is EnumResponseCode.Succeed or EnumResponseCode.NoRole) ShowNickName(answer.name);
        }, mAccUid, world.id);
    }

    void ShowNickName(string name)
    {
        title?.text = TextManager.GetText(name == "" ? "Welcome" : "WelcomeBack");
        lblNickName?.text = name == "" ? TextManager.GetText("NoName") : TextManager.WithoutTags(name);
    }

    void ChooseServer() => GetWorlds(() =>
    {
        formSelectServer.Show(mAccUid, null, id =>
        {
            // The id is looked up in the freshly loaded list. If it is not there, the former
            // choice stays.
            if (mWorldInfos.Find(world => world.id == id) is { } world) SelectServer(world);
        }, mWorldInfos);
    });

    void EntryGame()
    {
        // A press one second after the first does nothing; one after the two-second pause enters
        // again.
        if (isCountDown) return;
        StartRoutine(CountDown());
        AnalyticsReporter.ReportEvent(ReportEvent.BeginLogin, mAccUid);
        m_Entry.EntryGame(mSelectedServer, mSelectedServerName, mAccUid, mToken, Waiting(static (ok, message) =>
        {
            // Without a message the lobby's connection has told why.
            if (!ok && message != "") Tell(message);
        }));
    }

    /// <summary>A second press is no second wish.</summary>
    Steps CountDown()
    {
        // The flag falls after the pause, whether or not the entry has answered by then.
        isCountDown = true;
        yield return Wait.Seconds(Pause);
        isCountDown = false;
    }
}
