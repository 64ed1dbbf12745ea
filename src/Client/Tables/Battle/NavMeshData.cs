using System.Text.Json;

namespace Skarn.Client;

/// <summary>The mesh on which computer players find their ways.</summary>
public sealed class NavMeshData : DataAsset
{
    static readonly JsonSerializerOptions Readable = new() { WriteIndented = true, IncludeFields = true };

    /// <summary>As <see cref="NavMeshInfo.SerializeObject"/> writes it.</summary>
    public byte[] data = [];

    public void Clear() => data = [];

    /// <summary>For inspection.</summary>
    public string convertToJson() => JsonSerializer.Serialize(NavMeshInfo.DeserializeObject(data), Readable);
}
