using Skarn.Net;

namespace Skarn.Client;

/// <summary>Shows players what they have got.</summary>
public sealed class NetObtainNoticeInfo
{
    const int GroupSize = 4;

    static NetObtainNoticeInfo() => Application.Ended += static () => Instance = null!;

    public NetObtainNoticeInfo()
    {
        Instance = this;
        NetManager.Instance.regCustomHandler(ServerCustom.ObtainItemNoyice, OnObtainNotice);
    }

    public static NetObtainNoticeInfo Instance { get; private set; } = null!;

    static bool OnObtainNotice(VarList args)
    {
        if (args.Count == 0) return false;
        if (Enumerable.Range(0, args.Count / GroupSize).Any(group => args.GetInt8(GroupSize * group + 2) == (byte)VisualType.jewel))
            NetJewelInfo.Instance.RefreshJewelMark(NetJewelInfo.JewelMark.receiveItemJewel, true);
        ReceiveShowWindow.Show(GenLater(args.Clone()), null);
        return true;
    }

    /// <summary>The notice may come before the lobby's scene, which brings all items.</summary>
    static IEnumerable<ReceiveRewardData> GenLater(VarList notice)
    {
        foreach (var reward in GenObtainInfo(notice)) yield return reward;
    }

    /// <summary>What came out of a box is put into it: of several of one kind into the last before it.</summary>
    public static List<ReceiveRewardData> GenObtainInfo(VarList args)
    {
        var rewards = new List<ReceiveRewardData>();
        for (var group = 0; group + GroupSize <= args.Count; group += GroupSize)
        {
            if (GenReceiveRewardData(args.GetString(group), args.GetInt32(group + 1), (VisualType)args.GetInt8(group + 2)) is not { } reward) continue;
            reward.source = args.GetString(group + 3);
            rewards.Add(reward);
        }
        var boxes = rewards.OfType<ReceiveRewardBoxData>().DistinctBy(static box => box.id).ToDictionary(static box => box.id);
        var shown = new List<ReceiveRewardData>();
        foreach (var reward in rewards)
        {
            if (boxes.TryGetValue(reward.source, out var source) && source != reward) source.AddData(reward);
            else shown.Add(reward);
            if (reward is ReceiveRewardBoxData box) boxes[box.id] = box;
        }
        return shown;
    }

    /// <summary>None for what cannot be shown, and for the look that comes with each hero.</summary>
    public static ReceiveRewardData? GenReceiveRewardData(string itemId, long amount, VisualType type)
    {
        // Heroes and skins are called by their numbers, such as 12-3.
        var parts = itemId.Split('-');
        var hasHero = int.TryParse(parts[0], out var hero) && parts.Length > 1;
        return type switch
        {
            VisualType.hero when hasHero => new ReceiveRewardHeroData(hero),
            VisualType.skin when hasHero && int.TryParse(parts[1], out var skin) && !ReceiveRewardSkinData.IsDefaultSkin(hero, skin) => new ReceiveRewardSkinData(hero, skin),
            VisualType.jewel => new ReceiveRewardJewelData(itemId, amount),
            VisualType.heroExp when hasHero => new ReceiveRewardHeroExpData(hero, (int)amount),
            VisualType.toolItem or VisualType.capital => new ReceiveRewardItemData(itemId, amount),
            VisualType.box => new ReceiveRewardBoxData(itemId),
            _ => null,
        };
    }
}
