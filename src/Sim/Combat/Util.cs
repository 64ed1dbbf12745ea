namespace Skarn.Sim;

/// <summary>Sight, shuffling, and effects for the view.</summary>
public static class Util
{
    /// <summary>The effect that the item has for "born", "pick", "destroy" or "reborn".</summary>
    public static void PlayItemEffect(ObjectID item, string key) => throw new NotImplementedException();

    public static void PlayEffect(ObjectID obj, string? key) => throw new NotImplementedException();
    public static void PlayEffectPos(ObjectID obj, string? key, Point3 targetPos) => throw new NotImplementedException();
    public static void PlayFlyEffect(ObjectID obj, string? key, string subKey, params ReadOnlySpan<VarData> paras) => throw new NotImplementedException();

    /// <summary>Whether a may see b: invisibility, grass and camps decide.</summary>
    public static bool ACanSeeB(ObjectID a, ObjectID b) => throw new NotImplementedException();

    public static void Shuffle<T>(List<T> list) => throw new NotImplementedException();
}
