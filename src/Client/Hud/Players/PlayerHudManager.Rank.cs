using Skarn.Sim;

namespace Skarn.Client;

public sealed partial class PlayerHudManager
{
    /// <summary>Who is the best of each group, or of all where groups are small.</summary>
    public sealed class ClientObjectRank
    {
        readonly List<ClientObject> objectList = [];
        readonly Dictionary<int, ObjectID> firstObjectList = [];
        ObjectID firstObject = ObjectID.Null;

        /// <summary>Milliseconds of the battle before which nobody is.</summary>
        public int startTime;

        // Who fights alone would always be the best of his own group.
        static bool IsOneForAll => GameManager.Instance.matchType is BattleType.VantriDouble or BattleType.Vantri;

        public bool hasFirst => firstObjectList.Count > 0 || firstObject != ObjectID.Null;
        public bool hasStarted => MatchTime.currentTickTime >= startTime;

        static int GroupOf(ClientObject player) => (int)player.QueryAttr(Attr.group);

        public void Add(ClientObject player) => objectList.Add(player);

        /// <summary>When nobody is left, nobody is the best: after a pause all come anew.</summary>
        public void Remove(ClientObject player)
        {
            objectList.Remove(player);
            if (objectList.Count > 0) return;
            firstObjectList.Clear();
            firstObject = ObjectID.Null;
        }

        public bool IsFirst(ClientObject player) => FirstFor(player) == player.objId;

        ObjectID FirstFor(ClientObject player) => IsOneForAll ? firstObject : firstObjectList.GetValueOrDefault(GroupOf(player), ObjectID.Null);

        /// <summary>Chooses anew. Yields those whose sign may have changed.</summary>
        public List<ObjectID> SortKdi()
        {
            if (!hasStarted) return [];
            if (objectList.Count == 0)
            {
                firstObjectList.Clear();
                return [];
            }
            objectList.Sort(static (a, b) => GetKdi(b).CompareTo(GetKdi(a)));
            List<ObjectID> refreshList = [firstObject, .. firstObjectList.Values];
            firstObjectList.Clear();
            if (IsOneForAll) firstObject = objectList[0].objId;
            else
                foreach (var player in objectList) firstObjectList.TryAdd(GroupOf(player), player.objId);
            return [.. refreshList, firstObject, .. firstObjectList.Values];
        }

        /// <summary>The player did something good. Yields those whose sign has changed.</summary>
        public List<ObjectID> Up(ClientObject player)
        {
            var former = FirstFor(player);
            if (former == player.objId || SimClient.Instance?.clientObjFactory.GetClientObject(former) is not { } first || GetKdi(player) <= GetKdi(first)) return [];
            if (IsOneForAll) firstObject = player.objId;
            else firstObjectList[GroupOf(player)] = player.objId;
            return [former, player.objId];
        }

        public List<ObjectID> Down(ClientObject player)
        {
            var first = FirstFor(player);
            return first == player.objId || (first == ObjectID.Null && !IsOneForAll) ? SortKdi() : [];
        }
    }

    /// <summary>By which players are ranked: as in the battle's result, but for its time.</summary>
    public static int GetKdi(ClientObject? player) => player == null ? 0
        : ((int)player.QueryAttr(Attr.killCount) * 150 + (int)player.QueryAttr(Attr.assist) * 100) / ((int)player.QueryAttr(Attr.deathCount) + 1);
}
