namespace Skarn.Sim;

/// <summary>
/// Area triggers: who comes into one and who leaves it.
/// Both lists are walked from the end by index, as handlers may shorten them; ids of objects that are gone drop out on the way.
/// </summary>
sealed partial class SimEngine
{
    readonly List<ObjectID> mBeSpringList = [];
    readonly List<ObjectID> mSpringerList = [];

    public override bool SetSpringer(ObjectID objId, bool value)
    {
        if (GetMovable(objId) is not { } simObj) return false;
        if (value == simObj.springer) return true;

        simObj.springer = value;
        if (value) mSpringerList.Add(objId);
        else mSpringerList.Remove(objId);
        return true;
    }

    public override bool SetBeSpring(ObjectID objId, bool value, int range = 0)
    {
        if (GetVisible(objId) is not { } simObj) return false;
        if (value == simObj.beSpring) return true;

        simObj.beSpring = value;
        simObj.springRange = range;
        if (value)
        {
            simObj.inSpringList ??= [];
            simObj.oldInSpringList ??= [];
            mBeSpringList.Add(objId);
        }
        else
        {
            simObj.inSpringList = null;
            simObj.oldInSpringList = null;
            mBeSpringList.Remove(objId);
        }
        return true;
    }

    void UpdateSpring()
    {
        for (var i = mBeSpringList.Count - 1; i >= 0; i--)
        {
            if (i >= mBeSpringList.Count) continue;
            if (GetVisible(mBeSpringList[i]) is { beSpring: true } spring) UpdateSpring(spring);
            else mBeSpringList.RemoveAt(i);
        }
    }

    void UpdateSpring(ISimVisible spring)
    {
        var before = spring.inSpringList!;
        var now = spring.oldInSpringList!;
        for (var i = mSpringerList.Count - 1; i >= 0; i--)
        {
            if (i >= mSpringerList.Count) continue;
            var springerId = mSpringerList[i];
            if (GetMovable(springerId) is not { springer: true } springer)
            {
                mSpringerList.RemoveAt(i);
                continue;
            }
            // The walk meets a springer again when a handler takes an earlier one out of the list.
            if (!IsInside(spring, springer) || now.Contains(springerId)) continue;
            if (before.Contains(springerId))
            {
                now.Add(springerId);
                continue;
            }

            var enters = TriggerCheckSpring(spring, springerId);
            if (IsOver()) return;
            if (!enters) continue;
            now.Add(springerId);
            TriggerSpring(spring, springerId);
            if (IsOver()) return;
        }

        foreach (var springerId in before)
        {
            if (now.Contains(springerId) || !ExistsSimObject(springerId)) continue;
            TriggerLeaveSpring(spring, springerId);
            if (IsOver()) return;
        }
        before.Clear();
        spring.inSpringList = now;
        spring.oldInSpringList = before;

        // Items are picked up in their own event: a trigger that was cleared or destroyed there answers nobody else.
        bool IsOver() => spring.deleted || spring.inSpringList != before;
    }

    static bool IsInside(ISimVisible spring, ISimMovable springer)
    {
        var center = spring.collide.position;
        var position = springer.collide.position;
        if (spring.logicType is not ("regionBuffItem" or "bufferItem"))
        {
            // PERF: most are far away, and every frame asks for every pair (EngineBenchmarks).
            var farAway = (Fix64)(spring.springRange + 1);
            return Fix64.Abs(position.mx - center.mx) < farAway && Fix64.Abs(position.mz - center.mz) < farAway
                && Point3.Distance2D(center, position) <= spring.springRange;
        }

        var half = spring.collide.radius;
        return Math.Abs(position.x - center.x) < half && Math.Abs(position.z - center.z) < half;
    }
}
