namespace Skarn.Sim;

public static class MotionFunc
{
    /// <summary>Makes the shorter turn, of 0 to 180 degrees, out of a difference of angles, and gives the speed its direction.</summary>
    public static int GetRotateAngle(int angle, ref int rotateSpeed)
    {
        if (angle < 0)
        {
            rotateSpeed = -rotateSpeed;
            angle = -angle;
        }
        if (angle <= 180) return angle;
        rotateSpeed = -rotateSpeed;
        return 360 - angle;
    }
}
