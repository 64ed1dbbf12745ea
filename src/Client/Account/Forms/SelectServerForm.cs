/*
 * Lists the servers it is given and reports the id of the chosen one. Show fills two fixed
 * buttons, for the last and the recommended server, and clones one button per server into the
 * grid; SetUp prepares them all alike. A choice hides the form before the handler runs.
 */
using WorldInfo = Skarn.Client.GetWorldResponse.WorldInfo;

namespace Skarn.Client;

/// <summary>All servers, and before them the one of the last time and the one to start on.</summary>
public sealed class SelectServerForm : LoginForm
{
    Action? OnCancel;
    Action<string> OnSelectServer = null!;

    public ServerSelector btnServerSelector = null!, mBtnLastLoginServer = null!, mBtnRecommendServer = null!;
    /// <summary>Where those two stand, with their heads.</summary>
    public Node lastServer = null!, recommendServer = null!;
    public Node gridServers = null!;
    public Button btnCancel = null!;
    /// <summary>Busy, open, under repair.</summary>
    public Sprite[] statuSprites = [];

    protected override void OnCreated() => btnCancel.onClick += () =>
    {
        Hide();
        OnCancel?.Invoke();
    };

    public void Show(string accUid, Action? onCancel, Action<string> onSelectServer, List<WorldInfo> worlds)
    {
        (OnCancel, OnSelectServer) = (onCancel, onSelectServer);
        Node.Active = true;
        var last = manager.GetAccountInfoByAccUid(accUid)?.server;
        // For an unknown account or one without a server, last is null, no world matches, and
        // ShowFirst hides the place.
        ShowFirst(lastServer, mBtnLastLoginServer, worlds.Find(world => world.id == last));
        ShowFirst(recommendServer, mBtnRecommendServer, worlds.Find(static world => world.recommended));
        // Clones from an earlier Show go first, or the servers would be listed twice.
        foreach (var old in gridServers.Children) old.Destroy();
        foreach (var world in worlds) SetUp(btnServerSelector.Node.Clone(gridServers).Get<ServerSelector>()!, world);
    }

    void ShowFirst(Node place, ServerSelector selector, WorldInfo? world)
    {
        place.Active = world != null;
        if (world != null) SetUp(selector, world);
    }

    void SetUp(ServerSelector selector, WorldInfo world)
    {
        selector.ServerId = world.id;
        selector.serverName = TextManager.GetText(world.name);
        // Needs three sprites in the order busy, open, repair; a status with another name counts
        // as open.
        selector.statusSprite = world.status switch
        {
            "busy" => statuSprites[0],
            "repair" => statuSprites[2],
            _ => statuSprites[1],
        };
        // Assigned and not added, because the two fixed buttons are set up again on each Show and
        // would otherwise keep old handlers.
        selector.OnSelected = id =>
        {
            Hide();
            OnSelectServer(id);
        };
    }
}
