/*
 * Registers the bullets that the skills fire by key. AddBullets fills each config with shared
 * defaults through its local Add and then sets the fields that make the kind special.
 */
namespace Skarn.Sim.Tests;

static partial class SampleContent
{
    // Each deals the shooter's attack to enemies, but for the wave.
    public const string ArrowBullet = "Arrow";          // flies 1000 units in a second
    public const string VolleyBullet = "Volley";        // all within 400 at once
    public const string BeamBullet = "Beam";            // the first within 600
    public const string BoomerangBullet = "Boomerang";  // 500 units out, through enemies, and back
    public const string WaveBullet = "Wave";            // stuns all within 400

    static void AddBullets(ConfigManage config)
    {
        Add(ArrowBullet, BulletType.Fly, Hits()).maxEffectCount = 1;
        Add(VolleyBullet, BulletType.Range, Hits()).damageRadius = 400;
        Add(BeamBullet, BulletType.Ray, Hits()).rayRange = 600;
        // The wave carries no damage, only the key of a buffer, which has to be registered under
        // Stun as AddBuffers does.
        Add(WaveBullet, BulletType.Range, new EffectDefineBullet
        {
            triggerEvent = TriggerEvent.BulletHit,
            effectType = EffectDefine.EffectType.handleBuff,
            handleBuff_buffID = Stun,
        }).damageRadius = 400;

        // At speed 1000 a flight time of 500 ms makes the 500 units of the way out.
        var boomerang = Add(BoomerangBullet, BulletType.Boomerang, Hits());
        boomerang.maxEffectCount = 1;
        boomerang.canPenetrateEnemy = true;
        boomerang.boomerangFlyTime = 500;

        // Returns the very object it has registered, so that callers can set further fields. The
        // defaults, speed 1000 and life 1000 ms, give a reach of 1000 units.
        SimBulletConfig Add(string key, BulletType type, EffectDefineBullet effect)
        {
            var bullet = new SimBulletConfig
            {
                bulletVisualId = key,
                bulletType = type,
                bulletRelationType = RelationType.Enemy,
                bulletRadius = 20,
                speed = 1000,
                life = 1000,
                effectDefineBullet = [effect],
            };
            config.AddBulletConfig(key, bullet);
            return bullet;
        }

        // Builds a new effect on each call, so a change to one bullet's damage leaves the others
        // alone.
        static EffectDefineBullet Hits() => new()
        {
            triggerEvent = TriggerEvent.BulletHit,
            effectType = EffectDefine.EffectType.damage_O,
            damage_damages = [new() { damageRelation = RelationType.Enemy, valueUserPower = 100 }],
        };
    }
}
