using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Where the view shows one player or NPC, and how it moves there. Angles are degrees, times seconds.</summary>
public sealed class TransformComponentData(ClientObject clientObject, bool isLocalPlayer)
{
    public bool isMoving;
    public float moveTime, moveElapsed;
    public Vector3 moveDest;

    /// <summary>Where the present glide began, or the last move ended.</summary>
    public Vector3 stopPos = UtilFunc.ToVector3(clientObject.position);
    public Vector3 position = UtilFunc.ToVector3(clientObject.position);

    /// <summary>Where the local player goes by its own input; zero in a glide.</summary>
    public Vector3 moveDir;
    public readonly ClientObject clientObject = clientObject;
    public readonly bool isLocalPlayer = isLocalPlayer;

    public bool isJumping;
    public Vector3 jumpStart, jumpMiddle, jumpTarget;
    public float jumpTime, jumpElapsed;

    public bool isRotating;
    /// <summary>In a second; below 0 to the left.</summary>
    public float rotateSpeed;
    public float targetAngle = clientObject.angle;
    /// <summary>What is left of the turn.</summary>
    public float angleDistance;
    public float angle = clientObject.angle;

    // Skills hold the heading, or keep their user from standing still.
    public bool lockMoveRotate, lockMoveRotate2, lockStopMove;

    public Node? transform;
    public Animator? anim;

    public bool isRotateLocked => lockMoveRotate || lockMoveRotate2;

    public MoveType moveType => clientObject.motionInfo.moveType;

    /// <summary>-1 when the model walks backwards.</summary>
    public float speedDir => !transform || Vector3.Dot(transform!.Forward, moveDir != Vector3.Zero ? moveDir : moveDest - stopPos) >= 0 ? 1 : -1;

    public void Place()
    {
        if (transform) transform!.Position = position;
    }

    public void Turn()
    {
        if (transform) transform!.Yaw = angle;
    }

    /// <summary>Turns the model toward where the glide goes. False when it does not turn.</summary>
    public bool FaceWay()
    {
        var way = moveDest - stopPos;
        if (!transform || (way.X == 0 && way.Z == 0)) return false;
        transform!.Yaw = TransformManager.GetAngle(way);
        return true;
    }

    public void ShowMoving()
    {
        if (!anim) return;
        anim!.SetFloat("Speed", 1);
        anim.SetFloat("SpeedDir", speedDir);
    }

    public void ShowStanding()
    {
        if (!anim) return;
        anim!.SetFloat("Speed", 0);
        anim.SetFloat("SpeedDir", 1);
    }

    public void EndMove()
    {
        isMoving = false;
        ShowStanding();
    }
}
