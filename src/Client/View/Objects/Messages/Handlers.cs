namespace Skarn.Client;

// What components of a model's root can do for the battle. Components that are switched off are not asked.

public interface IScaleHandler
{
    void SetScale(float scale);
}

public interface ISetMaterialHandler
{
    /// <summary>0 is the normal look, 1 the see-through one.</summary>
    void SetMaterial(int index);
}

public interface ISetVisibleHandler
{
    void SetVisible(bool visible);
}

public interface ITakeDamageHandler
{
    void TakeDamage(int damage);
}

public interface IDieHandler
{
    void Die();
}

public interface IReliveHandler
{
    void Relive();
}

public interface ISetAnimatorHandler
{
    void SetTrigger(string name);
    void SetInteger(string name, int value);
}

public interface ISetActionSetHandler
{
    /// <summary>Which of its sets of movements the model uses.</summary>
    void SetActionSet(int value);
}

public interface IChangeModelFinishHandler
{
    /// <summary>The new model hangs below the root's "Visual" already.</summary>
    void OnChangeModelFinish(Node newModel);
}

public interface IPointProvider
{
    Node GetPoint(PointType type);
}

/// <summary>To whom an effect belongs.</summary>
public enum EffectType
{
    /// <summary>To all skins of the hero.</summary>
    Role,
    Skin,
}

public interface IEffectPoolProvider
{
    /// <summary>The key under which the pool lends the model's effect of that name.</summary>
    string GetEffectPool(EffectType type, string key);
}

public interface ISimpleEffectProvider
{
    /// <summary>The same for particle effects; none without one.</summary>
    string? GetSimpleEffectKey(EffectType type, string key);
}

public interface IPlayerIDCheck
{
    bool IsLocalPlayer();
}

public interface IPlayerKeyProvider
{
    string roleKey { get; }
    int skinIndex { get; }
}

public interface IBulletPoint
{
    Node GetFirePoint(string key);
}
