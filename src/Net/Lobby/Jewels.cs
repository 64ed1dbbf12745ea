namespace Skarn.Net;

/// <summary>Columns of <see cref="PlayerRec.player_jewel_bag_rec"/>. They begin with those of <see cref="AmountRecColumn"/>.</summary>
public enum JewelBagRec { JewelId, JewelAmount, JewelUsedAmount, JewelLevel }

/// <summary>Columns of <see cref="PlayerRec.jewel_plan_rec"/>, one row for each filled slot.</summary>
public enum JewelPlanRec { PlanNo, JewelId, Pos }

/// <summary>Columns of <see cref="PlayerRec.jewel_plan_name_rec"/>.</summary>
public enum JewelPlanNameRec { PlanNo, Name }

/// <summary>Columns of <see cref="PlayerRec.jewel_plan_ref_rec"/>: how many of a jewel lie in a plan.</summary>
public enum JewelPlanRefRec { JewelId, PageNo, UsedAmount }
