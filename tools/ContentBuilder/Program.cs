using System.Reflection;
using Skarn.ContentBuilder;

if (args is not [var source, var target])
{
    Console.Error.WriteLine("usage: ContentBuilder <content folder> <bundle folder>");
    return 2;
}

// The same classes that the game lets content name.
AssetTypes.AddFrom(Assembly.Load("Skarn.Client"));

var errors = new Builder(source, target).Run();
foreach (var error in errors) Console.WriteLine(error);
return errors.Count == 0 ? 0 : 1;
