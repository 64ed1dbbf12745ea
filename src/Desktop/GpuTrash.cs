using System.Collections.Concurrent;
using Raylib_cs;

namespace Skarn.Desktop;

/// <summary>What nobody uses any more, until the thread that owns the graphics device can delete it.</summary>
sealed class GpuTrash
{
    readonly ConcurrentQueue<(uint Texture, uint Framebuffer, uint Depth)> _textures = [];
    readonly ConcurrentQueue<(uint Array, uint Vertices, uint Indices)> _meshes = [];

    public void Add(uint texture, uint framebuffer, uint depth) => _textures.Enqueue((texture, framebuffer, depth));
    public void AddMesh(uint array, uint vertices, uint indices) => _meshes.Enqueue((array, vertices, indices));

    public void Empty()
    {
        while (_textures.TryDequeue(out var old))
        {
            // Deleting a framebuffer deletes its depth buffer too.
            if (old.Framebuffer != 0) Rlgl.UnloadFramebuffer(old.Framebuffer);
            if (old.Texture != 0) Rlgl.UnloadTexture(old.Texture);
        }
        while (_meshes.TryDequeue(out var old))
        {
            Rlgl.UnloadVertexArray(old.Array);
            Rlgl.UnloadVertexBuffer(old.Vertices);
            Rlgl.UnloadVertexBuffer(old.Indices);
        }
    }
}
