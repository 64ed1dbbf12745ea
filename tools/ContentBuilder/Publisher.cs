using System.Security.Cryptography;
using System.Text.Json;
using System.Xml.Linq;
using Skarn.Client;

namespace Skarn.ContentBuilder;

/// <summary>Makes built bundles a version that clients can update to: a folder for any web server. The key is for clients that know its public part.</summary>
public sealed class Publisher(string bundles, string target, ECDsa? key = null)
{
    static readonly JsonSerializerOptions Readable = new() { WriteIndented = true, Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>The number is the one that the start scene gives to the content. Returns it, or throws an <see cref="InvalidDataException"/>.</summary>
    /// <param name="latestAppUrls">Where players get the program that the content belongs to, by channel; "default" for all others.</param>
    public int Publish(Dictionary<string, string> latestAppUrls)
    {
        var (version, updateKey) = ReadStart();
        // Players would be told that the update is a forgery, or believe any other.
        if (updateKey != (key == null ? "" : UpdateKey.PublicPart(key)))
            throw new InvalidDataException(key == null ? "These bundles have an updateKey: name the file of that key" : "The updateKey in content/scenes/Start.xml is not that of this key: write it there and build again");
        foreach (var platform in PlatformName.All)
        {
            // Whoever has a version never looks at it again: another content needs another number.
            if (FindNewest(platform) >= version) throw new InvalidDataException($"Version {version} or a newer one is published already: raise baseResVersion in content/scenes/Start.xml and build again");
        }
        foreach (var platform in PlatformName.All) Publish(platform, version, latestAppUrls);
        return version;
    }

    (int Version, string UpdateKey) ReadStart()
    {
        var file = Path.Combine(bundles, "scenes", "start");
        if (!File.Exists(file)) throw new InvalidDataException($"There are no bundles in {bundles}");
        var scene = BundleFile.Read(File.ReadAllBytes(file)).First(static entry => entry.Name == "Start");
        using var text = new MemoryStream(scene.Payload.ToArray());
        var settings = XDocument.Load(text).Descendants(nameof(GameManager)).Single();
        return ((int?)settings.Attribute(nameof(GameManager.baseResVersion)) ?? 0, (string?)settings.Attribute(nameof(GameManager.updateKey)) ?? "");
    }

    int FindNewest(string platform)
    {
        var info = Path.Combine(target, platform, "versionInfo.json");
        return File.Exists(info) ? JsonSerializer.Deserialize<TargetVersionInfo>(File.ReadAllBytes(info))!.resVersion : 0;
    }

    /// <summary>Clients may ask at any moment: they hear of the version when all of it is there.</summary>
    void Publish(string platform, int version, Dictionary<string, string> latestAppUrls)
    {
        var manifestFile = File.ReadAllBytes(Path.Combine(bundles, platform));
        var manifest = BundleManifest.Read(manifestFile, platform) ?? throw new InvalidDataException($"The manifest of {platform} is damaged");
        var folder = Path.Combine(target, platform);
        var waiting = Path.Combine(folder, $".{version}");
        foreach (var name in manifest.Names)
        {
            var path = Path.Combine(waiting, name);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.Copy(Path.Combine(bundles, name), path, overwrite: true);
            if (ContentHash.Of(File.ReadAllBytes(path)) != manifest.HashOf(name)) throw new InvalidDataException($"{name} is not as the manifest says: build the content again");
        }
        File.WriteAllBytes(Path.Combine(waiting, platform), manifestFile);
        var place = Path.Combine(folder, $"{version}");
        // An attempt that ended before anybody heard of it.
        if (Directory.Exists(place)) Directory.Delete(place, recursive: true);
        Directory.Move(waiting, place);

        var info = new TargetVersionInfo { resVersion = version, latestAppUrls = latestAppUrls, manifestHash = $"{ContentHash.Of(manifestFile):x32}" };
        if (key != null) info = info.Sign(key);
        var waitingInfo = Path.Combine(folder, ".versionInfo.json");
        File.WriteAllBytes(waitingInfo, JsonSerializer.SerializeToUtf8Bytes(info, Readable));
        File.Move(waitingInfo, Path.Combine(folder, "versionInfo.json"), overwrite: true);
    }
}
