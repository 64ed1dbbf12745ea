/*
 * Holds one choice, setPercent, which as 0 is also the default.
 */
namespace Skarn.Sim;

public enum CdDecType
{
    setPercent = 0,
}
