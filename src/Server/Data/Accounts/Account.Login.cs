using System.Security.Cryptography;

namespace Skarn.Server;

/// <summary>How the player gets in again. Clients never see it.</summary>
public sealed partial class Account
{
    /// <summary>None for who only has the token of a command line.</summary>
    public Login? Login
    {
        get;
        set
        {
            field = value;
            LoginChanged?.Invoke();
        }
    }

    public event Action? LoginChanged;

    public bool Accepts(string token) => CryptographicOperations.FixedTimeEquals(TokenDigest, Digest(token)) || Login?.Accepts(token) == true;

    /// <summary>Logs a device in, and says with which token it comes back.</summary>
    public string Open(string device, string? presented = null)
    {
        (Login, var token) = Login!.Open(device, presented);
        return token;
    }
}
