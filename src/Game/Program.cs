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
ClientStart.Run();
window.Run();
return 0;
