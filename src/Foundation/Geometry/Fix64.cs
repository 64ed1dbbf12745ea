namespace Skarn.Foundation;

/// <summary>Signed Q31.32 fixed-point number: the only number with a fraction in the simulation, the same bits on every peer.</summary>
public readonly partial struct Fix64(long rawValue)
{
    readonly long m_rawValue = rawValue;

    public long RawValue => m_rawValue;
}
