using System.Reflection;

namespace Skarn.Platform;

/// <summary>
/// How programs reach the classes of the phone that they run on: by name, with texts and whole numbers. What takes longer is answered later, with
/// one text for a method of a component. Where no phone is, others may take the places of its classes.
/// </summary>
public static class PhoneBridge
{
    static readonly Dictionary<string, object> Classes = [];

    /// <summary>This program as its phone sees it.</summary>
    public static object? CurrentActivity { get; set; }

    /// <summary>Its public methods can be called as those of the class.</summary>
    public static void SetClass(string name, object methods) => Classes[name] = methods;

    /// <summary>Throws what the method throws, or a <see cref="MissingMemberException"/> when there is no such class or method.</summary>
    public static object? CallStatic(string className, string method, params object[] arguments) => Call(Classes.GetValueOrDefault(className), className, method, arguments);

    public static object? CallActivity(string method, params object[] arguments) => Call(CurrentActivity, "activity", method, arguments);

    static object? Call(object? target, string name, string method, object[] arguments)
    {
        if (target == null) throw new MissingMemberException(name, method);
        const BindingFlags Kind = BindingFlags.InvokeMethod | BindingFlags.Public | BindingFlags.Instance | BindingFlags.DoNotWrapExceptions;
        return target.GetType().InvokeMember(method, Kind, null, target, arguments);
    }

    /// <summary>For the phone: in the next frame the components of a node hear a text, by the method that each has for it.</summary>
    public static void Answer(string node, string method, string text) => GameLoop.Current.Routines.Start(Deliver(node, method, text));

    static Steps Deliver(string node, string method, string text)
    {
        yield return null;
        var listeners = GameLoop.Current.TopNodes.SelectMany(static top => top.GetAllBelow<Component>()).Where(component => component.Node.Name == node).ToList();
        foreach (var listener in listeners)
        {
            if (listener.GetType().GetMethod(method, [typeof(string)]) is { } hear)
                GameLoop.Guard((listener, hear, text), static call => call.hear.Invoke(call.listener, BindingFlags.DoNotWrapExceptions, null, [call.text], null));
        }
    }
}
