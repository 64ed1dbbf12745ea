namespace Skarn.Client;

/// <summary>An edition whose service is reached through the phone. Calls fail where the phone lacks it.</summary>
public abstract class AndroidManager : SingleComponent<AndroidManager>
{
    /// <summary>The class whose static methods are called.</summary>
    public virtual string javaClassName => "";

    public void CallStaticMethod(string methodName, params object[] args) => PhoneBridge.CallStatic(javaClassName, methodName, args);
    public T CallStaticMethod<T>(string methodName, params object[] args) => (T)PhoneBridge.CallStatic(javaClassName, methodName, args)!;

    public void CallCurrentActivityMethod(string methodName, params object[] args) => PhoneBridge.CallActivity(methodName, args);
    public T CallCurrentActivityMethod<T>(string methodName, params object[] args) => (T)PhoneBridge.CallActivity(methodName, args)!;
}
