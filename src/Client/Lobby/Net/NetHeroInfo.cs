/*
 * Answers questions about the player's heroes from his record and turns changes of that record
 * into events. Nothing is cached: the getters go through Query to the record of the current
 * player. While he is in the game, HeroRecCallback hears of changes and hands changed cells to
 * OnHeroChanged, which picks the event by column. SetDefaultSkin and Upgrade only send a request,
 * so what comes of it shows when the record changes.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>The player's heroes: which he owns, what they wear, how far they have come.</summary>
public sealed class NetHeroInfo
{
    static NetHeroInfo() => Application.Ended += static () => Instance = null!;

    public delegate void AddEvent(int hero);
    public delegate void AddSkinEvent(int hero, int skin);
    public delegate void LevelChangeEvent(int hero, int oldLevel, int newLevel);
    public delegate void ExpChangeEvent(int hero, int oldExp, int newExp);

    public NetHeroInfo()
    {
        Instance = this;
        NetManager.Instance.onNetStatusChanged += OnNetStatusChanged;
    }

    public static NetHeroInfo Instance { get; private set; } = null!;

    public event AddEvent? onHeroAdd;

    /// <summary>Also for a skin that is taken away.</summary>
    public event AddSkinEvent? onSkinAdd;
    public event AddSkinEvent? onSkinChanged;
    public event LevelChangeEvent? onLevelChanged;
    public event ExpChangeEvent? onExpChanged;

    void OnNetStatusChanged(NetStatus oldStatus, NetStatus newStatus)
    {
        var player = NetManager.Instance.netMainPlayer;
        // Listens only while in the game. Leaving takes the callback off, so that the next entry
        // does not add it on top.
        if (newStatus == NetStatus.ingame) player?.AddRecordCallback(PlayerRec.player_hero_rec, HeroRecCallback);
        else if (oldStatus == NetStatus.ingame) player?.RemoveRecordCallback(PlayerRec.player_hero_rec, HeroRecCallback);
    }

    void HeroRecCallback(RecordOpPara para)
    {
        switch (para)
        {
            case RecordAddRowCallbackPara added:
                onHeroAdd?.Invoke(added.rowValues.GetInt32((int)PlayerHeroRecColumn.heroId));
                break;
            // The change names only row and column, so the hero must be read from the row. Without
            // that row the change is passed over.
            case RecordUpdateGridCallbackPara cell when NetManager.Instance.netMainPlayer?.QueryRecordRowValues(PlayerRec.player_hero_rec, cell.row) is { } row:
                OnHeroChanged(row.GetInt32((int)PlayerHeroRecColumn.heroId), (PlayerHeroRecColumn)cell.col, (int)cell.oldValue, (int)cell.newValue);
                break;
        }
    }

    void OnHeroChanged(int hero, PlayerHeroRecColumn column, int oldValue, int newValue)
    {
        switch (column)
        {
            // Only the step from 0 to more counts as a new hero; other changes in this column
            // raise nothing.
            case PlayerHeroRecColumn.hasHero when newValue > 0 && oldValue == 0:
                onHeroAdd?.Invoke(hero);
                break;
            case PlayerHeroRecColumn.skinBit:
                // Bit n stands for skin n + 1, and XOR leaves the bits that differ. From 5 (skins
                // 1 and 3) to 6 (skins 2 and 3) it leaves 3, so the event comes for skin 1, which
                // is gone, and for skin 2, which is new. The event itself does not say which way
                // it went.
                for (var bit = 0; bit < 32; bit++)
                    if (((oldValue ^ newValue) >> bit & 1) != 0) onSkinAdd?.Invoke(hero, bit + 1);
                break;
            case PlayerHeroRecColumn.skinIndex:
                onSkinChanged?.Invoke(hero, newValue);
                break;
            case PlayerHeroRecColumn.level:
                onLevelChanged?.Invoke(hero, oldValue, newValue);
                break;
            case PlayerHeroRecColumn.exp:
                onExpChanged?.Invoke(hero, oldValue, newValue);
                break;
        }
    }

    public bool HasHero(int heroIndex) => Query(heroIndex, PlayerHeroRecColumn.hasHero) != 0;

    /// <summary>
    /// Skins count from 1 to 32; skin 3 is bit 2. C# takes the shift of an int modulo 32, so 0
    /// would ask for skin 32. A hero without a row has no bits set, and so no skins.
    /// </summary>
    public bool HasSkin(int heroIndex, int skinIndex) => (Query(heroIndex, PlayerHeroRecColumn.skinBit) >> (skinIndex - 1) & 1) != 0;

    /// <summary>The one that the hero wears; -1 when the hero is not known.</summary>
    public int GetDefaultSkin(int heroIndex) => Query(heroIndex, PlayerHeroRecColumn.skinIndex, unknown: -1);

    public int GetLevel(int heroIndex) => Query(heroIndex, PlayerHeroRecColumn.level);

    public int GetExp(int heroIndex) => Query(heroIndex, PlayerHeroRecColumn.exp);

    /// <summary>
    /// Gives unknown when there is no player or no row for the hero. The usual 0 then reads as not
    /// owned, without skins, level or experience.
    /// </summary>
    static int Query(int heroIndex, PlayerHeroRecColumn column, int unknown = 0) =>
        NetManager.Instance.netMainPlayer is { } player && player.FindRecordRow(PlayerRec.player_hero_rec, (int)PlayerHeroRecColumn.heroId, heroIndex) is >= 0 and var row
            ? (int)player.QueryRecordGridValue(PlayerRec.player_hero_rec, row, (int)column)
            : unknown;

    public void SetDefaultSkin(int heroIndex, int skinIndex)
    {
        // The key is the same for all heroes, so a choice for a second hero within a fifth of a
        // second is dropped too.
        if (NetCustomCountDownManager.HalfSecondsCountDown("SetHeroDefaultSkin")) NetManager.Instance.SendCustom(ClientCustom.hero, "dressSkin", heroIndex, skinIndex);
    }

    public void Upgrade(int heroIndex)
    {
        if (NetCustomCountDownManager.HalfSecondsCountDown("UpgradeHero")) NetManager.Instance.SendCustom(ClientCustom.hero, "upgrade", heroIndex);
    }
}
