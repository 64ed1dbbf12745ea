/*
 * Tells clients which worlds there are, where to connect and what a player is called, taking an id
 * as valid only if Worlds lists it.
 */
namespace Skarn.Server;

// The servers that players can choose. All of them are this one.
sealed partial class WebApi
{
    /// <summary>
    /// The first entry is the one shown as recommended, so the order matters.
    /// </summary>
    static readonly (string Id, string Name)[] Worlds = [("1", "Sugar Coast"), ("2", "Lemon Bay")];

    static object GetWorld() => new
    {
        res = 0,
        // Clients know the status by this spelling.
        items = Worlds.Select(static world => new { id = world.Id, name = world.Name, recommended = world == Worlds[0], status = "nomal" }),
    };

    static bool IsWorld(string id) => Array.Exists(Worlds, world => world.Id == id);

    /// <summary>
    /// "1" and "2" both get the same address and port; the id is only checked.
    /// </summary>
    object GetOuter(WebRequest request) => IsWorld(request["district"])
        ? new { res = 0, outerAddress = $"{request.Server}", outerPort = lobbyPort, netType = "udp", encrypt = true }
        : Refuse("NoSuchServer");

    /// <summary>
    /// An unknown world, a missing account and one that is still new all end in NoRole.
    /// </summary>
    object QueryNickName(WebRequest request) => IsWorld(request["district"]) && lobby.FindAccount(request["accUid"]) is { IsNew: false } account
        ? new { res = 0, name = account.GetText(PlayerAttr.name) }
        : Refuse("NoName", EnumResponseCode.NoRole);
}
