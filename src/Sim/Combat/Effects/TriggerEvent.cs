namespace Skarn.Sim;

/// <summary>What effects react to. Behind each event stands the list of values that its conditions can read.</summary>
public enum TriggerEvent
{
    // Of an owner. Source and target are the objects that OnEventCondition.Init was given.
    OwnerAttrChange = 0,            // source, target, old value, new value
    OwnerGetDamage = 1,             // source, target, who did it, damage
    OwnerGetRecover = 2,            // source, target, healer, hp
    OwnerMove = 3,                  // never happens
    OwnerDeath = 4,                 // source, target, killer
    OwnerRelive = 5,                // source, target
    OwnerBorn = 6,                  // source, target
    OwnerCollisionEnemy = 7,        // source, target, the enemy
    OwnerBackShieldDestroy = 8,     // source, target
    OwnerModelChangeEnd = 9,        // source, target
    OwnerOutFight = 10,             // source, target
    OwnerInFight = 11,              // source, target
    OwnerBeforeDeath = 12,          // source, target, killer
    OwnerUseSkill = 13,             // skill id, button
    OwnerKillPlayer = 14,           // the killed
    OwnerModelChangeBegin = 15,     // source, target
    OwnerBeginMove = 16,            // source, target
    OwnerStopMove = 17,             // source, target
    OwnerPickupItem = 18,           // source, target, item
    OwnerCantBeKill = 19,           // source, target, killer

    // Of a buffer, or of an item that runs effects.
    BuffStart = 20,                 // sender, holder
    BuffEnd = 21,                   // sender, holder
    BuffUpdate = 22,                // sender, holder

    // Of a bullet. Only its hit happens.
    BulletBorn = 40,
    BulletUpdata = 41,
    BulletHit = 42,                 // shooter, target, bullet
    BulletDestroy = 43,

    Skill = 60,                     // user, target

    OwnerShieldDestroy = 100,       // source, target
    OwnerOccupyFloor = 101,         // source, target
}
