/*
 * Turns a configured bullet into a simulation object and takes it from birth to its hit.
 * CreateBullet places the bullet and has InitBullet copy the configuration into attributes; the
 * after-create callback sets its collisions and activates it, at once or after a delay. Range and
 * Ray bullets then hit and are destroyed within that activation, while Fly and Boomerang bullets
 * go to handlers of their own. The steps share their data through the bullet's attributes, so each
 * has to be written before the step that reads it.
 */
namespace Skarn.Sim;

/// <summary>
/// Bullets: their creation, areas and hits, and the kinds that act at once. Those that fly stand in <c>BulletManager.Flying.cs</c>.
/// </summary>
public sealed partial class BulletManager : ISimLogic
{
    const int MostFlyDistance = 100000;

    /// <summary>The greatest difference in height between an explosion and its victim.</summary>
    const int MostHeightDifference = 124;

    /// <summary>
    /// Flags joined into one mask for the area queries. It only narrows the search: ConfigForHit
    /// decides later, by logic type and by being alive.
    /// </summary>
    const int VictimKinds = (int)(SimObjectType.player | SimObjectType.npc | SimObjectType.item);

    public override bool Init()
    {
        Engine.RegEventCallback(LogicType.bullet, SimEventType.onAfterCreate, OnBulletAfterCreate);
        Engine.RegEventCallback(LogicType.bullet, SimEventType.onCheckCollide, OnBulletCheckCollide);
        Engine.RegEventCallback(LogicType.bullet, SimEventType.onCollide, OnBulletCollide);
        Engine.RegEventCallback(LogicType.bullet, SimEventType.onMoved, OnBulletMoved);
        return true;
    }

    /// <summary>
    /// The new bullet, or the Null id.
    /// It heads where the source does, plus the offset. A speed replaces the configured one.
    /// </summary>
    public ObjectID CreateBullet(string config, ObjectID source, Point3 bornPos, int offsetAngle, int chargeTime, ObjectID? target = null, Point3? targetPoint = null, int? speed = null)
    {
        if (Config.GetbulletConfig(config) is not { } bulletConfig)
        {
            Engine.logger.Error("子弹总表没有配置！！！！ key: " + config);
            return ObjectID.Null;
        }
        if (!Engine.ExistsSimObject(source)) return ObjectID.Null;

        var body = SimCollideFactory.get(SimCollideType.sphere);
        body.radius = bulletConfig.bulletRadius;
        var (position, angle) = GetBornPosition(source, bornPos, offsetAngle, bulletConfig);
        // OnBulletAfterCreate reads the kind, the delay and the terrain flag from attributes, so
        // they are filled inside the creation callback and not after the call returns.
        var created = Engine.CreateSimObject(LogicType.bullet, position.x, position.y, position.z, angle, body, forceCreatePos: false, bullet =>
        {
            InitBullet(bullet, config, bulletConfig, source, offsetAngle, chargeTime, speed ?? bulletConfig.speed);
            return true;
        });
        // Range and Ray bullets without a delay are destroyed as soon as they activate, so the id
        // recorded and returned here may already name no object.
        if (bulletConfig.canRecordPos) Engine.SetAttr(source, Attr.recordBullet, created);
        return created;
    }

    /// <summary>
    /// Offsets grow with the source's size. With scaleMul 50 the size is 150 percent: offsetX 40
    /// becomes 60, the height 75 becomes 112 after truncation, and randomOffsetX 20 spreads by up
    /// to 30 either way.
    /// </summary>
    static (Point3 position, int angle) GetBornPosition(ObjectID source, Point3 bornPos, int offsetAngle, SimBulletConfig config)
    {
        var angle = Angle.normalizeAngle(offsetAngle + Engine.GetAngle(source));
        // The floor of 0 keeps Spread's bounds in order. At scaleMul -150 the size would be -50,
        // and a spread of 20 would ask for Range(10, -9).
        var size = Math.Max(Engine.GetIntIfAny(source, Attr.scaleMul) + 100, 0);     // percent
        var offset = new Point3(config.offsetX * size / 100 + Spread(config.randomOffsetX), 75 * size / 100, config.offsetZ * size / 100 + Spread(config.randomOffsetZ));
        return (Point3.Translate(bornPos, angle, offset), angle);

        // Draws also when there is no spread.
        int Spread(int offset)
        {
            var most = size * Math.Abs(offset) / 100;
            return Engine.Range(-most, most + 1);
        }
    }

