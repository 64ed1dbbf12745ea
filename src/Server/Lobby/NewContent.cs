namespace Skarn.Server;

/// <summary>
/// Tells players once of newer content than they have: it may have come while they played, or waited at the login. Who goes on without it
/// meets only others who do the same.
/// </summary>
sealed class NewContent
{
    const int Pause = 10_000;

    readonly Lobby _lobby;
    readonly PublishedContent? _content;
    readonly HashSet<string> _told = [];
    readonly Round<Player> _round;
    long _lastLook;
    int _newest;

    public NewContent(Lobby lobby)
    {
        _lobby = lobby;
        _round = new(Tell);
        if (lobby.Settings.Content != "") _content = new(lobby.Settings.Content);
    }

    public void Update()
    {
        _round.Update();
        if (_content == null || _lobby.Now - _lastLook < Pause) return;
        _lastLook = _lobby.Now;
        // None also when the file cannot be read at this moment.
        if (_content.FindNewest() is > 0 and var newest && newest != _newest)
        {
            _newest = newest;
            _told.Clear();
        }
        _round.Begin(_lobby.Players);
    }

    void Tell(Player player)
    {
        // A battle goes first.
        if (player.Room != null || player.Connection == null || player.Game.Content >= _newest || !_told.Add(player.Uid)) return;
        player.Send(_lobby.Messages.Custom(ServerCustom.resVersionError, VarList.Of(_newest, player.Game.Content, "", "newer")));
    }
}
