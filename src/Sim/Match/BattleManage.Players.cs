namespace Skarn.Sim;

public sealed partial class BattleManage
{
    /// <summary>By player index. Players who were removed keep their place.</summary>
    public readonly List<ObjectID> mPlayerList = [];

    /// <summary>For each group the indexes of its players.</summary>
    public readonly List<List<int>> mGroupPlayerList = [];

    /// <summary>Whether the player is out of the fight.</summary>
    public bool OutFightState(ObjectID role) => throw new NotImplementedException();

    /// <summary>Puts a player into the fight, which it leaves 3 seconds after the last call.</summary>
    public void ExitOutFightState(ObjectID role) => throw new NotImplementedException();

    /// <summary>
    /// Shows a number or word above the target.
    /// The view of <paramref name="player"/> decides how it looks.
    /// </summary>
    public void SendBalloon(BalloonType balloonType, ObjectID player, ObjectID target, int? value = null) => throw new NotImplementedException();
}
