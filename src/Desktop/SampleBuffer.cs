/*
 * Keeps one framebuffer with multisampled colour and depth attachments and hands out its id.
 * Prepare reuses it while the size stays the same; otherwise it releases the old one and builds
 * another, so ids from before a change of size are no longer valid.
 */
using Raylib_cs;

namespace Skarn.Desktop;

/// <summary>A picture with several samples a pixel, in the size that was last asked for.</summary>
sealed class SampleBuffer
{
    const int Samples = 4;

    uint _framebuffer, _color, _depth;
    int _width, _height;

    public uint Prepare(int width, int height)
    {
        if (_framebuffer != 0 && width == _width && height == _height) return _framebuffer;
        Release();
        (_width, _height) = (width, height);
        _framebuffer = Rlgl.LoadFramebuffer();
        _color = Gl.CreateSamples(width, height, Samples, depth: false);
        _depth = Gl.CreateSamples(width, height, Samples, depth: true);
        Rlgl.FramebufferAttach(_framebuffer, _color, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Renderbuffer, 0);
        Rlgl.FramebufferAttach(_framebuffer, _depth, FramebufferAttachType.Depth, FramebufferAttachTextureType.Renderbuffer, 0);
        return _framebuffer;
    }

    public void Release()
    {
        if (_framebuffer == 0) return;
        // Its depth buffer goes with it.
        Rlgl.UnloadFramebuffer(_framebuffer);
        Gl.DeleteSamples(_color);
        // Marks the buffer as gone: a second Release does nothing, and the next Prepare builds
        // anew even at the same size.
        _framebuffer = 0;
    }
}
