/*
 * Turns asset payloads into textures and sprites: pictures are decoded to pixels here, while a
 * sprite is a texture's name followed by floats.
 */
using System.Numerics;
using SkiaSharp;

namespace Skarn.Platform;

/// <summary>Reads what the content builder made of pictures and fonts.</summary>
static class UiAssets
{
    public static Texture ReadTexture(AssetReader reader)
    {
        using var data = SKData.CreateCopy(reader.Payload.Span);
        using var codec = SKCodec.Create(data) ?? throw new InvalidDataException("no picture");
        // Decoding converts to four bytes a pixel with colours premultiplied by alpha, as
        // UiMesh.Pack does for vertices.
        var info = codec.Info.WithColorType(SKColorType.Rgba8888).WithAlphaType(SKAlphaType.Premul);
        using var bitmap = new SKBitmap(info);
        codec.GetPixels(info, bitmap.GetPixels());
        return new(info.Width, info.Height, bitmap.Bytes) { Mipmaps = true };
    }

    public static Sprite ReadSprite(AssetReader reader)
    {
        using var bytes = reader.Open();
        var texture = reader.Refer<Texture>(bytes.ReadString()) ?? throw new InvalidDataException("no texture");
        // Each read moves the stream on, so these lines must keep the payload's order: 4 + 2 + 4 +
        // 2 + 2, 14 floats in all.
        return new()
        {
            Texture = texture,
            Source = new(bytes.ReadSingle(), bytes.ReadSingle(), bytes.ReadSingle(), bytes.ReadSingle()),
            Size = Pair(bytes),
            Border = new(Pair(bytes), bytes.ReadSingle(), bytes.ReadSingle()),
            BorderBase = Pair(bytes),
            BorderScale = Pair(bytes),
        };
    }

    static Vector2 Pair(BinaryReader bytes) => new(bytes.ReadSingle(), bytes.ReadSingle());
}
