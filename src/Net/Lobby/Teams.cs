namespace Skarn.Net;

/// <summary>Columns of <see cref="PlayerRec.team_rec"/>, one row for each member of the player's team.</summary>
public enum TeamRecColumn { uid, ready, name, icon, level, rankLevel, displayTitle, lastHeroId, lastskinId, count }

/// <summary>Columns of <see cref="PlayerRec.queue_confirm_rec"/>, one row for each player of the match that was found.</summary>
public enum RecQueueConfirmColumn { group, uid, name, icon, level, ready, count }

/// <summary>Columns of <see cref="PlayerRec.extrareward_rec"/>, one row for each kind of battle whose extra reward the player has had.</summary>
public enum ExtraRewardRecColumn { battleType, time, count }

/// <summary>What a player answers to a team's invitation.</summary>
public enum InviteAnswer { Ignore = 5, Yes = 6, No = 7 }