    static void InitBullet(ObjectID bullet, string key, SimBulletConfig config, ObjectID source, int offsetAngle, int chargeTime, int speed)
    {
        // The division is done in Fix64 so that its fraction survives: speed 1500 and life 2500
        // give 3750, where whole numbers would give 3000. The cast to int drops what fraction is
        // left at the end.
        var flyDistance = (int)((Fix64)speed * ((Fix64)config.life / Fix64._1000));
        if (flyDistance > MostFlyDistance)
        {
            Engine.logger.Error("子弹的speed和life 太大了！！！ ID: " + key);
            flyDistance = MostFlyDistance;
        }

        // Camp and sourceAngle are taken from the source as it stands at this moment. The
        // configuration's key is stored as well, since ConfigForHit needs it to find the effects
        // when the bullet hits.
        Engine.SetAttrs(bullet,
            (Attr.bulletType, (int)config.bulletType),
            (Attr.rangeEffectType, config.rangeEffectType),
            (Attr.bulletRelationType, (int)config.bulletRelationType),
            (Attr.bulletDamageRangeType, (int)config.bulletDamageRangeType),
            (Attr.damageRadius, config.damageRadius),
            (Attr.damageLength, config.damageLength),
            (Attr.damageWidth, config.damageWidth),
            (Attr.damageHeight, config.damageHeight),
            (Attr.damageAngle, config.damageAngle),
            (Attr.speed, speed),
            (Attr.flyDistance, flyDistance),
            (Attr.delayActiveTime, config.delayActiveTime),
            (Attr.maxEffectCount, config.maxEffectCount),
            (Attr.offsetX, config.offsetX),
            (Attr.offsetZ, config.offsetZ),
            (Attr.randomOffsetX, config.randomOffsetX),
            (Attr.randomOffsetZ, config.randomOffsetZ),
            (Attr.rayRange, config.rayRange),
            (Attr.bulletVaMulAdd, config.bulletVaMulAdd),
            (Attr.bulletVaDamageMulAdd, config.bulletVaDamageMulAdd),
            (Attr.config, key),
            (Attr.source, source),
            (Attr.visualId, config.bulletVisualId),
            (Attr.camp, Engine.GetInt(source, Attr.camp)),
            (Attr.sourceAngle, Engine.GetTargetAngle(source)),
            (Attr.offsetAngle, offsetAngle),
            (Attr.destroyBoom, config.destroyBoom),
            (Attr.canPenetrateEnemy, config.canPenetrateEnemy),
            (Attr.canPenetrateTerrain, config.canPenetrateTerrain),
            (Attr.cantHideByGrass, config.cantHideByGrass),
            (Attr.cantAddSp, config.cantAddSp),
            (Attr.chargeTime, chargeTime));
        if (config.bulletType == BulletType.Boomerang)
            Engine.SetAttrs(bullet, (Attr.boomerangFlyTime, config.boomerangFlyTime), (Attr.boomerangStayTime, config.boomerangStayTime));
    }

    void OnBulletAfterCreate(object? sender, SimObjectEventArgs e)
    {
        var bullet = e.objId;
        if (TypeOf(bullet) is BulletType.Fly or BulletType.FlyToPos or BulletType.Boomerang) Engine.SetSpringer(bullet, true);
        // The flag has a second use: OnRangeBulletHit reads it back through GetCollideTerrain to
        // decide whether walls and height shield a victim.
        var meetsTerrain = !Engine.GetBool(bullet, Attr.canPenetrateTerrain);
        Engine.SetCollideTerrain(bullet, meetsTerrain);
        Engine.SetCollideCircle(bullet, meetsTerrain);

        var delay = Engine.GetInt(bullet, Attr.delayActiveTime);
        // A delay of 0 or less activates the bullet within this call; 1 or more leaves it to a
        // one-time heartbeat, whose signature the handler follows.
        if (delay < 1) HBBullteDelayActive(bullet, 0, VarList.Empty);
        else Engine.AddHeartOnce(bullet, HBBullteDelayActive, delay);
    }

