using Skarn.Sim;

namespace Skarn.Client;

/// <summary>
/// The main thread's copy of an object of the battle. The view reads it and adds handlers, but never changes it. Handlers stay when the
/// object is used for another one of its kind: who added one takes it away when the object is removed.
/// </summary>
public sealed partial class ClientObject : QxObject
{
    ISimCollide mCollide = null!;

    /// <summary>Its id in the simulation; <see cref="QxObject.objId"/> is the one here.</summary>
    public ObjectID simObjId { get; set; }
    public SimObjectType simObjType { get; private init; }
    public string logicType { get; private init; } = "";

    /// <summary>Its number in the view; -1 until it has one.</summary>
    public int visualID { get; private set; } = -1;
    public MotionInfo motionInfo { get; } = new();

    public override bool needInvokeCallback => SimClient.Instance is { simClientState: SimClientState.running };
    public override bool delayAddCallback => false;

    public static ClientObject Create(ObjectID objId, ObjectID simObjId, SimObjectType type, string logicType, ObjectAttrContainer attributes, ObjectRecordContainer records) =>
        new() { objId = objId, simObjId = simObjId, simObjType = type, logicType = logicType, attributes = attributes, records = records };

    /// <summary>A new object with this one's attributes and records as they were at first, without handlers.</summary>
    public ClientObject Clone(ObjectID objId, ObjectID simObjId) => Create(objId, simObjId, simObjType, logicType, attributes.Clone(), records.Clone());

    public void Reset(ObjectID objId, ObjectID simObjId)
    {
        this.objId = objId;
        this.simObjId = simObjId;
        attributes.Reset();
        records.Reset();
    }

    public void SetVisualID(int id) => visualID = id;

    /// <summary>Its own: a shape that is replaced goes back to the pool.</summary>
    public ISimCollide collide
    {
        get => mCollide;
        set
        {
            if (mCollide != null) SimCollideFactory.release(mCollide);
            mCollide = value;
        }
    }

    /// <summary>Where it was when its present motion began, or where it rests.</summary>
    public Point3 position => mCollide.position;

    /// <summary>Degrees.</summary>
    public int angle => mCollide.angle;

    // A change that does not fit costs a line in the log: the messages behind it still count.

    public new bool SetAttr(string name, VarData value) => Try(() => base.SetAttr(name, value), false);
    public new int AddRecordRow(string name, int row, VarList values) => Try(() => base.AddRecordRow(name, row, values), -1);
    public new bool SetRecordRow(string name, int row, VarList values) => Try(() => base.SetRecordRow(name, row, values), false);
    public new bool RemoveRecordRow(string name, int row) => Try(() => base.RemoveRecordRow(name, row), false);
    public new bool UpdateRecordGrid(string name, int row, int col, VarData value) => Try(() => base.UpdateRecordGrid(name, row, col, value), false);
    public new bool ClearRecord(string name) => Try(() => base.ClearRecord(name), false);

    static T Try<T>(Func<T> change, T failed)
    {
        try
        {
            return change();
        }
        catch (Exception e)
        {
            SimClient.Instance?.logger.Exception(e);
            return failed;
        }
    }
}
