using Skarn.Sim;

namespace Skarn.Client;

public sealed partial class ClientObject
{
    /// <summary>How an object moves and turns. Read the types first: what belongs to a motion that has ended may be old.</summary>
    public sealed class MotionInfo
    {
        public RotateType rotateType;
        public int rotateSpeed;

        /// <summary>Degrees.</summary>
        public int targetAngle;

        /// <summary>The battle's time in milliseconds; 0 without a turn.</summary>
        public int beginRotateTick;
        public int beginRotateAngle;

        /// <summary>Not 0 when even the local player's model must take the angle.</summary>
        public int clientForceRotate;
        public MoveType moveType;

        /// <summary>Units in a second.</summary>
        public int moveSpeed;

        /// <summary>Always 0.</summary>
        public int aSpeed;

        /// <summary>Whether the last stop puts the model there at once.</summary>
        public bool clientImmediately;

        /// <summary>Always 0.</summary>
        public int moveAngle;

        /// <summary>Where the motion ends, or where the object rests.</summary>
        public Point3 targetPosition;

        /// <summary>Where the last motion began.</summary>
        public Point3 beginPosition;

        /// <summary>The battle's time in milliseconds; 0 at rest.</summary>
        public int beginMoveTick;
    }

    static int now => SimClient.Instance?.messageTick ?? 0;

    /// <summary>A new object stands still.</summary>
    internal void Rest()
    {
        motionInfo.moveType = MoveType.stop;
        motionInfo.rotateType = RotateType.stop;
        motionInfo.targetAngle = angle;
        motionInfo.targetPosition = position;
    }

    public void StopAt(Point3 position, int angle, bool clientImmediately)
    {
        StopMove(position);
        motionInfo.clientImmediately = clientImmediately;
        motionInfo.rotateSpeed = 0;
        motionInfo.beginRotateTick = 0;
        motionInfo.targetAngle = mCollide.angle = angle;
    }

    public void StopRotate(int angle, int forceRotate)
    {
        motionInfo.rotateType = RotateType.stop;
        motionInfo.rotateSpeed = 0;
        motionInfo.beginRotateTick = 0;
        motionInfo.clientForceRotate = forceRotate;
        motionInfo.targetAngle = mCollide.angle = angle;
    }

    public void StopMove(Point3 position)
    {
        motionInfo.moveType = MoveType.stop;
        motionInfo.moveSpeed = 0;
        motionInfo.aSpeed = 0;
        motionInfo.beginMoveTick = 0;
        motionInfo.targetPosition = mCollide.position = position;
    }

    public void RotateTarget(int angle, int targetAngle, int speed, int clientForceRotate)
    {
        motionInfo.rotateType = RotateType.rotateTarget;
        motionInfo.clientForceRotate = clientForceRotate;
        motionInfo.rotateSpeed = speed;
        motionInfo.beginRotateTick = now;
        motionInfo.beginRotateAngle = mCollide.angle = angle;
        motionInfo.targetAngle = targetAngle;
    }

    public void MoveTarget(Point3 from, Point3 to, int speed) => Begin(MoveType.moveTarget, from, to, speed);

    /// <summary>The acceleration is not kept.</summary>
    public void RushTarget(Point3 from, Point3 to, int speed, int aspeed) => Begin(MoveType.rushTarget, from, to, speed);

    public void FlyTarget(Point3 from, Point3 to, int speed) => Begin(MoveType.flyTarget, from, to, speed);

    void Begin(MoveType type, Point3 from, Point3 to, int speed)
    {
        motionInfo.moveType = type;
        motionInfo.moveSpeed = speed;
        motionInfo.aSpeed = 0;
        motionInfo.beginPosition = mCollide.position = from;
        motionInfo.targetPosition = to;
        motionInfo.beginMoveTick = now;
    }
}
