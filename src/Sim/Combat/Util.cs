namespace Skarn.Sim;

/// <summary>Sight, shuffling, and effects for the view.</summary>
public static class Util
{
    /// <summary>The effect that the item has for "born", "pick", "destroy" or "reborn".</summary>
    public static void PlayItemEffect(ObjectID item, string key)
    {
        var attrName = key switch
        {
            "born" => Attr.bornEffect,
            "pick" => Attr.pickEffect,
            "destroy" => Attr.destroyEffect,
            "reborn" => Attr.rebornEffect,
            _ => null,
        };
        if (attrName == null) return;
        var effect = Engine.GetText(item, attrName);
        if (effect != "") Engine.SendView(SimCustomID.itemEffect, item, effect);
    }

    // Without a key nothing is sent.
    public static void PlayEffect(ObjectID obj, string? key)
    {
        if (!string.IsNullOrEmpty(key)) Engine.SendView(SimCustomID.playEffect, obj, key);
    }

    public static void PlayEffectPos(ObjectID obj, string? key, Point3 targetPos)
    {
        if (!string.IsNullOrEmpty(key)) Engine.SendView(SimCustomID.playEffect, obj, key, targetPos);
    }

    public static void PlayFlyEffect(ObjectID obj, string? key, string subKey, params ReadOnlySpan<VarData> paras)
    {
        if (!string.IsNullOrEmpty(key)) Engine.SendView(SimCustomID.flyEffect, [obj, key, subKey, .. paras]);
    }

    /// <summary>Whether a may see b.</summary>
    public static bool ACanSeeB(ObjectID a, ObjectID b)
    {
        if (Engine.GetInt(b, Attr.cantInvisible) >= 1) return true;
        if (RelationManager.Check(a, b, RelationType.OnlyFriend)) return true;
        if (Engine.GetInt(b, Attr.invisible) > 0) return false;
        if (!Engine.ExistsAttr(b, Attr.grassId)) return true;

        // Grass hides from all who stand outside its own patch.
        var ownGrass = Engine.GetInt(a, Attr.grassId);
        var grass = Engine.GetInt(b, Attr.grassId);
        return grass == -1 || grass == ownGrass;
    }

    /// <summary>Mixes the list by one draw for each entry. Every peer must draw alike, so this is no place for a better shuffle.</summary>
    public static void Shuffle<T>(List<T> list)
    {
        for (var i = 0; i < list.Count; i++)
        {
            var j = Engine.Range(0, list.Count);
            (list[i], list[j]) = (list[j], list[i]);
        }
    }
}
