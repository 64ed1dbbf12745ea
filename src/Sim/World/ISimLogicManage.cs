namespace Skarn.Sim;

/// <summary>The rule modules of the running battle.</summary>
public abstract class ISimLogicManage
{
    static ISimLogicManage? sInstance;

    public static ISimLogicManage? Instance => sInstance;

    /// <summary>Makes the registry, without modules yet, unless there is one.</summary>
    public static void Create() => sInstance ??= new SimLogicManage();

    /// <summary>Forgets the registry without ending its modules: call <see cref="Shut"/> first.</summary>
    public static void Release() => sInstance = null;

    public abstract bool Init();
    public abstract bool Shut();

    /// <summary>The module of that class name, or none.</summary>
    public abstract ISimLogic? GetLogic(string name);
}
