using System.Collections.Concurrent;
using System.Reflection;

namespace Skarn.Platform;

[Flags]
enum Hooks
{
    None = 0,
    Frame = 1,
    AfterFrame = 2,
    FixedStep = 4,
    Started = 8,
}

/// <summary>Knows which hooks a component class overrides, so that the loop visits only those.</summary>
static class HookTable
{
    // Every new component asks: a lock would take a fifth of the time that a long list needs to fill.
    static readonly ConcurrentDictionary<Type, Hooks> Known = [];

    public static Hooks Of(Type type) => Known.GetOrAdd(type, Find);

    static Hooks Find(Type type)
    {
        var hooks = Hooks.None;
        if (Overrides(type, nameof(Component.OnFrame))) hooks |= Hooks.Frame;
        if (Overrides(type, nameof(Component.OnAfterFrame))) hooks |= Hooks.AfterFrame;
        if (Overrides(type, nameof(Component.OnFixedStep))) hooks |= Hooks.FixedStep;
        if (Overrides(type, nameof(Component.OnStarted))) hooks |= Hooks.Started;
        return hooks;
    }

    static bool Overrides(Type type, string hook) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, [])!.DeclaringType != typeof(Component);
}
