using Skarn.Client;
using Skarn.Desktop;
using Skarn.Game;
using Skarn.Platform;

if (Options.Read(args) is not { } options)
{
    Console.Error.WriteLine(Options.Usage);
    return 2;
}

if (options.Data is { } folder) AppFolders.Data = folder;
using var window = new GameWindow("Skarn", options.Width, options.Height);
using var server = new LocalServer(Path.Combine(AppFolders.Data, "server"));
LoginWindow.lobbyEntry = server.Entry;
SelectWindow.startHero = options.Hero;
ClientStart.Run();
window.Run();
return 0;
