using System.Numerics;

namespace Skarn.Client;

/// <summary>On the root of a hero's model: keeps the things that its timelines summon. Only the view knows these.</summary>
public sealed class SummonOwner : Component, ISummonHandler
{
    /// <summary>Some may have gone home by themselves: those have no owner, or another one.</summary>
    readonly List<SummonBehaviour> m_summons = [];
    IPlayerKeyProvider? m_playerKeyProvider;

    protected override void OnCreated() => m_playerKeyProvider = Get<IPlayerKeyProvider>();

    protected override void OnDisabled()
    {
        foreach (var summon in m_summons.ToArray()) Release(summon);
    }

    public SummonBehaviour? GetSummon(string key) => m_summons.Find(summon => summon.key == key && summon.owner == Node);

    public void Create(string key, float range)
    {
        if (m_playerKeyProvider is not { } player || GetSummon(key) != null) return;
        var (x, z) = MathF.SinCos(Random.Shared.NextSingle() * MathF.Tau);
        var pool = RoleVisualDatabase.GetRoleKey(player.roleKey, player.skinIndex, key);
        if (CreateSummon(pool, Node.Position + new Vector3(x, 0, z) * range, Node.Rotation) is not { } summon) return;
        summon.SetOwner(Node);
        summon.key = key;
        m_summons.RemoveAll(other => other == summon || other.owner != Node);
        m_summons.Add(summon);
        AimToTargetClip.Aim(summon.Node, Node);
    }

    static SummonBehaviour? CreateSummon(string pool, Vector3 position, Quaternion rotation)
    {
        if (ObjectPoolDatabase.Pop(pool, position, rotation) is not { } instance) return null;
        if (instance.Get<SummonBehaviour>() is { } summon) return summon;
        instance.Active = false;
        return null;
    }

    public void Command(string key, string command, Node? target)
    {
        if (GetSummon(key) is not { } summon) return;
        summon.SetTarget(target);
        summon.PushCommand(command);
    }

    public void Destroy(string key)
    {
        if (GetSummon(key) is { } summon) Release(summon);
    }

    /// <summary>It takes its leave alone; another of its key may come meanwhile.</summary>
    void Release(SummonBehaviour summon)
    {
        m_summons.Remove(summon);
        if (summon.owner == Node) summon.Delete();
    }

    public void GetTransform(SummonTransformEventData eventData) => eventData.transform = GetSummon(eventData.key)?.Node ?? Node;
}
