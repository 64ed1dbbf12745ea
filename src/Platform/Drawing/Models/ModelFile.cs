using System.Runtime.InteropServices;

namespace Skarn.Platform;

/// <summary>A model as bundles hold it: built, so that the game need not work out shapes and shade.</summary>
public static class ModelFile
{
    public static byte[] Write(ModelAsset model)
    {
        using var bytes = new MemoryStream();
        using var writer = new BinaryWriter(bytes);
        writer.Write(model.Scale);
        WriteArray(writer, model.Joints, static (writer, joint) =>
        {
            writer.Write(joint.Name);
            writer.Write(joint.Parent);
            writer.Write(MemoryMarshal.AsBytes([joint.Position, joint.Turn]));
        });
        WriteArray(writer, model.Clips, WriteClip);
        foreach (var mesh in (Mesh?[])[model.Mesh, model.FarMesh, model.CloseMesh])
        {
            WriteBlock<Mesh.Vertex>(writer, mesh?.Vertices ?? []);
            WriteBlock<ushort>(writer, mesh?.Indices ?? []);
        }
        return bytes.ToArray();
    }

    /// <summary>One movement by itself, for those that want to name it.</summary>
    public static byte[] Write(AnimationClip clip)
    {
        using var bytes = new MemoryStream();
        using var writer = new BinaryWriter(bytes);
        WriteClip(writer, clip);
        return bytes.ToArray();
    }

    static void WriteClip(BinaryWriter writer, AnimationClip clip)
    {
        writer.Write(clip.Name);
        writer.Write(clip.Length);
        writer.Write(clip.Loop);
        WriteArray(writer, clip.Tracks, static (writer, track) =>
        {
            writer.Write(track.Joint);
            writer.Write((byte)track.Channel);
            WriteArray(writer, track.Keys, static (writer, key) =>
            {
                writer.Write(key.Time);
                writer.Write(key.Value);
            });
        });
    }

    static void WriteArray<T>(BinaryWriter writer, T[] items, Action<BinaryWriter, T> write)
    {
        writer.Write(items.Length);
        foreach (var item in items) write(writer, item);
    }

    static void WriteBlock<T>(BinaryWriter writer, ReadOnlySpan<T> items) where T : unmanaged
    {
        writer.Write(items.Length);
        writer.Write(MemoryMarshal.AsBytes(items));
    }

    internal static ModelAsset Read(AssetReader asset)
    {
        using var reader = asset.Open();
        return new()
        {
            Scale = reader.ReadSingle(),
            Joints = ReadArray(reader, static reader => new ModelAsset.Joint(reader.ReadString(), reader.ReadInt32(), ReadVector(reader), ReadVector(reader))),
            Clips = ReadArray(reader, ReadClip),
            Mesh = ReadMesh(reader, asset.Name) ?? throw new InvalidDataException("a model without a mesh"),
            FarMesh = ReadMesh(reader, asset.Name + " far"),
            CloseMesh = ReadMesh(reader, asset.Name + " close"),
        };
    }

    internal static AnimationClip ReadClip(AssetReader asset)
    {
        using var reader = asset.Open();
        return ReadClip(reader);
    }

    static AnimationClip ReadClip(BinaryReader reader) => new()
    {
        Name = reader.ReadString(),
        Length = reader.ReadSingle(),
        Loop = reader.ReadBoolean(),
        Tracks = ReadArray(reader, static reader => new AnimationClip.Track(reader.ReadString(), (AnimationClip.Channel)reader.ReadByte(),
            ReadArray(reader, static reader => (reader.ReadSingle(), reader.ReadSingle())))),
    };

    static T[] ReadArray<T>(BinaryReader reader, Func<BinaryReader, T> read)
    {
        var items = new T[reader.ReadInt32()];
        for (var i = 0; i < items.Length; i++) items[i] = read(reader);
        return items;
    }

    static System.Numerics.Vector3 ReadVector(BinaryReader reader) => new(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());

    static Mesh? ReadMesh(BinaryReader reader, string name)
    {
        var (vertices, indices) = (ReadBlock<Mesh.Vertex>(reader), ReadBlock<ushort>(reader));
        return vertices.Length > 0 ? new() { Name = name, Vertices = vertices, Indices = indices } : null;
    }

    static T[] ReadBlock<T>(BinaryReader reader) where T : unmanaged
    {
        var items = new T[reader.ReadInt32()];
        reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(items.AsSpan()));
        return items;
    }
}
