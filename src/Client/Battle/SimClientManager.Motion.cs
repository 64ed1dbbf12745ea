using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

// What moves in the simulation moves on the screen.
public sealed partial class SimClientManager
{
    void FollowMotion(SimClientNetManager battle)
    {
        battle.OnSimClientObjStop += OnSimClientObjOnStop;
        battle.OnSimClientObjStopRotate += OnSimClientObjStopRotate;
        battle.OnSimClientObjStopMove += OnSimClientObjStopMove;
        battle.OnSimClientObjBeginRotate += OnSimClientObjBeginRotate;
        battle.OnSimClientObjBeginMove += OnSimClientObjBeginMove;
        battle.OnSimClientObjBeginRush += OnSimClientObjBeginRush;
        battle.OnSimClientObjBeginFly += OnSimClientObjBeginFly;
        battle.OnSimClientObjStopFly += OnSimClientObjStopFly;
    }

    void LeaveMotion(SimClientNetManager battle)
    {
        battle.OnSimClientObjStop -= OnSimClientObjOnStop;
        battle.OnSimClientObjStopRotate -= OnSimClientObjStopRotate;
        battle.OnSimClientObjStopMove -= OnSimClientObjStopMove;
        battle.OnSimClientObjBeginRotate -= OnSimClientObjBeginRotate;
        battle.OnSimClientObjBeginMove -= OnSimClientObjBeginMove;
        battle.OnSimClientObjBeginRush -= OnSimClientObjBeginRush;
        battle.OnSimClientObjBeginFly -= OnSimClientObjBeginFly;
        battle.OnSimClientObjStopFly -= OnSimClientObjStopFly;
    }

    /// <summary>For an object that moves or turns already when it appears.</summary>
    void GoOnMoving(ClientObject obj)
    {
        if (obj.motionInfo is { rotateType: RotateType.rotateTarget, rotateSpeed: not 0 }) OnSimClientObjBeginRotate(obj);
        if (obj.motionInfo.moveType == MoveType.moveTarget) OnSimClientObjBeginMove(obj);
        else if (obj.motionInfo.moveType == MoveType.rushTarget) OnSimClientObjBeginRush(obj);
        else if (obj.motionInfo.moveType == MoveType.flyTarget) OnSimClientObjBeginFly(obj);
    }

    static bool IsLocalPlayer(ClientObject obj) => SimClient.Instance?.mainPlayer == obj;

    public void OnSimClientObjBeginMove(ClientObject obj)
    {
        var speed = obj.motionInfo.moveSpeed;
        if (speed == 0) return;
        if (ISimEngine.Instance is { frameTick: 0 })
        {
            Logger.Error("ISimEngine.Instance.frameTick is zero");
            return;
        }
        var dest = UtilFunc.ToVector3(obj.motionInfo.targetPosition);
        var from = UtilFunc.ToVector3(obj.position) with { Y = dest.Y };
        CatchUp(obj, from);
        if (SimClient.Instance == null) return;
        // The local player's model goes by its own input.
        if (!IsLocalPlayer(obj)) TransformManager.current?.MoveTo(obj.visualID, dest, Vector3.Distance(from, dest) / speed);
        else if (SimRotateSender.Instance.rotateStopped) TransformManager.current?.StopRotate(obj.visualID, obj.angle);
    }

    void OnSimClientObjBeginRush(ClientObject obj)
    {
        var speed = obj.motionInfo.moveSpeed;
        if (speed == 0) return;
        var dest = UtilFunc.ToVector3(obj.motionInfo.targetPosition) with { Y = 0 };
        var from = UtilFunc.ToVector3(obj.position) with { Y = 0 };
        CatchUp(obj, from);
        TransformManager.current?.MoveTo(obj.visualID, dest, Vector3.Distance(from, dest) / speed);
    }

    static void OnSimClientObjBeginFly(ClientObject obj)
    {
        var speed = obj.motionInfo.moveSpeed;
        if (speed == 0) return;
        var dest = UtilFunc.ToVector3(obj.motionInfo.targetPosition) with { Y = 0 };
        var from = UtilFunc.ToVector3(obj.position) with { Y = 0 };
        FlyManager.current?.FlyTo(obj.visualID, dest, Vector3.Distance(from, dest) / speed);
    }

    static void OnSimClientObjStopFly(ClientObject obj) => FlyManager.current?.StopFly(obj.visualID, UtilFunc.ToVector3(obj.position));

    /// <summary>A model that is far behind is put where its object is.</summary>
    static void CatchUp(ClientObject obj, Vector3 position)
    {
        if (VisualManager.GetGameObject(obj.visualID) is { } model && IsFarBehind(obj, model)) TransformManager.current?.SetPosition(obj.visualID, position);
    }

    /// <summary>By more than a second of its way; the local player's may be as far ahead as the battle believes it.</summary>
    internal static bool IsFarBehind(ClientObject obj, Node model)
    {
        var speed = obj.motionInfo.moveSpeed;
        var shown = new Foundation.Point((int)model.Position.X, (int)model.Position.Z);
        return Foundation.Point.Distance(shown, new(obj.position.x, obj.position.z)) > (IsLocalPlayer(obj) ? OperationManage.Tolerance(speed) : speed);
    }

    void OnSimClientObjBeginRotate(ClientObject obj)
    {
        if (SimClient.Instance == null || IsLocalPlayer(obj)) return;
        var motion = obj.motionInfo;
        TransformManager.current?.RotateTo(obj.visualID, motion.beginRotateAngle, motion.targetAngle, motion.rotateSpeed);
    }

    void OnSimClientObjOnStop(ClientObject obj)
    {
        StopModel(obj, obj.motionInfo.clientImmediately);
        if (!IsLocalPlayer(obj))
        {
            TransformManager.current?.LookTo(obj.visualID, obj.angle);
            return;
        }
        SimRotateSender.Instance.Reset();
        SimMoveSender.Instance.RecvStopAt(obj.position);
    }

    void OnSimClientObjStopMove(ClientObject obj)
    {
        StopModel(obj, immediately: false);
        if (IsLocalPlayer(obj)) SimMoveSender.Instance.RecvStopAt(obj.position);
    }

    static void StopModel(ClientObject obj, bool immediately) =>
        TransformManager.current?.StopMove(obj.visualID, UtilFunc.ToVector3(obj.position), obj.motionInfo.moveSpeed, immediately);

    void OnSimClientObjStopRotate(ClientObject obj)
    {
        if (SimClient.Instance == null) return;
        if (!IsLocalPlayer(obj) || SimRotateSender.Instance.rotateStopped || obj.motionInfo.clientForceRotate != 0)
            TransformManager.current?.StopRotate(obj.visualID, obj.angle);
    }

    /// <summary>Where an object is that was announced on its way.</summary>
    public static Vector3 GetBornPosition(ClientObject obj)
    {
        var motion = obj.motionInfo;
        if (motion.moveType == MoveType.stop || motion.moveSpeed == 0) return UtilFunc.ToVector3(obj.position);
        // Whole seconds.
        var seconds = (SimClientNetManager.Instance.simTick - motion.beginMoveTick) / 1000;
        var duration = Point3.Distance2D(motion.beginPosition, motion.targetPosition) / motion.moveSpeed;
        return UtilFunc.ToVector3(duration < seconds ? motion.targetPosition
            : Point3.Translate2D(motion.beginPosition, motion.targetPosition, motion.moveSpeed * seconds));
    }
}
