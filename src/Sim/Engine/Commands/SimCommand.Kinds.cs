/*
 * Holds one message class for each kind of command that Make knows, and Make itself, which turns
 * an id into an empty message. A sender calls the Create of a class, which draws an instance
 * through Get, from the pool of that id or else from Make, and then fills in the values. Kinds
 * without a Create can be drawn with Factory.get and are filled by the sender. The id ties this
 * together: the one a class hands to its base chooses the pool it returns to, so it must agree
 * with the arm in Make and the id in Create.
 */
namespace Skarn.Sim;

#pragma warning disable CS8981 // Lower-case class names: they are the names of the commands in texts and rules.

// The blanks in the text forms differ from command to command; logs of other peers have them so.
public static partial class SimCommand
{
    /// <summary>
    /// Factory.get comes here when no pooled instance can be had; the new one joins its pool at its
    /// first release. An id without an arm gives null, which Get passes on unseen: Create then
    /// fails at its first assignment, or returns null if the kind has no values. A new kind
    /// therefore needs its id, its class and its arm here.
    /// </summary>
    static Para? Make(SimCommandID id) => id switch
    {
        SimCommandID.killTarget => new killTarget(),
        SimCommandID.beKilled => new beKilled(),
        SimCommandID.damageTarget => new damageTarget(),
        SimCommandID.beDamage => new beDamage(),
        SimCommandID.relive => new relive(),
        SimCommandID.healTarget => new healTarget(),
        SimCommandID.beHeal => new beHeal(),
        SimCommandID.collisionEnemy => new collisionEnemy(),
        SimCommandID.born => new born(),
        SimCommandID.backShieldDestroy => new backShieldDestroy(),
        SimCommandID.modelChangeEnd => new modelChangeEnd(),
        SimCommandID.outFight => new outFight(),
        SimCommandID.inFight => new inFight(),
        SimCommandID.beforeBeKilled => new beforeBeKilled(),
        SimCommandID.useSkill => new useSkill(),
        SimCommandID.addSkill => new addSkill(),
        SimCommandID.removeSkill => new removeSkill(),
        SimCommandID.modelChangeBegin => new modelChangeBegin(),
        SimCommandID.startMowang => new startMowang(),
        SimCommandID.beginMove => new beginMove(),
        SimCommandID.moved => new moved(),
        SimCommandID.pickupItem => new pickupItem(),
        SimCommandID.allPlayerCreated => new allPlayerCreated(),
        SimCommandID.cantBeKill => new cantBeKill(),
        SimCommandID.campFlagCreate => new campFlagCreate(),
        SimCommandID.campFlagDestroy => new campFlagDestroy(),
        SimCommandID.shieldDestroy => new shieldDestroy(),
        SimCommandID.occupyFloor => new occupyFloor(),
        _ => null,
    };

    public sealed class killTarget() : Para(SimCommandID.killTarget)
    {
        public ObjectID target;

        /// <summary>
        /// The first id becomes objId, the object whose handlers run; the second is only a value
        /// for them to read. Both are of type ObjectID, so swapped arguments compile and the
        /// command goes to the wrong object.
        /// </summary>
        public static killTarget Create(ObjectID self, ObjectID target)
        {
            // The cast inside Get holds because the type argument and the id name the same kind.
            // With the id of another kind it would throw an InvalidCastException.
            var para = Get<killTarget>(self, SimCommandID.killTarget);
            para.target = target;
            return para;
        }

        /// <summary>
        /// The base writes the id and the addressee, and the values follow as name and value pairs.
        /// </summary>
        public override string ToString() => $"{base.ToString()}, target:{target}";
    }

    public sealed class beKilled() : Para(SimCommandID.beKilled)
    {
        /// <summary>
        /// Only an id is carried, so a handler asks the engine about the object, which answers
        /// false, -1, null or a Null id if it is gone.
        /// </summary>
        public ObjectID killer;

        public static beKilled Create(ObjectID self, ObjectID killer)
        {
            var para = Get<beKilled>(self, SimCommandID.beKilled);
            para.killer = killer;
            return para;
        }

        public override string ToString() => $"{base.ToString()}, killer:{killer}";
    }

    public sealed class damageTarget() : Para(SimCommandID.damageTarget)
    {
        public ObjectID target;
        public int damage;

        /// <summary>
        /// The damage is taken as given, without a check of sign or range. The command only reports
        /// the number; nothing here changes hit points.
        /// </summary>
        public static damageTarget Create(ObjectID self, ObjectID target, int damage)
        {
            var para = Get<damageTarget>(self, SimCommandID.damageTarget);
            para.target = target;
            para.damage = damage;
            return para;
        }

        public override string ToString() => $"{base.ToString()}, target:{target}, damage:{damage}";
    }

    public sealed class beDamage() : Para(SimCommandID.beDamage)
    {
        public ObjectID source;
        public int damage;

