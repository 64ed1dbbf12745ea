/*
 * Tells active launches from passive ones, under fixed numbers.
 */
namespace Skarn.Sim;

public enum LauchType
{
    Active = 0,
    Passive = 1,
}
