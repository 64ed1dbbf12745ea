using System.Reflection;

namespace Skarn.Platform;

/// <summary>One authored reaction: sets a property of its target or calls a method of it.</summary>
sealed record EventCall(object Target, Action<object, object?> Operation, object? Value, bool PassesArgument)
{
    public bool IsAlive => Target switch
    {
        Node node => node,
        Component component => component,
        _ => true,
    };

    public void Invoke(object? argument) => Operation(Target, PassesArgument ? argument : Value);

    /// <summary>
    /// Finds what can be called under a name with a written value, with the argument of the event, or with nothing.
    /// The type says what that value or argument must be; none when nothing is passed.
    /// </summary>
    public static (Action<object, object?> Operation, Type? Passed)? Find(Type target, string name, bool hasValue, Type? argument)
    {
        if (AuthoredMembers.Of(target).Find(name) is { } member && (hasValue || member.Type.IsAssignableFrom(argument))) return (member.Set, member.Type);

        var methods = target.GetMethods(BindingFlags.Instance | BindingFlags.Public)
            .Where(method => method.Name.Equals(name, StringComparison.OrdinalIgnoreCase) && !method.IsGenericMethod).ToList();
        foreach (var method in methods)
        {
            if (method.GetParameters() is [var parameter] && (hasValue || parameter.ParameterType.IsAssignableFrom(argument)))
                return ((owner, value) => Call(method, owner, value), parameter.ParameterType);
        }

        if (!hasValue && methods.Find(static method => method.GetParameters().Length == 0) is { } plain)
            return ((owner, _) => Call(plain, owner), null);
        return null;
    }

    static void Call(MethodInfo method, object owner, params object?[] arguments) =>
        method.Invoke(owner, BindingFlags.DoNotWrapExceptions, null, arguments, null);
}
