using System.Security.Cryptography;

namespace Skarn.Server;

/// <summary>The codes that show whose phone it is. Each counts once, for one purpose and not for long. Server's thread only.</summary>
sealed class SmsCodes(Lobby lobby)
{
    const int Pause = 60_000, Life = 5 * 60_000;
    const int MostAttempts = 5;

    sealed record Code(string Digits, long SentAt)
    {
        public int Attempts;
    }

    readonly Dictionary<(string Purpose, string Phone), Code> _codes = [];

    /// <summary>False shortly after another for the same.</summary>
    public bool TrySend(string purpose, string phone)
    {
        foreach (var (known, old) in _codes)
        {
            if (lobby.Now - old.SentAt >= Life) _codes.Remove(known);
        }
        if (_codes.TryGetValue((purpose, phone), out var last) && lobby.Now - last.SentAt < Pause) return false;
        var code = new Code(RandomNumberGenerator.GetString("0123456789", 6), lobby.Now);
        _codes[(purpose, phone)] = code;
        lobby.Settings.SendCode(phone, code.Digits);
        return true;
    }

    /// <summary>Uses the code up if it is right. Else says why not, as a text of the client's.</summary>
    public string? Take(string purpose, string phone, string digits)
    {
        if (!_codes.TryGetValue((purpose, phone), out var code) || lobby.Now - code.SentAt >= Life || ++code.Attempts > MostAttempts) return "OldSmsCode";
        if (!Login.AreEqual(code.Digits, digits)) return "WrongSmsCode";
        _codes.Remove((purpose, phone));
        return null;
    }
}