    void HBBullteDelayActive(ObjectID bullet, int sepTime, VarList paras)
    {
        // Has to come before the switch, because Range and Ray bullets hit inside it and a
        // bulletLife condition on that hit counts the age from activeTime. For them the age is 0.
        Engine.SetAttr(bullet, Attr.activeTime, Engine.tick);
        switch (TypeOf(bullet))
        {
            case BulletType.Fly: OnFlyBulletActive(bullet); break;
            case BulletType.Range: OnRangeBulletHit(bullet); break;
            case BulletType.Ray: OnRayBulletHit(bullet); break;
            case BulletType.Boomerang: OnBoomerangBulletActive(bullet); break;
        }
    }

    /// <summary>No kind at all once the bullet is gone.</summary>
    static BulletType TypeOf(ObjectID bullet) => (BulletType)Engine.GetInt(bullet, Attr.bulletType);

    /// <summary>
    /// Position, angle and relation are read once before the loop, so the effects of an early hit
    /// do not alter them for later targets.
    /// </summary>
    static void OnRangeBulletHit(ObjectID bullet)
    {
        var source = Engine.GetObject(bullet, Attr.source);
        var relation = (RelationType)Engine.GetInt(bullet, Attr.bulletRelationType);
        var meetsTerrain = Engine.GetCollideTerrain(bullet);
        var position = Engine.GetPosition(bullet);
        var angle = Engine.GetAngle(bullet);
        var visualId = Engine.GetText(bullet, Attr.visualId);
        var most = Engine.GetInt(bullet, Attr.maxEffectCount);
        var count = 0;
        foreach (var target in GetBulletEffectTargets(bullet))
        {
            // A limit below 1 means no limit. With 3, the loop stops before a fourth target; those
            // skipped by the checks below do not count.
            if (most >= 1 && count >= most) break;
            // Existence is asked again for each target, since the effects of an earlier hit may
            // have removed it.
            if (!Engine.ExistsSimObject(target) || !RelationManager.Check(source, target, relation)) continue;
            var place = Engine.GetPosition(target);
            // A bullet that collides with terrain needs a clear flight path, no dynamic obstacle
            // and a height difference within the limit; one that penetrates terrain hits
            // regardless of all three.
            if (meetsTerrain && !(CanSee(position, place) && CanReach(position, place))) continue;
            OnHitTarget2(bullet, source, target, visualId, place, angle);
            count++;
        }
        // Comes last, since each hit still reads the bullet's attributes and hands the bullet to
        // the effects.
        Engine.DeststroySimObject(bullet);
    }

    static bool CanSee(Point3 from, Point3 to) => Engine.TraceFly(from.x, from.y, from.z, to.x, to.y, to.z);

    /// <summary>
    /// The limit itself still passes: a difference of 124 is within reach, 125 is not.
    /// </summary>
    static bool CanReach(Point3 from, Point3 to) => IsOpen(from, to) && Math.Abs(from.y - to.y) <= MostHeightDifference;

    /// <summary>Whether no obstacle stands between.</summary>
    static bool IsOpen(Point3 from, Point3 to) => Engine.TraceDynamicObstacle(from.x, from.z, to.x, to.z, needGetArrivePos: false, out _);

