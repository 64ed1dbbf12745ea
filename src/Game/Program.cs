using Skarn.Client;
using Skarn.Desktop;
using Skarn.Game;
using Skarn.Platform;
using Skarn.Server;

if (Options.Read(args) is not { } options)
{
    Console.Error.WriteLine(Options.Usage);
    return 2;
}

if (options.Data is { } folder) AppFolders.Data = folder;
using var window = new GameWindow("Skarn", options.Width, options.Height);
using var server = options.Server == null ? new LocalServer(Path.Combine(AppFolders.Data, "server")) : null;
LoginWindow.lobbyEntry = server?.Entry ?? Join(options.Server!, options.Keys!, options.Account);
SelectWindow.startHero = options.Hero;
ClientStart.Run();
window.Run();
return 0;

static StartLogin Join(System.Net.IPEndPoint server, string keys, string account)
{
    Keys.Load(keys).Use();
    // Whoever has this folder is the player: its own secret proves it.
    var token = Keys.Load(Path.Combine(AppFolders.Data, "login.json")).s_strVerifyKey;
    return new(server.Address.ToString(), server.Port, "udp", Encrypt: true, account, token);
}
