namespace Skarn.Client;

// They tell a model, by its number in the view, what becomes of its object. Without a model nobody hears: who makes one asks for the state itself.

public static class ScaleMessage
{
    public static void Trigger(int visualId, float scale) => VisualManager.GetGameObject(visualId)?.Send<IScaleHandler>(handler => handler.SetScale(scale));
}

public static class SetMaterialMessage
{
    public const string Normal = "nomal", Transparent = "transparent";

    public static void Trigger(int visualId, int index) => VisualManager.GetGameObject(visualId)?.Send<ISetMaterialHandler>(handler => handler.SetMaterial(index));

    public static void Trigger(int visualId, string key) => Trigger(visualId, GetMaterialIndex(key));

    public static int GetMaterialIndex(string key) => key == Transparent ? 1 : 0;
}

public static class SetVisibleMessage
{
    public static void Trigger(int visualId, bool visible) => VisualManager.GetGameObject(visualId)?.Send<ISetVisibleHandler>(handler => handler.SetVisible(visible));
}

public static class TakeDamageMessage
{
    public static void Trigger(int visualId, int damage) => VisualManager.GetGameObject(visualId)?.Send<ITakeDamageHandler>(handler => handler.TakeDamage(damage));
}
