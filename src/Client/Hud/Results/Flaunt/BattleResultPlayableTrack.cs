namespace Skarn.Client;

/// <summary>Shows what a battle has brought, bit by bit.</summary>
public sealed class BattleResultPlayableTrack : TimelineTrack
{
    public override Type OutputType => typeof(IBattleResultView);
}

/// <summary>Counts the values of these keys up.</summary>
public sealed class BattleResultSetDataProgressAsset : TimelineClip
{
    public string[] keys = [];

    protected override ClipBehaviour CreateBehaviour(Director director) => new BattleResultSetDataBehaviour(keys);

    sealed class BattleResultSetDataBehaviour(string[] keys) : ClipBehaviour
    {
        protected override void OnFrame(object? bound, PlayingClip clip)
        {
            if (bound is not IBattleResultView view) return;
            foreach (var key in keys) view.SetDataProgress(key, clip.Progress);
        }
    }
}
