using System.Net;

namespace Skarn.Server;

/// <summary>How often somebody may be wrong about a password or a code, and how often an address may be, whoever is meant. For any thread.</summary>
sealed class Mistakes(Limits limits, TimeProvider clock)
{
    const int Minute = 60_000;

    readonly Allowance _names = new(clock, limits.Mistakes, Minute), _addresses = new(clock, limits.AddressMistakes, Minute);

    /// <summary>Counts as a mistake until <see cref="Forgive"/>, so that many at once do not get more.</summary>
    public bool MayTry(IPAddress address, string who) => _addresses.TrySpend($"{Allowance.Household(address)}") && _names.TrySpend(who);

    public void Forgive(IPAddress address, string who)
    {
        _addresses.GiveBack($"{Allowance.Household(address)}");
        _names.GiveBack(who);
    }
}
