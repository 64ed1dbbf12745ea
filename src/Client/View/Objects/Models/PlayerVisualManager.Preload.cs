/*
 * Loads the visuals of heroes and skins for the rows of the room's two battle records, step by
 * step. Preload counts the rows of both, then LoadRoleFromRecord passes on the steps of each role
 * and skin and raises m_cur after each row.
 */
using Skarn.Net;

namespace Skarn.Client;

public sealed partial class PlayerVisualManager : IPreloadHandle
{
    /// <summary>Columns of the room's records of its players.</summary>
    const int HeroColumn = 8, SkinColumn = 9;

    int m_cur, m_count;

    /// <summary>
    /// With nothing to load it is 1, which also avoids dividing by zero; 2 of 8 rows give 0.25.
    /// </summary>
    public float Progress => m_count == 0 ? 1 : Math.Clamp(m_cur / (float)m_count, 0, 1);

    public void Register() => PreloadManager.Add(this);

    /// <summary>The looks of everybody in the room.</summary>
    public Steps Preload()
    {
        m_cur = m_count = 0;
        if (NetManager.Instance.netClient.Receiver.GetGameObjByClassType(ObjectClass.room) is not { } room) yield break;
        ObjectRecord?[] records = [room.GetRecord(RoomRec.battle_rec), room.GetRecord(RoomRec.battle_ai_rec)];
        m_count = records.Sum(static record => record?.rows ?? 0);
        foreach (var record in records)
            for (var load = LoadRoleFromRecord(record); load.MoveNext();) yield return load.Current;
    }

    Steps LoadRoleFromRecord(ObjectRecord? record)
    {
        // For a null record the comparison is false, so the loop ends at once.
        for (var row = 0; row < record?.rows; row++)
        {
            int hero = (int)record.GetGridValue(row, HeroColumn), skin = (int)record.GetGridValue(row, SkinColumn);
            for (var load = RoleVisualDatabase.PreloadRole(hero); load.MoveNext();) yield return load.Current;
            for (var load = SkinVisualDatabase.PreloadSkin(hero, skin); load.MoveNext();) yield return load.Current;
            m_cur++;
        }
    }
}
