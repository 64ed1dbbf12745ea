namespace Skarn.Sim;

/// <summary>Bullets that fly: what stops them, how they explode and how their flight ends. A boomerang flies out, stays, and flies back to its shooter.</summary>
public sealed partial class BulletManager
{
    /// <summary>Milliseconds between two looks of a returning boomerang at its shooter.</summary>
    const int ReturnStep = 200;

    /// <summary>The square of the distance at which it is back.</summary>
    const int BackDistanceSquare = 60000;

    const int DefaultStayTime = 500;

    /// <summary>Units that it drifts on while it stays.</summary>
    const int StayDistance = 50;

    enum BoomerangStage
    {
        Out = 0,
        Stay = 1,
        Back = 2,
    }

    void OnBulletCheckCollide(object? sender, SimObjectCheckCollideEventArgs e) => e.result = IsStoppedBy(e.objId, e.collideObject);

    /// <summary>A bullet that goes through enemies hits each as it passes.</summary>
    static bool IsStoppedBy(ObjectID bullet, ObjectID other)
    {
        if (Engine.GetLogicType(other) is not (LogicType.player or LogicType.liveItem) || Engine.GetInt(other, Attr.cantCollideByBullet) >= 1) return false;
        if (!RelationManager.Check(Engine.GetObject(bullet, Attr.source), other, (RelationType)Engine.GetInt(bullet, Attr.bulletRelationType))) return false;

        if (!Engine.GetBool(bullet, Attr.canPenetrateEnemy)) return Engine.GetBool(other, Attr.alive) || Engine.GetBool(other, Attr.deadDontDestroy);
        if (Engine.GetBool(other, Attr.alive) && Engine.FindRecordRow(bullet, Rec.hitedObjRec, 0, other) < 0)
        {
            InnerHit(bullet, other);
            Engine.AddRecordRow(bullet, Rec.hitedObjRec, other);
        }
        return false;
    }

    void OnBulletCollide(object? sender, SimObjectCollideEventArgs e)
    {
        if (Engine.GetBool(e.objId, Attr.canPenetrateEnemy)) return;
        Engine.SetAttr(e.objId, Attr.hasHit, true);
        InnerHit(e.objId, e.collideObject);
    }

    void OnBulletMoved(object? sender, SimObjectMovedEventArgs e)
    {
        switch (e.moveResult)
        {
            // At an object the bullet has exploded already, so this is terrain.
            case MoveResult.collide: ExplodeAtEnd(e.objId); break;
            case MoveResult.succceed: OnArrived(e.objId); break;
        }
    }

    void OnArrived(ObjectID bullet)
    {
        if (TypeOf(bullet) == BulletType.Boomerang) GoOnBoomerang(bullet);
        else if (Engine.GetBool(bullet, Attr.destroyBoom)) ExplodeAtEnd(bullet);
        else Miss(bullet, hit: false);
    }

    static void ExplodeAtEnd(ObjectID bullet)
    {
        Engine.SetAttr(bullet, Attr.hasHit, true);
        InnerHit(bullet, ObjectID.Null);
    }

    /// <summary>Takes the bullet away without a victim. The view shows whether it ended on something.</summary>
    static void Miss(ObjectID bullet, bool hit)
    {
        Engine.SendView(SimCustomID.bulletMiss, bullet, hit, Engine.GetPosition(bullet));
        Engine.DeststroySimObject(bullet);
    }

    /// <summary>An explosion at an object or, with the Null id, at none. Rays and bullets that are gone do not explode.</summary>
    static void InnerHit(ObjectID bullet, ObjectID hitObject)
    {
        if (TypeOf(bullet) is not (BulletType.Fly or BulletType.Boomerang)) return;
        if (!hitObject.IsNull) Engine.SetAttr(bullet, Attr.hitObject, hitObject);
        OnFlyBulletHit(bullet, hitObject);
    }

    void OnFlyBulletActive(ObjectID bullet)
    {
        // Who stands between the shooter and the place where the bullet begins is hit at once.
        var sourcePosition = Engine.GetPosition(Engine.GetObject(bullet, Attr.source));
        var position = Engine.GetPosition(bullet);
        if (!Engine.CheckCollide(bullet, sourcePosition, out _, out var blocker))
        {
            if (!Engine.GetBool(bullet, Attr.canPenetrateEnemy))
            {
                Engine.StopAt(bullet, sourcePosition, Engine.GetAngle(bullet), clientImmediately: false);
                Engine.SetAttr(bullet, Attr.hasHit, true);
            }
            InnerHit(bullet, blocker);
        }
        SetOut(bullet, position, Engine.GetInt(bullet, Attr.flyDistance));
    }

    /// <summary>Begins the flight of a bullet, if that is still there. One that has no way to go has arrived.</summary>
    void SetOut(ObjectID bullet, Point3 from, int distance)
    {
        var to = Point3.Translate(from, Engine.GetAngle(bullet), distance);
        if (!Engine.FlyTarget(bullet, from, to, Engine.GetInt(bullet, Attr.speed)) && Engine.ExistsSimObject(bullet)) OnArrived(bullet);
    }

