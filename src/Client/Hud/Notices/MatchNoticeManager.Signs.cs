using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

// Signs on the maps where something lies or is announced.
public sealed partial class MatchNoticeManager
{
    /// <summary>Things that have a sign.</summary>
    BattleObjects<ClientObject>? m_signedItems;

    bool SetSign(ClientObject item, bool isShown) => SetSign((string)item.QueryAttr(Attr.itemKey), UtilFunc.ToVector3(item.position) with { Y = 0 }, isShown);

    bool SetSign(string key, Vector3 position, bool isShown)
    {
        if (key == "" || Array.Find(tileMapConfig!.tileMapInfos, info => info.signKey == key) is not { } sign) return false;
        if (RuntimeTilemapManager.GetTileMap(sign.tileMapKey) is not { } map) return false;
        map.SetTile(map.WorldToCell(position), isShown ? sign.tile : null);
        return true;
    }
}
