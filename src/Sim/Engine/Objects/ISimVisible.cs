namespace Skarn.Sim;

/// <summary>An object with a place in the scene.</summary>
abstract class ISimVisible(ObjectID objId, string logicType) : ISimObject(objId, logicType)
{
    /// <summary>The mirror knows the object.</summary>
    public bool inClient;

    // An area trigger: its reach, and who is inside. The old list is the next update's work list.
    public bool beSpring;
    public int springRange;
    public List<ObjectID>? oldInSpringList;
    public List<ObjectID>? inSpringList;

    /// <summary>The cell that holds the object; (-1, -1) when none does.</summary>
    public Point grid = Point.MinusOne;

    /// <summary>Whether the terrain stops the object.</summary>
    public bool collideTerrain = true;

    /// <summary>Whether obstacle circles stop the object.</summary>
    public bool collideCircle = true;

    ISimCollide? mCollide;

    /// <summary>The shape, which also holds place and heading. It belongs to the object from here on; the one before goes back to its pool.</summary>
    public ISimCollide collide
    {
        get => mCollide!;
        set
        {
            if (mCollide != null) SimCollideFactory.release(mCollide);
            mCollide = value;
        }
    }

    public override bool visible => true;

    public override void Reset(ObjectID objId)
    {
        base.Reset(objId);
        inClient = false;
        beSpring = false;
        oldInSpringList?.Clear();
        inSpringList?.Clear();
        grid = Point.MinusOne;
    }

    protected override void HeaderToString(StateText sb)
    {
        base.HeaderToString(sb);
        sb.Line("inClient:"u8, inClient)
            .Line("beSpring:"u8, beSpring)
            .Line("springRange:"u8, springRange)
            .Line("grid:"u8, grid)
            .Line("collideTerrain:"u8, collideTerrain)
            .Line("collideCircle:"u8, collideCircle)
            .Append("collide:\n"u8);
        mCollide?.ToString(sb);
        sb.EndLine();
    }

    protected override void ContentToString(StateText sb)
    {
        base.ContentToString(sb);
        Append(sb, "oldInSpringList\n"u8, oldInSpringList);
        Append(sb, "inSpringList\n"u8, inSpringList);
    }

    static void Append(StateText sb, ReadOnlySpan<byte> title, List<ObjectID>? ids)
    {
        if (ids == null) return;
        sb.Append(title);
        foreach (var id in ids) sb.Append("\t"u8).Append(id).EndLine();
    }
}