    static void OnRayBulletHit(ObjectID bullet)
    {
        var source = Engine.GetObject(bullet, Attr.source);
        var visualId = Engine.GetText(bullet, Attr.visualId);
        var angle = Engine.GetAngle(bullet);
        var position = Engine.GetPosition(bullet);
        var start = new Point3(position.x, position.y, position.z);

        var end = Point3.Translate(start, angle, Engine.GetInt(bullet, Attr.rayRange));
        // The trace replaces the full-range end with its own, so the collision test below covers
        // only what the terrain left of the ray. If it fails, start and end coincide.
        if (!Engine.sceneInfo.TraceFly(Engine.GetCollide(bullet)!.radius, start, end, out end)) end = start;    // A wall right before it.
        if (!Engine.CheckCollide(bullet, end, out end, out var blocker)) OnHitTarget2(bullet, source, blocker, visualId, end, angle);
        if (visualId != "")
            Engine.SendView(SimCustomID.bulletRay, visualId, start, end, angle, Engine.GetInt(source, Attr.heroIndex), Engine.GetInt(source, Attr.skinIndex), source);
        Engine.DeststroySimObject(bullet);
    }

    /// <summary>A hit of a bullet that flies, which the view knows.</summary>
    static void OnHitTarget(ObjectID bullet, ObjectID source, ObjectID target)
    {
        if (ConfigForHit(bullet, target) is not { } config) return;
        Engine.SendView(SimCustomID.bulletHit, bullet, target);
        Engine.SetAttr(bullet, Attr.hasHitTarget, true);
        RunEffects(config, bullet, source, target);
    }

    /// <summary>A hit of a bullet that is gone before the view could show it.</summary>
    static void OnHitTarget2(ObjectID bullet, ObjectID source, ObjectID target, string visualId, Point3 arrive, int angle)
    {
        if (ConfigForHit(bullet, target) is not { } config) return;
        // A blow bursts on nobody whom it cannot hurt.
        var isSafe = Engine.GetInt(target, Attr.damageImmunity) > 0 && RelationManager.IsEnemy(source, target);
        if (visualId != "" && !isSafe)
            Engine.SendView(SimCustomID.bulletHit2, visualId, arrive, angle, Engine.GetInt(source, Attr.heroIndex), Engine.GetInt(source, Attr.skinIndex));
        // Runs for an immune enemy too: isSafe only holds back the view.
        RunEffects(config, bullet, source, target);
    }

    /// <summary>The bullet's configuration; none when the target cannot be hit. The bullet stands for its source, so nobody is itself.</summary>
    static SimBulletConfig? ConfigForHit(ObjectID bullet, ObjectID target)
    {
        if (Engine.GetLogicType(target) is not (LogicType.player or LogicType.liveItem) || !Engine.GetBool(target, Attr.alive)) return null;
        if (!RelationManager.Check(bullet, target, (RelationType)Engine.GetInt(bullet, Attr.bulletRelationType))) return null;
        return Config.GetbulletConfig(Engine.GetText(bullet, Attr.config));
    }

    /// <summary>
    /// Effects run in the order of the configuration. The target was checked once before the first
    /// and is not checked again between them.
    /// </summary>
    static void RunEffects(SimBulletConfig config, ObjectID bullet, ObjectID source, ObjectID target)
    {
        foreach (var effect in config.effectDefineBullet) effect.Excute(new(source, target, TriggerEvent.BulletHit, bullet));
    }

    /// <summary>All objects in the bullet's area, in the order in which they are hit.</summary>
    static List<ObjectID> GetBulletEffectTargets(ObjectID bullet) => (BulletDamageRangeType)Engine.GetInt(bullet, Attr.bulletDamageRangeType) switch
    {
        BulletDamageRangeType.Circle => Engine.GetRangeObject(bullet, Engine.GetInt(bullet, Attr.damageRadius), VictimKinds),
        BulletDamageRangeType.Sector =>
            Engine.GetSectorObject(bullet, Engine.GetAngle(bullet), Engine.GetInt(bullet, Attr.damageRadius), Engine.GetInt(bullet, Attr.damageAngle), VictimKinds),
        BulletDamageRangeType.MapAquare =>
            Engine.GetRectangleObject(bullet, Engine.GetTargetAngle(bullet), Engine.GetInt(bullet, Attr.damageHeight), 0, Engine.GetInt(bullet, Attr.damageLength), Engine.GetInt(bullet, Attr.damageWidth), VictimKinds),
        _ => null,
    } ?? [];
}
