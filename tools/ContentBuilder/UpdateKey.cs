using System.Security.Cryptography;

namespace Skarn.ContentBuilder;

/// <summary>The publisher's secret, with which clients know his versions from others. It lies in a file of his own.</summary>
public static class UpdateKey
{
    /// <summary>Makes the file, unless there is one, and says what clients have to know of it.</summary>
    public static string Make(string file)
    {
        if (!File.Exists(file))
        {
            var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
            if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
            using var text = new StreamWriter(file, options);
            text.WriteLine(key.ExportPkcs8PrivateKeyPem());
        }
        using var made = Read(file);
        return PublicPart(made);
    }

    /// <summary>Throws an <see cref="InvalidDataException"/> for any other file.</summary>
    public static ECDsa Read(string file)
    {
        var key = ECDsa.Create();
        try
        {
            key.ImportFromPem(File.ReadAllText(file));
            // Fails for a file with only the public part, which signs nothing.
            key.ExportParameters(includePrivateParameters: true);
            return key;
        }
        catch (Exception e) when (e is ArgumentException or CryptographicException)
        {
            throw new InvalidDataException($"{file} is no key: {e.Message}", e);
        }
    }

    public static string PublicPart(ECDsa key) => Convert.ToBase64String(key.ExportSubjectPublicKeyInfo());
}
