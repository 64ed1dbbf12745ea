using System.Reflection;
using Skarn.Desktop;
using Skarn.Stage;

if (Options.Read(args) is not { } options)
{
    Console.Error.WriteLine("usage: Stage [--frames N] [--shot FILE] [--size WxH] [--quality Low|Normal|Good] [--heroes N]");
    return 2;
}

// The bundles hold the game's tables too.
AssetTypes.AddFrom(Assembly.Load("Skarn.Client"));

var failed = false;
GameLoop.Failed += e =>
{
    failed = true;
    Console.Error.WriteLine(e);
};
Screen.Quality = options.Quality;
using var window = new GameWindow("Stage", options.Width, options.Height);
GameLoop.Current.Routines.Start(new Show(options, window).Run());
window.Run();
return failed ? 1 : 0;
