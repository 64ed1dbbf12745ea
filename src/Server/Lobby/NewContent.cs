namespace Skarn.Server;

/// <summary>Content that is published while people play. They are told once: who goes on without it meets only others who do the same.</summary>
sealed class NewContent
{
    const int Pause = 10_000;

    readonly Lobby _lobby;
    readonly PublishedContent? _content;
    long _lastLook;
    int _newest;

    public NewContent(Lobby lobby)
    {
        _lobby = lobby;
        if (lobby.Settings.Content != "") _content = new(lobby.Settings.Content);
        _newest = _content?.FindNewest() ?? 0;
    }

    /// <summary>On the way in the client has asked for the newest version itself.</summary>
    public void Greet(Player player) => player.KnownVersion = _newest;

    public void Update()
    {
        if (_content == null || _lobby.Now - _lastLook < Pause) return;
        _lastLook = _lobby.Now;
        _newest = _content.FindNewest();
        foreach (var player in _lobby.Players)
        {
            // A battle goes first.
            if (player.Room != null || player.Connection == null || Math.Max(player.KnownVersion, player.ResVersion) >= _newest) continue;
            player.KnownVersion = _newest;
            player.Send(_lobby.Messages.Custom(ServerCustom.resVersionError, VarList.Of(_newest, player.ResVersion, "", "newer")));
        }
    }
}
