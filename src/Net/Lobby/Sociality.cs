namespace Skarn.Net;

/// <summary>What another player is to this one.</summary>
public enum SocialityGroup
{
    none = -1,
    friends = 0,
    stranger = 1,
    blackList = 3,
    custom = 100,
}

/// <summary>Columns of <see cref="PlayerRec.sociality_rec"/>, one row for each player whom this one knows.</summary>
public enum SocialityRecColumn { uid, group, memo, addTime, otherInfo, friendpoint, count }

/// <summary>Columns of <see cref="PlayerRec.attention_rec"/>, what is public of the players whom this one watches.</summary>
public enum AttentionRecColumn { uid, name, signature, icon, level, rankLevel, rankScore, title, state, logoutTime, inOtherBlackList, count }
