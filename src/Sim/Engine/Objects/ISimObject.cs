using System.Text;

namespace Skarn.Sim;

/// <summary>One object of the battle. Its place in the world and its motion are added by <see cref="ISimVisible"/> and <see cref="ISimMovable"/>.</summary>
abstract class ISimObject(ObjectID objId, string logicType)
{
    public ObjectID objId = objId;
    public readonly string logicType = logicType;
    public int lifeTime;

    /// <summary>Its destruction has begun: handlers can still ask for its state, but it enters no cell again.</summary>
    public bool leaving;

    /// <summary>No id finds the object any more, but it keeps its slot until the frame ends.</summary>
    public bool deleted;
    public ObjectAttrContainer attributes = null!;
    public ObjectRecordContainer records = null!;

    /// <summary>The handlers of the logic type, shared by all its objects.</summary>
    public EventContainer? eventContainer;

    /// <summary>Handlers by command; a list is made for its first handler.</summary>
    public readonly CallBacks<SimCommand.Para>?[] commandCallbacks = new CallBacks<SimCommand.Para>?[(int)SimCommandID.count];

    public abstract SimObjectType objType { get; }
    public virtual bool movable => false;
    public virtual bool visible => false;
    public virtual bool isPlayer => false;

    /// <summary>Makes an object; the containers become its own. None for an unknown kind.</summary>
    public static ISimObject? Create(ObjectID objId, SimObjectType objType, string logicType, ObjectAttrContainer attributes, ObjectRecordContainer records)
    {
        ISimObject? simObj = objType switch
        {
            SimObjectType.scene => new SimScene(objId, logicType),
            SimObjectType.player => new SimPlayer(objId, logicType),
            SimObjectType.npc => new SimNpc(objId, logicType),
            SimObjectType.item => new SimItem(objId, logicType),
            SimObjectType.helper => new SimHelper(objId, logicType),
            SimObjectType.bullet => new SimBullet(objId, logicType),
            _ => null,
        };
        if (simObj == null) return null;
        simObj.attributes = attributes;
        simObj.records = records;
        return simObj;
    }

    public ISimObject Clone(ObjectID objId) => Create(objId, objType, logicType, attributes.Clone(), records.Clone())!;

    /// <summary>Makes a freed object ready for its next life. Handlers of attributes and records stay.</summary>
    public virtual void Reset(ObjectID objId)
    {
        this.objId = objId;
        lifeTime = 0;
        leaving = false;
        deleted = false;
        attributes.Reset();
        records.Reset();
        foreach (var callbacks in commandCallbacks) callbacks?.Clear();
    }

    /// <summary>The whole state as text. Digests are made of it: every character counts.</summary>
    public override string ToString()
    {
        var sb = new StringBuilder();
        HeaderToString(sb);
        ContentToString(sb);
        return sb.ToString();
    }

    public virtual void HeaderToString(StringBuilder sb) => sb
        .Append($"objId:{objId}\n")
        .Append($"objType:{objType}\n")
        .Append($"logicType:{logicType}\n")
        .Append($"movable:{movable}\n")
        .Append($"visible:{visible}\n")
        .Append($"isPlayer:{isPlayer}\n")
        .Append($"lifeTime:{lifeTime}\n");

    public virtual void ContentToString(StringBuilder sb) => sb
        .Append($"attributes\n{attributes}\n")
        .Append($"record\n{records}\n");
}
