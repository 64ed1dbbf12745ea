/*
 * Fills one row of a ranking for a listed player, a friend or the player himself. Each of the
 * three Refresh methods gathers its values from its own source, decides on the invite button and
 * hands them to Show. Those for listed players and friends then call OrderSet for the decoration
 * of the place. The uid kept from the last refresh is what AddFriend sends.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>A player of the ranking.</summary>
public sealed class RankListViewItem : ListViewItem
{
    /// <summary>Behind the place.</summary>
    public Image? orderImg;
    public Label? orderNum, nameText, rankStateText;
    /// <summary>For the first one.</summary>
    public Image? crownIcon;
    public Image? iconImg, rankStateImage;
    public Button? inviteButton;

    /// <summary>Whether the first three have sprites or colours of their own behind the place.</summary>
    public bool orderImage, orderColor;
    public Sprite? firstImage, secondImage, thirdImage;
    /// <summary>
    /// Used only with orderColor set, as the sprites are with orderImage.
    /// </summary>
    public Color firstColor = new(1, 0, 0), secondColor = new(0, 1, 0), thirdColor = new(0, 0, 1);

    /// <summary>Stands for the place of who is not on the list.</summary>
    [TextKey] public string notRank100 = "NotAmongTheBest";

    /// <summary>
    /// Empty until a refresh has set it; the row of a listed player hides the invite button while
    /// it is empty.
    /// </summary>
    string uid = "";

    public override void Init() => inviteButton?.onClick += AddFriend;

    public void AddFriend()
    {
        NetSociality.Instance.AddFriend(uid);
        // Locked at once, so a second click does not send the same request again.
        inviteButton!.interactable = false;
    }

    public void RefreshWorldContent(NetRankInfo.Item? item)
    {
        // Without an item or a main player the row keeps what it showed.
        if (item == null || NetManager.Instance.netMainPlayer == null) return;
        uid = item.uid;
        // Computer players have no uid.
        inviteButton?.Node.Active = uid != "" && uid != NetManager.Instance.AccUid && !NetSociality.Instance.IsFriend(uid);
        Show($"{item.rankOrder}", item.name, item.icon_index, item.rankLevel, item.rankScore);
        OrderSet(item.rankOrder);
    }

    /// <summary>A friend. Without the info the server's is taken.</summary>
    public void RefreshContent(NetSociality.Item? entry, int rankOrder, NetAttentionPlayerInfo.Item? info)
    {
        if (entry == null)
        {
            Logger.Error("RankListViewItem 刷新好友信息 sociality 为空！！");
            return;
        }
        // NetAttentionPlayerInfo is needed only when the caller brings no info, so its absence
        // matters in that case alone.
        if (info == null && NetAttentionPlayerInfo.Instance == null)
        {
            Logger.Error("RankListViewItem 刷新好友信息 NetAttentionPlayerInfo.Instance 为空！！");
            return;
        }
        info ??= NetAttentionPlayerInfo.Instance.GetPlayerInfo(entry.uid);
        uid = entry.uid;
        inviteButton?.Node.Active = false;
        // The comment written for a friend goes before his own name, and without either the name
        // is empty. Missing info gives 0 for icon, rank and score.
        Show($"{rankOrder}", entry.comment != "" ? entry.comment : info?.name ?? "", info?.icon ?? 0, info?.rankLevel ?? 0, info?.rankScore ?? 0);
        OrderSet(rankOrder);
    }

    /// <summary>The player's own row; 0 for who is not on the list.</summary>
    public void RefreshMySelfInfo(int rankOrder)
    {
        // The values come from the player's own attributes, so the row can be filled even when the
        // ranking does not hold him.
        if (NetManager.Instance.netMainPlayer is not { } player) return;
        inviteButton?.Node.Active = false;
        Show(rankOrder == 0 ? TextManager.GetText(notRank100) : $"{rankOrder}", (string)player.QueryAttr(PlayerAttr.name), (int)player.QueryAttr(PlayerAttr.iconIndex),
            (int)player.QueryAttr(PlayerAttr.rankLevel), (int)player.QueryAttr(PlayerAttr.rankScore));
    }

    void Show(string order, string name, int icon, int rankLevel, int rankScore)
    {
        orderNum?.text = order;
        // Names are typed by players, so tags are removed before the label could take them for
        // formatting.
        nameText?.text = TextManager.WithoutTags(name);
        // An icon number without a portrait leaves the image as it is.
        if (PlayerIconDatabase.GetIcon(icon) is { } portrait) iconImg?.sprite = portrait;
        rankStateImage?.sprite = RankDatabase.current.GetRankIcon(rankLevel);
        rankStateText?.text = $"{rankScore}";
    }

    public void OrderSet(int order)
    {
        // Both the crown and the image behind the place must be bound; with either missing,
        // neither is touched.
        if (!orderImg || !crownIcon) return;
        crownIcon.Node.Active = order == 1;
        var (sprite, color) = order switch
        {
            1 => (firstImage, firstColor),
            2 => (secondImage, secondColor),
            3 => (thirdImage, thirdColor),
            _ => (orderImg.sprite, orderImg.color),
        };
        if (orderImage) orderImg.sprite = sprite;
        if (orderColor) orderImg.color = color;
    }
}
