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

    // The text of the attributes and records until one of them changes: by far the longest part of a state that hardly does.
    byte[]? content;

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

    /// <summary>Called after every change of an attribute or a record.</summary>
    public void ContentChanged() => content = null;

    /// <summary>Makes a freed object ready for its next life. Handlers of attributes and records stay.</summary>
    public virtual void Reset(ObjectID objId)
    {
        this.objId = objId;
        lifeTime = 0;
        leaving = false;
        deleted = false;
        attributes.Reset();
        records.Reset();
        ContentChanged();
        foreach (var callbacks in commandCallbacks) callbacks?.Clear();
    }

    /// <summary>Writes the whole state.</summary>
    public void ToString(StateText sb)
    {
        HeaderToString(sb);
        ContentToString(sb);
    }

    protected virtual void HeaderToString(StateText sb) => sb
        .Line("objId:"u8, objId)
        .Line("objType:"u8, objType)
        .Line("logicType:"u8, logicType)
        .Line("movable:"u8, movable)
        .Line("visible:"u8, visible)
        .Line("isPlayer:"u8, isPlayer)
        .Line("lifeTime:"u8, lifeTime);

    protected virtual void ContentToString(StateText sb) =>
        sb.Append(content ??= Encoding.UTF8.GetBytes($"attributes\n{attributes}\nrecord\n{records}\n"));
}
