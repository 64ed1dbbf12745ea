using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Sends where the player wants to look, but not the same twice. The model turns when the simulation does it.</summary>
public sealed class SimRotateSender : Singleton<SimRotateSender>
{
    const float sendInterval = 2;

    /// <summary>At once.</summary>
    const int rotateSpeed = 0;

    const int NoAngle = -1;

    int mLastSendAngle = NoAngle;
    float mLastSendTime;

    /// <summary>The player does not aim: it looks where it goes.</summary>
    public bool rotateStopped { get; private set; } = true;

    /// <param name="angle">Degrees.</param>
    /// <param name="move_sim">The turn belongs to a move; else the player aims.</param>
    public void Rotate(int angle, bool move_sim)
    {
        if (SimClient.Instance is not { } client || MatchTime.currentTime < MatchTime.waitTime || client.mainPlayer is not { } player) return;
        if ((int)player.QueryAttr(Attr.cantRotate) >= 1)
        {
            Reset();
            return;
        }
        var now = (float)Time.Now;
        if (angle == mLastSendAngle && (now - mLastSendTime < sendInterval || angle == player.motionInfo.targetAngle)) return;

        var battle = NetBattleManager.Instance;
        var operation = (SimOperationRotateTarget)battle.GetOperation(SimOperationType.RotateTarget);
        operation.targetAngle = angle;
        operation.rotateSpeed = rotateSpeed;
        if (!battle.SendOperation(operation)) return;

        (mLastSendAngle, mLastSendTime) = (angle, now);
        if (!move_sim) rotateStopped = false;
    }

    public void StopRotate() => rotateStopped = true;

    /// <summary>The next turn is sent, whatever its heading.</summary>
    public void Reset() => mLastSendAngle = NoAngle;

    /// <summary>Between battles.</summary>
    public void ClearSingletonMemberData()
    {
        rotateStopped = true;
        mLastSendAngle = NoAngle;
        mLastSendTime = 0;
    }
}
