namespace Skarn.Sim;

/// <summary>Shields that buffers give, and the one that only covers the back. The key of a buffer's shield is the buffer's uid.</summary>
public sealed partial class FightManager
{
    /// <summary>Of each role that ever had a shield.</summary>
    readonly Dictionary<ObjectID, Shield> dictionaryRoleShield = [];

    sealed class Shield(ObjectID buffAttachedObj)
    {
        /// <summary>What is left of each. The oldest takes the damage first.</summary>
        readonly OrderedDictionary<int, int> shields = [];

        // Not Sum, which throws when boundless shields add up.
        public int AllValue => shields.Values.Aggregate(0, (sum, value) => sum + value);

        public void AddShield(int key, int value) => shields[key] = shields.GetValueOrDefault(key) + value;

        public void SetShield(int key, int value) => shields[key] = value;

        public void RemoveShield(int key)
        {
            BufferManage.Instance.RemoveBuffer(buffAttachedObj, key);
            shields.Remove(key);
        }

        /// <summary>Lets the shields take what they can. The buffers of those that are used up end.</summary>
        public void CostDamage(ref int damage)
        {
            // What those buffers' ends give counts from the next hit on; what they take is gone.
            foreach (var key in shields.Keys.ToArray())
            {
                if (!shields.TryGetValue(key, out var value)) continue;
                if (damage < value)
                {
                    shields[key] = value - damage;
                    damage = 0;
                    return;
                }
                damage -= value;
                shields.Remove(key);
                BufferManage.Instance.RemoveBuffer(buffAttachedObj, key);
            }
        }
    }

    /// <summary>Adds so many percent of the player's maximum hp to the value.</summary>
    public static void AddShield(ObjectID player, int shieldKey, int value, int mul)
    {
        ShieldOf(player).AddShield(shieldKey, value + mul * Engine.GetInt(player, Attr.maxHp) / 100);
        shieldChangeEvent(player);
    }

    public static void SetShield(ObjectID player, int shieldKey, int value, int mul)
    {
        ShieldOf(player).SetShield(shieldKey, value + mul * Engine.GetInt(player, Attr.maxHp) / 100);
        shieldChangeEvent(player);
    }

    static Shield ShieldOf(ObjectID player)
    {
        var shields = Instance.dictionaryRoleShield;
        if (!shields.TryGetValue(player, out var shield)) shields.Add(player, shield = new(player));
        return shield;
    }

    /// <summary>Takes the shield and ends its buffer.</summary>
    public static void RemoveShield(ObjectID player, int shieldKey)
    {
        if (!Instance.dictionaryRoleShield.TryGetValue(player, out var shield)) return;
        shield.RemoveShield(shieldKey);
        shieldChangeEvent(player);
    }

    static void CalShieldReduce(ref int damage, ObjectID player)
    {
        if (!Instance.dictionaryRoleShield.TryGetValue(player, out var shield)) return;
        shield.CostDamage(ref damage);
        shieldChangeEvent(player);
    }

    static void shieldChangeEvent(ObjectID player)
    {
        var total = Instance.dictionaryRoleShield[player].AllValue;
        var before = Engine.GetInt(player, Attr.shield);
        Engine.SetAttr(player, Attr.shield, total);
        if (total == 0 && before > 0) Engine.CommandToObject(SimCommand.shieldDestroy.Create(player));
    }

    /// <summary>What the shield on the back leaves of a bullet's damage.</summary>
    static int CalBackShieldReduce(int damage, ObjectID player, ObjectID bullet)
    {
        var shield = Engine.GetIntIfAny(player, Attr.backShield);
        if (shield <= 0 || !IsFromBehind(player, bullet)) return damage;
        var rest = Math.Max(shield - damage, 0);
        Engine.SetAttr(player, Attr.backShield, rest);
        if (rest == 0) Engine.CommandToObject(SimCommand.backShieldDestroy.Create(player));
        return Math.Max(damage - (shield - rest), 0);
    }
}
