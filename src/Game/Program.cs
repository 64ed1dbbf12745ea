using Skarn.Client;
using Skarn.Desktop;
using Skarn.Game;
using Skarn.Net;
using Skarn.Platform;
using Skarn.Server;

if (Options.Read(args) is not { } options)
{
    Console.Error.WriteLine(Options.Usage);
    return 2;
}

if (options.Data is { } folder) AppFolders.Data = folder;
using var server = options.Server == null ? StartServer() : null;
if (options.Keys is { } file) Keys.Load(file).Use();
var address = options.Server ?? new(System.Net.IPAddress.Loopback, server!.Port(Enum.Parse<NetType>(options.Net, ignoreCase: true)));
LoginWindow.lobbyEntry = new StartLogin(address.Address.ToString(), address.Port, options.Net, Encrypt: true, options.Account, ReadToken());

using var window = new GameWindow("Skarn", options.Width, options.Height);
ClientStart.Run();
if (options.Battle is { } battle) CoroutineHandler.StartStaticCoroutine(DirectBattle.Enter(battle));
window.Run();
return 0;

// Nobody else finds it, so there is nobody to wait for.
static GameServer StartServer()
{
    var folder = Path.Combine(AppFolders.Data, "server");
    var keys = Keys.Load(Path.Combine(folder, "keys.json"));
    keys.Use();
    var server = new GameServer(new() { Folder = folder, Keys = keys, QueueTime = 1 });
    server.Start();
    return server;
}

// Until players log in by themselves: whoever has this folder is the player. The file is for his eyes only, as keys are.
static string ReadToken() => Keys.Load(Path.Combine(AppFolders.Data, "login.json")).s_strVerifyKey;
