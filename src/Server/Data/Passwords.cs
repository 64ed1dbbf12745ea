using System.Security.Cryptography;
using System.Text;

namespace Skarn.Server;

/// <summary>
/// Salted digests that take a while, so that a stolen database does not tell the passwords. Few at a time: the other processors are for battles.
/// </summary>
static class Passwords
{
    const int Rounds = 210_000;
    const int Length = 32;

    static readonly SemaphoreSlim Places = new(2);

    public static Task<string> Hash(string password) => Hash(password, RandomNumberGenerator.GetBytes(16));

    static async Task<string> Hash(string password, byte[] salt)
    {
        await Places.WaitAsync();
        try
        {
            var digest = await Task.Run(() => Rfc2898DeriveBytes.Pbkdf2(Encoding.UTF8.GetBytes(password), salt, Rounds, HashAlgorithmName.SHA512, Length));
            return $"{Convert.ToHexString(salt)} {Convert.ToHexString(digest)}";
        }
        finally
        {
            Places.Release();
        }
    }

    public static async Task<bool> Fits(string password, string hash) => Login.AreEqual(await Hash(password, Convert.FromHexString(hash.Split(' ')[0])), hash);
}
