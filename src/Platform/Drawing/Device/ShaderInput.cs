namespace Skarn.Platform;

/// <summary>The name of a value or texture that shaders read, as a small number.</summary>
public readonly record struct ShaderInput
{
    static readonly List<string> Names = [];

    public int Id { get; }

    public ShaderInput(string name)
    {
        Id = Names.IndexOf(name);
        if (Id >= 0) return;
        Id = Names.Count;
        Names.Add(name);
    }

    public string Name => Names[Id];
    public override string ToString() => Name;
}
