using System.Net;

namespace Skarn.Server;

/// <summary>How often an address may be wrong about passwords and codes, and how often anybody about the password of an account. For any thread.</summary>
sealed class Mistakes(Limits limits, TimeProvider clock)
{
    const int Minute = 60_000;

    readonly Allowance _names = new(clock, limits.Mistakes, Minute), _addresses = new(clock, limits.AddressMistakes, Minute);

    /// <summary>Counts as a mistake until <see cref="Forgive(IPAddress)"/>, so that many at once do not get more.</summary>
    public bool MayTry(IPAddress address) => _addresses.TrySpend($"{Allowance.Household(address)}");

    /// <summary>The same with a limit for the account too. Its owner cannot get in either while a stranger uses that up.</summary>
    public bool MayTry(IPAddress address, string who) => MayTry(address) && _names.TrySpend(who);

    public void Forgive(IPAddress address) => _addresses.GiveBack($"{Allowance.Household(address)}");

    public void Forgive(IPAddress address, string who)
    {
        Forgive(address);
        _names.GiveBack(who);
    }
}