        /// <summary>
        /// Takes the same types of arguments as damageTarget.Create, but the second id goes to
        /// source. Making one of the two commands does not make the other: a sender that wants both
        /// sides told draws both.
        /// </summary>
        public static beDamage Create(ObjectID self, ObjectID source, int damage)
        {
            var para = Get<beDamage>(self, SimCommandID.beDamage);
            para.source = source;
            para.damage = damage;
            return para;
        }

        public override string ToString() => $"{base.ToString()}, source:{source}, damage:{damage}";
    }

    public sealed class relive() : Para(SimCommandID.relive)
    {
        /// <summary>
        /// There are no values to set, so the instance is complete once Factory.get has written
        /// objId, and the text form of the base is enough.
        /// </summary>
        public static relive Create(ObjectID self) => Get<relive>(self, SimCommandID.relive);
    }

    public sealed class healTarget() : Para(SimCommandID.healTarget)
    {
        public ObjectID target;
        public int hp;

        public static healTarget Create(ObjectID self, ObjectID target, int hp)
        {
            var para = Get<healTarget>(self, SimCommandID.healTarget);
            // A pooled instance still has the values of its last trip. One last sent with hp 50
            // comes back holding 50, and a Create with hp 20 must overwrite it. A field added to
            // this class needs its own assignment here, or an old value goes out with the new
            // command.
            para.target = target;
            para.hp = hp;
            return para;
        }

        public override string ToString() => $"{base.ToString()}, target:{target}, hp:{hp}";
    }

    public sealed class beHeal() : Para(SimCommandID.beHeal)
    {
        public ObjectID source;
        public int hp;

        public static beHeal Create(ObjectID self, ObjectID source, int hp)
        {
            var para = Get<beHeal>(self, SimCommandID.beHeal);
            para.source = source;
            para.hp = hp;
            return para;
        }

        public override string ToString() => $"{base.ToString()}, source:{source}, hp:{hp}";
    }

    /// <summary>
    /// Reaches the handlers of objId only. If the target is to hear of the contact too, it needs a
    /// command of its own with the ids exchanged.
    /// </summary>
    public sealed class collisionEnemy() : Para(SimCommandID.collisionEnemy)
    {
        public ObjectID target;

        public static collisionEnemy Create(ObjectID self, ObjectID target)
        {
            var para = Get<collisionEnemy>(self, SimCommandID.collisionEnemy);
            para.target = target;
            return para;
        }

        public override string ToString() => $"{base.ToString()}, target:{target}";
    }

    public sealed class born() : Para(SimCommandID.born)
    {
        public static born Create(ObjectID self) => Get<born>(self, SimCommandID.born);
    }

    public sealed class backShieldDestroy() : Para(SimCommandID.backShieldDestroy)
    {
        public static backShieldDestroy Create(ObjectID self) => Get<backShieldDestroy>(self, SimCommandID.backShieldDestroy);
    }

    /// <summary>
    /// Nothing here pairs this with modelChangeBegin: a handler can't take it as proof that a begin
    /// came before.
    /// </summary>
    public sealed class modelChangeEnd() : Para(SimCommandID.modelChangeEnd)
    {
        public static modelChangeEnd Create(ObjectID self) => Get<modelChangeEnd>(self, SimCommandID.modelChangeEnd);
    }

    /// <summary>
    /// A kind of its own and not a flag shared with inFight, so a handler that follows both must be
    /// registered under both ids.
    /// </summary>
    public sealed class outFight() : Para(SimCommandID.outFight)
    {
        public static outFight Create(ObjectID self) => Get<outFight>(self, SimCommandID.outFight);
    }

    public sealed class inFight() : Para(SimCommandID.inFight)
    {
        public static inFight Create(ObjectID self) => Get<inFight>(self, SimCommandID.inFight);
    }

    /// <summary>
    /// Has the same value as beKilled but is another class under another id. Handlers get a plain
    /// Para, so one that serves both kinds must look at cmdId before it casts.
    /// </summary>
    public sealed class beforeBeKilled() : Para(SimCommandID.beforeBeKilled)
    {
        public ObjectID killer;

        public static beforeBeKilled Create(ObjectID self, ObjectID killer)
        {
            var para = Get<beforeBeKilled>(self, SimCommandID.beforeBeKilled);
            para.killer = killer;
            return para;
        }

        /// <summary>
        /// The kinds above put a blank after each comma between values; this one and those below
        /// put none. Making them alike would change the log lines.
        /// </summary>
        public override string ToString() => $"{base.ToString()},killer:{killer}";
    }

    public sealed class useSkill() : Para(SimCommandID.useSkill)
    {
        public int skillId;
        public int uiPos;

        /// <summary>
        /// Two ints stand side by side here, so swapped arguments compile. Neither is checked
        /// against the skills the object has.
        /// </summary>
        public static useSkill Create(ObjectID self, int skillId, int uiPos)
        {
            var para = Get<useSkill>(self, SimCommandID.useSkill);
            para.skillId = skillId;
            para.uiPos = uiPos;
            return para;
        }

        public override string ToString() => $"{base.ToString()},skillId:{skillId},uiPos:{uiPos}";
    }