    /// <summary>Hits the one object or, with another count, all in the area, and ends the bullet unless it goes through what it hits.</summary>
    static void OnFlyBulletHit(ObjectID bullet, ObjectID hitObject)
    {
        var source = Engine.GetObject(bullet, Attr.source);
        var position = Engine.GetPosition(bullet);
        var meetsTerrain = Engine.GetCollideTerrain(bullet);
        var most = Engine.GetInt(bullet, Attr.maxEffectCount);
        if (most == 1)
        {
            if (Engine.ExistsSimObject(hitObject) && (!meetsTerrain || IsOpen(position, Engine.GetPosition(hitObject)))) OnHitTarget(bullet, source, hitObject);
        }
        else
        {
            var targets = GetBulletEffectTargets(bullet);
            if (Engine.ExistsSimObject(hitObject) && !targets.Contains(hitObject)) targets.Add(hitObject);
            var count = 0;
            foreach (var target in targets)
            {
                if (most >= 1 && count >= most) break;
                if (!Engine.ExistsSimObject(target)) continue;
                var place = Engine.GetPosition(target);
                if (meetsTerrain && !((target == hitObject || CanSee(position, place)) && CanReach(position, place))) continue;
                OnHitTarget(bullet, source, target);
                count++;    // Friends and the dead use up a place too.
            }
        }

        var penetrates = Engine.GetBool(bullet, Attr.canPenetrateEnemy);
        var hasHit = Engine.GetBool(bullet, Attr.hasHit);
        if (penetrates && !hasHit) return;
        if (penetrates || hasHit && !Engine.GetBool(bullet, Attr.hasHitTarget)) Miss(bullet, hit: true);
        else Engine.DeststroySimObject(bullet);
    }

    void OnBoomerangBulletActive(ObjectID bullet)
    {
        var position = Engine.GetPosition(bullet);
        var source = Engine.GetObject(bullet, Attr.source);
        var angle = Engine.GetAngle(bullet);
        var speed = Engine.GetInt(bullet, Attr.speed);
        var distance = (int)((Fix64)Engine.GetInt(bullet, Attr.boomerangFlyTime) / Fix64._1000 * (Fix64)speed);
        Engine.SendView(SimCustomID.bulletBoomerang, bullet, source, position, Point3.Translate(position, angle, distance), Engine.GetText(bullet, Attr.visualId), angle,
            Engine.GetInt(source, Attr.heroIndex), Engine.GetInt(source, Attr.skinIndex), speed);

        if (!Engine.CheckCollide(bullet, Engine.GetPosition(source), out _, out var blocker)) InnerHit(bullet, blocker);
        SetOut(bullet, position, distance);
    }

    /// <summary>The present part of a boomerang's way is over.</summary>
    void GoOnBoomerang(ObjectID bullet)
    {
        switch ((BoomerangStage)Engine.GetInt(bullet, Attr.boomerangStage))
        {
            case BoomerangStage.Out:
                var stayTime = Engine.GetInt(bullet, Attr.boomerangStayTime);
                if (stayTime == 0)
                {
                    Engine.logger.Error("回旋镖子弹停留时间配置错误！！！ ");
                    stayTime = DefaultStayTime;
                }
                var position = Engine.GetPosition(bullet);
                Engine.FlyTarget(bullet, position, Point3.Translate(position, Engine.GetAngle(bullet), StayDistance), StayDistance * 1000 / stayTime);
                Engine.SetAttr(bullet, Attr.boomerangStage, (int)BoomerangStage.Stay);
                break;

            case BoomerangStage.Stay:
                Engine.ClearRecord(bullet, Rec.hitedObjRec);    // On its way back it hits them again.
                var source = Engine.GetObject(bullet, Attr.source);
                if (!Engine.ExistsSimObject(source) || !Engine.GetBool(source, Attr.alive))
                {
                    Miss(bullet, hit: false);
                    break;
                }
                FlyBack(bullet, Engine.GetPosition(source), ReturnStep);
                if (!Engine.ExistsHeartBeat(bullet, HB_Boomerang)) Engine.AddHeartBeat(bullet, HB_Boomerang, ReturnStep, VarList.Empty);
                Engine.SetAttr(bullet, Attr.boomerangStage, (int)BoomerangStage.Back);
                Engine.SendView(SimCustomID.bulletBoomerangBack, bullet, Engine.GetInt(bullet, Attr.speed));
                break;
        }
    }

    static void FlyBack(ObjectID bullet, Point3 to, int time)
    {
        var from = Engine.GetPosition(bullet);
        var speed = Engine.GetInt(bullet, Attr.speed);
        var heading = Point.GetAngle(new(to.x - from.x, to.z - from.z));
        Engine.FlyTarget(bullet, from, Point3.Translate(from, heading, speed * time / 1000), speed);
    }

    void HB_Boomerang(ObjectID bullet, int sepTime, VarList paras)
    {
        var sourcePosition = Engine.GetPosition(Engine.GetObject(bullet, Attr.source));
        if (Point3.DistanceSquare(Engine.GetPosition(bullet), sourcePosition) > BackDistanceSquare) FlyBack(bullet, sourcePosition, sepTime);
        else Miss(bullet, hit: false);
    }
}
