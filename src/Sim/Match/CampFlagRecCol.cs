namespace Skarn.Sim;

/// <summary>Columns of "CampFlagRec": one row for each flag that lies in the scene.</summary>
public enum CampFlagRecCol
{
    camp = 0,
    flag = 1,
}
