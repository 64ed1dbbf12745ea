/*
 * The numbers index the factory's stacks, so count names no shape.
 */
namespace Skarn.Sim;

public enum SimCollideType
{
    point = 0,
    sphere = 1,
    cylinder = 2,
    capsule = 3,
    count = 4,
}
