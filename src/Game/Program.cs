/*
 * Reads the command line, opens the window, prepares a server and starts the client. Given a
 * server address it uses that server's keys and web port, otherwise it creates a LocalServer in
 * this process. The choices reach the client through static members, which therefore have to be
 * set before ClientStart.Run. A StartFault or a file error skips the remaining setup, yet control
 * still goes on to window.Run.
 */
using System.Net;
using Skarn.Client;
using Skarn.Desktop;
using Skarn.Game;
using Skarn.Platform;
using Skarn.Sim;

if (Options.Read(args) is not { } options)
{
    Console.Error.WriteLine(Options.Usage);
    return 2;
}

using var window = new GameWindow("Skarn", options.Width, options.Height);
IDisposable? folder = null;
LocalServer? server = null;
try
{
    folder = DataFolder.Take(options.Data);
    if (options.Server is { } address)
    {
        // Options.Read accepts a server only together with keys, so Keys is not null here.
        UseKeys(options.Keys!);
        GameManager.startApiUrl = $"http://{new IPEndPoint(address.Address, options.Web)}";
        if (options.Account != null) LoginWindow.lobbyEntry = Join(address, options.Account);
    }
    else
    {
        server = new(Path.Combine(AppFolders.Data, "server"), lendsHeroes: options.Hero != null, showsGuides: options is { Account: null, Hero: null, Mode: null });
        GameManager.startApiUrl = server.WebAddress;
        if (options.Account != null) LoginWindow.lobbyEntry = server.Enter(options.Account);
    }
    GameManager.startEdition = options.Edition;
    OutsideKit.UseAll();
    SelectWindow.startHero = options.Hero;
    // Whoever has said with whom to play wants to play soon.
    MainWindow.startKind = options.Mode ?? (options.Hero == null ? null : BattleType.Vantri);
    ClientStart.Run();
}
catch (StartFault fault)
{
    fault.Show();
}
catch (Exception e) when (e is IOException or UnauthorizedAccessException)
{
    StartFault.Folder(AppFolders.Data, e).Show();
}
window.Run();
// Either is still null when the start failed before it was made. The server, which got a path
// under the data folder, goes first.
server?.Dispose();
folder?.Dispose();
return 0;

static void UseKeys(string file)
{
    // Made up here they would fit no server.
    if (!File.Exists(file)) throw StartFault.ServerKeys(file);
    DataFolder.LoadKeys(file, StartFault.ServerKeys(file)).Use();
}

static StartLogin Join(IPEndPoint server, string account)
{
    // Whoever has this folder is the player: its own secret proves it.
    var secret = Path.Combine(AppFolders.Data, "login.json");
    return new(server.Address.ToString(), server.Port, "udp", Encrypt: true, account, DataFolder.LoadKeys(secret, StartFault.Secret(secret, secret)).s_strVerifyKey);
}
