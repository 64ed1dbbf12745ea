using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Sends where the player wants to go, but not the same twice, and lets the player's model go there at once.</summary>
public sealed class SimMoveSender : Singleton<SimMoveSender>
{
    const float sendInterval = 2;

    /// <summary>While the simulation does not move the player yet, the same is sent again this soon.</summary>
    const float ShortInterval = 0.5f;

    const int NoAngle = -1;
    static readonly Point3 NoPosition = new(-10000, -10000, -10000);

    MoveType mLastSendMode;
    float mLastSendTime;
    int mLastSendAngle = NoAngle;
    Point3 mLastSendPosition;

    /// <summary>A skill keeps the player where it is: nothing is sent.</summary>
    public bool forbidSendMove { get; set; }

    static float Now => (float)Time.Now;

    /// <summary>Toward a heading from where the player's model stands. True when that is on its way to the simulation.</summary>
    public bool Move(Point3 from, int angle)
    {
        if (SimClient.Instance is not { } client || MatchTime.currentTime < MatchTime.waitTime || client.mainPlayer is not { } player) return false;
        if (forbidSendMove)
        {
            SimulateStop(player);
            return false;
        }
        var moveType = player.motionInfo.moveType;
        // A move that arrives after the return would lead back to where the player fell.
        if (moveType == MoveType.rushTarget || !(bool)player.QueryAttr(Attr.alive)) return false;
        var interval = moveType == MoveType.moveTarget ? sendInterval : ShortInterval;
        if (mLastSendMode == MoveType.moveTarget && angle == mLastSendAngle && Now - mLastSendTime < interval) return true;
        var battle = NetBattleManager.Instance;
        if (battle.simSceneInfo == null || (bool)player.QueryAttr(Attr.ignoreClientMove)) return false;

        var operation = (SimOperationMove)battle.GetOperation(SimOperationType.Move);
        operation.angle = angle;
        operation.beginPos = from;
        if (!battle.SendOperation(operation)) return false;

        (mLastSendMode, mLastSendTime, mLastSendAngle, mLastSendPosition) = (MoveType.moveTarget, Now, angle, NoPosition);
        SimulateMove(player, angle);
        return true;
    }

    public void StopMove(Point3 pos)
    {
        if (SimClient.Instance?.mainPlayer is not { } player) return;
        if (forbidSendMove || !(bool)player.QueryAttr(Attr.alive))
        {
            SimulateStop(player);
            return;
        }
        if (pos == mLastSendPosition) return;

        var battle = NetBattleManager.Instance;
        var operation = (SimOperationStopMove)battle.GetOperation(SimOperationType.StopMove);
        operation.stopPos = pos;
        if (!battle.SendOperation(operation)) return;

        (mLastSendMode, mLastSendTime, mLastSendPosition) = (MoveType.stop, Now, pos);
        SimulateStop(player);
    }

    /// <summary>The simulation has stopped the player: the next move is sent, whatever its heading.</summary>
    public void RecvStopAt(Point3 pos) => mLastSendMode = MoveType.stop;

    public void Reset()
    {
        mLastSendAngle = NoAngle;
        forbidSendMove = false;
        mLastSendPosition = NoPosition;
    }

    /// <summary>Between battles.</summary>
    public void ClearSingletonMemberData()
    {
        Reset();
        mLastSendTime = 0;
    }

    public static void SimulateMove(ClientObject player, int angle) => TransformManager.current?.Move(player.visualID, TransformManager.GetDirection(angle));

    public static void SimulateStop(ClientObject player) => TransformManager.current?.Stop(player.visualID);
}
