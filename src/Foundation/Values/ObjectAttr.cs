namespace Skarn.Foundation;

/// <summary>One named value of an object, with the handlers of its changes.</summary>
public sealed class ObjectAttr(string name, VarData defValue, bool privateVisible, bool publicVisible)
{
    readonly CallBacks<AttrCallbackPara> callbacks = new();

    public readonly string name = name;
    public VarData value = defValue;
    public readonly VarData defValue = defValue;

    /// <summary>Whether the owner's client sees the attribute.</summary>
    public readonly bool privateVisible = privateVisible;

    /// <summary>Whether every client sees the attribute.</summary>
    public readonly bool publicVisible = publicVisible;

    public void AddCallback(Action<AttrCallbackPara> func) => callbacks.Add(func);

    public void RemoveCallback(Action<AttrCallbackPara> func) => callbacks.Remove(func);

    public void TrimCallbacks() => callbacks.Trim();

    public void Invoke(AttrCallbackPara para) => callbacks.Invoke(para);

    public void Reset() => value = defValue;

    /// <summary>The present value becomes the copy's default. Handlers are not copied.</summary>
    public ObjectAttr Clone() => new(name, value, privateVisible, publicVisible);

    public override string ToString() => $"{name}:{value}";
}
