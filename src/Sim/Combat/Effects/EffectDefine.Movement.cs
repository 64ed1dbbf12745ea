namespace Skarn.Sim;

/// <summary>Dashes, blinks, knock-backs and jumps.</summary>
public abstract partial class EffectDefine
{
    /// <summary>Under this number the target remembers where it stood, for a later <see cref="movePos_MoveType.backPos"/>.</summary>
    public int movePos_SourcePosIndex;
    public movePos_MoveType movePos_moveType;
    public int movePos_SelectPosMaxDistance;
    public int movePos_SelectPosMinDistance;

    /// <summary>Units per second.</summary>
    public int movePos_speed;

    /// <summary>Milliseconds.</summary>
    public int movePos_time;

    /// <summary>A knock-back pulls instead.</summary>
    public bool movePos_antiHitBack;

    /// <summary>Degrees.</summary>
    public int movePos_forwardOffset;

    public enum movePos_MoveType
    {
        /// <summary>A dash the way the target faces.</summary>
        curPosOffset_RoleFaceDir = 0,

        /// <summary>A dash the way it walks.</summary>
        curPosOffset_RoleMoveDir = 1,

        /// <summary>Only remembers the place.</summary>
        targetPos = 2,

        /// <summary>A blink to the aimed place.</summary>
        selectPos = 3,
        backPos = 4,
        hitBackMove = 5,

        /// <summary>A blink to its last bullet.</summary>
        bulletPos = 6,
        faceDirJumpMove = 7,
    }

    protected void Excute_movePos(ObjectID source, ObjectID target, Point3? selectPos, int? buffUid, ObjectID? bulletObj) => throw new NotImplementedException();

    /// <summary>Goes on with a dash the way the last one went.</summary>
    protected void Excute_continueFixRushAngle(ObjectID target) => throw new NotImplementedException();

    /// <summary>Undoes what a buffer's move blocks, and ends its rush.</summary>
    protected void RecoverMovePos(ObjectID target)
    {
        Engine.StopRush(target);
        switch (movePos_moveType)
        {
            case movePos_MoveType.hitBackMove when Engine.GetBool(target, Attr.isFix):
                break;
            case movePos_MoveType.curPosOffset_RoleFaceDir or movePos_MoveType.curPosOffset_RoleMoveDir or movePos_MoveType.hitBackMove:
                Engine.AddToAttr(target, Attr.cantRotate, -1);
                break;
            case movePos_MoveType.faceDirJumpMove:
                Engine.AddToAttr(target, Attr.cantRotate, -1);
                Engine.AddToAttr(target, Attr.damageImmunity, -1);
                Engine.AddToAttr(target, Attr.cantCollideByBullet, -1);
                break;
        }
    }

    /// <summary>The nearest ground that can be stood on, on the way back from the target point to the source.</summary>
    protected static Point GetValidPointByLine(Point targetPoint, Point srcPoint, ObjectID self) => throw new NotImplementedException();
}
