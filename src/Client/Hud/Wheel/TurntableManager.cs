namespace Skarn.Client;

/// <summary>Lets players see which lucky buffer a talent has brought them. It is drawn already: the wheel only shows it.</summary>
public static class TurntableManager
{
    public static void ShowTurntable(VarList args)
    {
        var bufferId = args.GetString(0);
        if (BattleRandomBufferDatabase.GetIndexById(bufferId) is >= 0 and var index) WindowDatabase.ShowWindow<TurntableWindow>(window => window.Turn(GetTargetAngle(index), bufferId));
    }

    /// <summary>Whole degrees somewhere inside the buffer's sector, a little off its borders. The middle of the first sector is 0.</summary>
    public static float GetTargetAngle(int index)
    {
        if (BattleRandomBufferDatabase.GetAllRatios() is not { } ratios || index < 0 || index >= ratios.Length) return 0;
        var sectors = Array.ConvertAll(ratios, ratio => ratio / 100 * 360);
        var low = sectors[..index].Sum() - sectors[0] / 2;
        return MathF.Truncate(float.Lerp(low + 2, low + sectors[index] - 1, Random.Shared.NextSingle()));
    }
}
