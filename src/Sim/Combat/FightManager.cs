namespace Skarn.Sim;

/// <summary>Every change of hp, shields and sp. Each part is one subject; this one holds what the effects keep here, and death.</summary>
public sealed partial class FightManager : ISimLogic
{
    public static FightManager Instance => Module<FightManager>();

    /// <summary>Places that movement effects remember; see there for the key.</summary>
    public Dictionary<int, Point3> dictionaryMovePosSourceValue = [];

    /// <summary>By attacker: the buffers that its hits of a damage group put on their victims.</summary>
    public Dictionary<ObjectID, List<RoleDamageAttachEffectData>> dictionaryRoleDamageAttachEffect = [];

    public sealed class RoleDamageAttachEffectData
    {
        /// <summary>The damage group.</summary>
        public string index = "";
        public List<string> listDamageAttachBuffOnDamageBefore = [];
        public List<string> listDamageAttachBuffOnDamageEnd = [];
    }

    /// <summary>Tells the view of a kill when the target is a player.</summary>
    public void SendKillerInfo(KillNoticeType killNoticeType, ObjectID killer, ObjectID target) => throw new NotImplementedException();

    /// <summary>A killed player waits as a soul and then returns.</summary>
    public void HandlePlayerBeKilledToSoul(ObjectID player) => throw new NotImplementedException();
}