    public sealed class addSkill() : Para(SimCommandID.addSkill)
    {
        public int skillId;
        public int uiPos;

        public static addSkill Create(ObjectID self, int skillId, int uiPos)
        {
            var para = Get<addSkill>(self, SimCommandID.addSkill);
            para.skillId = skillId;
            para.uiPos = uiPos;
            return para;
        }

        public override string ToString() => $"{base.ToString()},skillId:{skillId},uiPos:{uiPos}";
    }

    /// <summary>
    /// Has no Create. Factory.get sets only objId, so the sender must cast the result and set both
    /// values, or a reused instance carries the skillId and uiPos of its last trip.
    /// </summary>
    public sealed class removeSkill() : Para(SimCommandID.removeSkill)
    {
        public int skillId;
        public int uiPos;

        public override string ToString() => $"{base.ToString()},skillId:{skillId},uiPos:{uiPos}";
    }

    public sealed class modelChangeBegin() : Para(SimCommandID.modelChangeBegin)
    {
        public static modelChangeBegin Create(ObjectID self) => Get<modelChangeBegin>(self, SimCommandID.modelChangeBegin);
    }

    /// <summary>
    /// Without values or a Create, it is ready to send as Factory.get returns it, and no cast is
    /// needed.
    /// </summary>
    public sealed class startMowang() : Para(SimCommandID.startMowang);

    /// <summary>
    /// Goes to handlers registered for one object by AddCommandCallback. The event onBeginMove also
    /// carries a MoveType, but to the handlers of a whole logic type.
    /// </summary>
    public sealed class beginMove() : Para(SimCommandID.beginMove)
    {
        public MoveType moveType;

        public static beginMove Create(ObjectID self, MoveType moveType)
        {
            var para = Get<beginMove>(self, SimCommandID.beginMove);
            para.moveType = moveType;
            return para;
        }

        public override string ToString() => $"{base.ToString()},moveType:{moveType}";
    }

    public sealed class moved() : Para(SimCommandID.moved)
    {
        /// <summary>
        /// Overwritten when the instance is drawn again. A handler that needs the result later must
        /// copy this value and not keep the para.
        /// </summary>
        public MoveResult moveResult;

        public static moved Create(ObjectID self, MoveResult moveResult)
        {
            var para = Get<moved>(self, SimCommandID.moved);
            para.moveResult = moveResult;
            return para;
        }

        public override string ToString() => $"{base.ToString()},moveResult:{moveResult}";
    }

    public sealed class pickupItem() : Para(SimCommandID.pickupItem)
    {
        public ObjectID item;

        /// <summary>
        /// Only tells the addressee of the item. Neither the item nor the addressee is changed by
        /// making the command.
        /// </summary>
        public static pickupItem Create(ObjectID self, ObjectID item)
        {
            var para = Get<pickupItem>(self, SimCommandID.pickupItem);
            para.item = item;
            return para;
        }

        public override string ToString() => $"{base.ToString()},item:{item}";
    }

    /// <summary>
    /// Despite the name it has a single addressee. To tell several objects, draw one for each,
    /// because a sent command is back in its pool.
    /// </summary>
    public sealed class allPlayerCreated() : Para(SimCommandID.allPlayerCreated)
    {
        public static allPlayerCreated Create(ObjectID self) => Get<allPlayerCreated>(self, SimCommandID.allPlayerCreated);
    }

    public sealed class cantBeKill() : Para(SimCommandID.cantBeKill)
    {
        public ObjectID killer;

        public static cantBeKill Create(ObjectID self, ObjectID killer)
        {
            var para = Get<cantBeKill>(self, SimCommandID.cantBeKill);
            para.killer = killer;
            return para;
        }

        public override string ToString() => $"{base.ToString()},killer:{killer}";
    }

    /// <summary>
    /// The sender draws it with Factory.get and sets flag and camp itself. It can't stand in for
    /// campFlagDestroy, although the fields are the same: cmdId is fixed at construction and
    /// decides both the handlers and the pool.
    /// </summary>
    public sealed class campFlagCreate() : Para(SimCommandID.campFlagCreate)
    {
        public ObjectID flag;
        public int camp;

        public override string ToString() => $"{base.ToString()},flag:{flag},camp:{camp}";
    }

    public sealed class campFlagDestroy() : Para(SimCommandID.campFlagDestroy)
    {
        public ObjectID flag;
        public int camp;

        public override string ToString() => $"{base.ToString()},flag:{flag},camp:{camp}";
    }

    public sealed class shieldDestroy() : Para(SimCommandID.shieldDestroy)
    {
        public static shieldDestroy Create(ObjectID self) => Get<shieldDestroy>(self, SimCommandID.shieldDestroy);
    }

    /// <summary>
    /// Doesn't say which floor is meant: a handler has only objId to find that out.
    /// </summary>
    public sealed class occupyFloor() : Para(SimCommandID.occupyFloor)
    {
        public static occupyFloor Create(ObjectID self) => Get<occupyFloor>(self, SimCommandID.occupyFloor);
    }
}
