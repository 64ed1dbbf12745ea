using System.Reflection;
using System.Runtime.Loader;

namespace Skarn.Scenarios;

/// <summary>The whole game once more, with statics of its own: so several players can play in one process.</summary>
sealed class ProgramMemory() : AssemblyLoadContext("player", isCollectible: true)
{
    protected override Assembly? Load(AssemblyName name)
    {
        var path = Path.Combine(AppContext.BaseDirectory, name.Name + ".dll");
        return name.Name!.StartsWith("Skarn.") && File.Exists(path) ? LoadFromAssemblyPath(path) : null;
    }

    /// <summary>An object of that class in here. To the compiler it is another class.</summary>
    public object Create<T>(params object[] arguments)
    {
        var type = LoadFromAssemblyName(typeof(T).Assembly.GetName()).GetType(typeof(T).FullName!)!;
        return Activator.CreateInstance(type, arguments)!;
    }
}
