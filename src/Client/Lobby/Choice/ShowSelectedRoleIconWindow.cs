using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Beside the choice of the hero, where sides fight: whom the own side chooses, and who is ready.</summary>
public sealed class ShowSelectedRoleIconWindow : Window
{
    readonly OrderedDictionary<string, SelectRoleInfo> infoList = [];

    public CardList cardList = null!;

    static NetBattleInfo Room => NetBattleInfo.Instance;

    public static void Open()
    {
        if (GameManager.Instance.matchType is BattleType.VantriCamp or BattleType.VantriDouble) WindowDatabase.ShowWindow<ShowSelectedRoleIconWindow>();
    }

    /// <summary>The heroes may be settled before this is loaded.</summary>
    protected override bool OnPreShow() => WindowDatabase.GetWindow<SelectWindow>() is { IsShow: true };

    protected override void OnShow()
    {
        infoList.Clear();
        foreach (var player in Room.GetOwnSide())
        {
            infoList[player.uid] = new()
            {
                key = player.uid,
                playerName = player.name,
                roleIndex = player.hero,
                skinIndex = player.skin,
                isSelf = player.uid == NetManager.Instance.AccUid,
                enable = player.ready,
            };
        }
        cardList.Refresh(infoList.Values.ToArray());
        Room.onReadyFightEvent += SetPlayerReady;
        Room.onSelectHeroEvent += SetPlayerHeroSkin;
        Room.onSelectSkinEvent += SetPlayerHeroSkin;
    }

    protected override void OnClose()
    {
        if (Room is not { } room) return;
        room.onReadyFightEvent -= SetPlayerReady;
        room.onSelectHeroEvent -= SetPlayerHeroSkin;
        room.onSelectSkinEvent -= SetPlayerHeroSkin;
    }

    void SetPlayerReady(string uid, bool ready)
    {
        if (!infoList.TryGetValue(uid, out var info)) return;
        info.enable = ready;
        info.SetDirt();
    }

    void SetPlayerHeroSkin(string uid, int hero, int skin)
    {
        if (!infoList.TryGetValue(uid, out var info)) return;
        // With a new hero comes what the player of this client wears on him. What the other one wears is in the room.
        (info.roleIndex, info.skinIndex) = (hero, Room.getPlayerItemInRoomByUid(uid)?.skin ?? skin);
        info.SetDirt();
    }
}
