/*
 * Keeps two lists: players who have asked for friendship, which follows the events of
 * NetSociality, and players who were searched for or proposed. Searches and proposals both go
 * through SearchPlayer, which remembers pattern and page and locks the buttons for a while; an
 * empty pattern stands for proposals. The answer passes through OnFound, which filters the uids
 * and fetches their public info, to ShowFound, which fills the list. A name entered during the
 * lock waits in m_next until LockButtons takes it up.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>Who wants to be a friend, and whom the player could ask: somebody whose name he knows, or whom the server proposes.</summary>
[FindsControls]
public sealed class SocialityInvitePage : Component
{
    const float ButtonLock = 3;

    public InputField searchInput = null!;
    public Button searchButton = null!, searchNextButton = null!;
    public ListView beInviteListView = null!, searchResultListView = null!;
    public Label? searchResultTitle;
    public int pageSize = 10;
    /// <summary>Shown while nobody waits for an answer, and while nobody is found.</summary>
    public Node? nobody, nobodyFound;

    WaitingBox? m_waitingBox;
    /// <summary>The list shows names that were looked for, not proposals.</summary>
    bool search;
    /// <summary>What was looked for while nothing could be asked.</summary>
    string? m_next;
    int mCurrentPage;
    string mCurrentPattern = "";
    float countDown;

    protected override void OnCreated()
    {
        searchButton.onClick += Search;
        searchNextButton.onClick += ShowNext;
    }

    protected override void OnEnabled()
    {
        NetAttentionPlayerInfo.Instance.onItemChanged += OnInfoChanged;
        NetSociality.Instance.onAddInviter += OnAddInviter;
        NetSociality.Instance.onRemoveInviter += OnRemoveInviter;
        NetManager.Instance.regCustomHandler(ServerCustom.socialityInvite, OnInvited);
        RefreshAll();
        // Opening the page counts as having seen the requests that RefreshAll has just listed.
        NetSociality.Instance.ConfirmedInviter = true;
    }

    protected override void OnDisabled()
    {
        // They may be gone when the program ends.
        NetAttentionPlayerInfo.Instance?.onItemChanged -= OnInfoChanged;
        NetSociality.Instance?.onAddInviter -= OnAddInviter;
        NetSociality.Instance?.onRemoveInviter -= OnRemoveInviter;
        NetManager.Instance?.unregCustomHandler(ServerCustom.socialityInvite, OnInvited);
        // A name still waiting for the lock to end is forgotten with the page.
        m_next = null;
        CloseWaitingBox();
    }

    /// <summary>
    /// Brings back the first page of proposals, on opening and also when ShowNext leaves the
    /// results of a search.
    /// </summary>
    void RefreshAll()
    {
        search = false;
        beInviteListView.Clear();
        foreach (var uid in NetSociality.Instance.GetInviters()) AddInviter(uid);
        RefreshNobody();
        searchInput.text = "";
        searchResultListView.Clear();
        SearchPlayer("", 0);
    }

    // ---- who asks

    void AddInviter(string uid)
    {
        // A uid that has a row already gets it refreshed, so that a repeated request makes no
        // second one.
        var item = (SocialityPlayerListViewItem)(beInviteListView.GetItem(uid) ?? beInviteListView.AddItem(uid))!;
        item.RefreshContent(NetSociality.GenShowData(uid));
    }

    void OnAddInviter(string uid)
    {
        AddInviter(uid);
        RefreshNobody();
        // The player sees it right now.
        NetSociality.Instance.ConfirmedInviter = true;
    }

    void OnRemoveInviter(string uid)
    {
        beInviteListView.RemoveItem(uid);
        RefreshNobody();
    }

    void RefreshNobody() => nobody?.Active = beInviteListView.viewItemList.Count == 0;

    void OnInfoChanged(NetAttentionPlayerInfo.Item info) => ((SocialityPlayerListViewItem?)beInviteListView.GetItem(info.uid))?.RefreshContent(info);

    // ---- whom to ask

    void Search()
    {
        // It stands for any text, which is the server's to say.
        var name = searchInput.text.Replace("%", "").Trim();
        if (name == "")
        {
            PopInfoWindow.ShowInfo(TextManager.GetText("searchNameIsNull"));
            return;
        }
        ShowWaitingBox();
        // While the button is locked, Enter still gets here by way of OnFrame. The name is kept
        // then, and a later one replaces it.
        if (searchButton.interactable) SearchName(name);
        else m_next = name;
    }

    void SearchName(string name)
    {
        m_next = null;
        search = true;
        // "ann" is sent as "ann%", which asks for names that begin with it. Search has taken out
        // any sign of this kind that the player typed.
        SearchPlayer(name + "%", 0);
    }

    void ShowNext()
    {
        // After a search the button leads back to the proposals; among proposals it goes on, from
        // page 0 to page 1 and so forth.
        if (search) RefreshAll();
        else SearchPlayer(mCurrentPattern, mCurrentPage + 1);
        ShowWaitingBox();
    }

    void SearchPlayer(string pattern, int page)
    {
        (mCurrentPattern, mCurrentPage) = (pattern, page);
        WebGameApiManager.Instance.SearchPlayer(answer =>
        {
            // A later search, or another page, has taken its place.
            if (Enabled && Node.ActiveInTree && (pattern, page) == (mCurrentPattern, mCurrentPage)) OnFound(answer.uids);
        }, NetManager.Instance.ServerId, pattern, pageSize, page);
        StartRoutine(LockButtons());
    }

    /// <summary>
    /// Runs for each request, proposals included. The buttons are freed before the waiting name is
    /// searched, because that search locks them again for its own three seconds; the other way
    /// round, this routine could undo the new lock.
    /// </summary>
    Steps LockButtons()
    {
        searchButton.interactable = searchNextButton.interactable = false;
        yield return Wait.Seconds(ButtonLock);
        searchButton.interactable = searchNextButton.interactable = true;
        if (m_next != null) SearchName(m_next);
    }

    void OnFound(List<string> uids)
    {
        searchResultTitle?.text = TextManager.GetText(mCurrentPattern != "" ? "SearchResultTitle" : "SearchResultTitleRecommend");
        // The player himself, his friends and those on his blacklist are left out after the server
        // has counted its page, so a page of 10 may show fewer.
        var others = uids.FindAll(static uid => uid != NetManager.Instance.AccUid && NetSociality.Instance.GetGroup(uid) is not (SocialityGroup.friends or SocialityGroup.blackList));
        NetPubInfo.Instance.RefreshPlayerInfo(others, succeeded =>
        {
            // The page may have been closed or destroyed meanwhile, and OnDisabled has closed the
            // box then. If the info could not be fetched, the old list stays and only the box
            // goes.
            if (!this || !Node.ActiveInTree) return;
            if (succeeded) ShowFound(others);
            CloseWaitingBox();
        });
    }

    void ShowFound(List<string> uids)
    {
        searchResultListView.Clear();
        foreach (var uid in uids)
        {
            // Whoever has no public info gets no row, so nobodyFound may appear even though uids
            // came back.
            if (NetPubInfo.Instance.GetPlayerInfo(uid) is not { } info) continue;
            var found = new NetSociality.ShowItem(
                uid, info.name, "", DateTime.MinValue, info.icon, info.level, info.rankLevel, info.rankScore, info.title, false, false, info.state, info.logoutTime);
            var item = (SocialityPlayerListViewItem)searchResultListView.AddItem(uid)!;
            item.RefreshContent(found);
            item.RefreshInviteBtn(found);
        }
        nobodyFound?.Active = searchResultListView.viewItemList.Count == 0;
    }

    /// <summary>Whoever has been asked is proposed no more.</summary>
    bool OnInvited(VarList args)
    {
        // The first argument is the uid, by which the rows are keyed. Results of a search by name
        // keep their row.
        if (!search) searchResultListView.RemoveItem(args.GetString(0));
        return true;
    }

    protected override void OnFrame()
    {
        // The field presses only a button that can be pressed.
        if (searchInput.isFocused && !searchButton.interactable && Input.Typed.Any(static stroke => stroke.Key == Key.Enter)) Search();
        // It counts up, in spite of its name: once more than a second has gathered, the found rows
        // are refreshed and it starts from 0.
        countDown += Time.Delta;
        if (countDown <= 1) return;
        countDown = 0;
        foreach (var item in searchResultListView.viewItemList) item.UpdateRefresh();
    }

    void ShowWaitingBox() => m_waitingBox = WaitingBox.Show("");

    /// <summary>
    /// OnDisabled calls this whether or not a box is open. Forgetting the box keeps a later call
    /// from closing it twice.
    /// </summary>
    void CloseWaitingBox()
    {
        if (m_waitingBox) m_waitingBox.Close();
        m_waitingBox = null;
    }
}
