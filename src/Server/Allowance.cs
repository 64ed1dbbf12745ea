using System.Net;

namespace Skarn.Server;

/// <summary>
/// How often somebody may do something: so many times at once, then once for each pause, in milliseconds. It counts by any text, such as an
/// address, for any thread.
/// </summary>
sealed class Allowance(TimeProvider clock, int most, int pause)
{
    const int MostKnown = 10_000;

    readonly long _start = clock.GetTimestamp();

    /// <summary>Until when each has used up its time; none where that is past.</summary>
    readonly Dictionary<string, long> _spent = [];

    long Now => (long)clock.GetElapsedTime(_start).TotalMilliseconds;

    /// <summary>One household has as many addresses of the sixth version as it likes, but they begin alike.</summary>
    public static IPAddress Household(IPAddress address) =>
        address.AddressFamily == System.Net.Sockets.AddressFamily.InterNetworkV6 && !address.IsIPv4MappedToIPv6 ? new([.. address.GetAddressBytes()[..8], .. new byte[8]]) : address;

    public bool TrySpend(string who)
    {
        lock (_spent)
        {
            var now = Now;
            if (_spent.Count > MostKnown)
            {
                foreach (var (other, time) in _spent)
                {
                    if (time <= now) _spent.Remove(other);
                }
            }
            var spent = Math.Max(_spent.GetValueOrDefault(who), now) + pause;
            if (spent - now > (long)most * pause) return false;
            _spent[who] = spent;
            return true;
        }
    }

    /// <summary>It was no misuse after all.</summary>
    public void GiveBack(string who)
    {
        lock (_spent)
        {
            if (_spent.TryGetValue(who, out var spent)) _spent[who] = spent - pause;
        }
    }
}
