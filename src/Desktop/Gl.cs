using System.Runtime.InteropServices;

namespace Skarn.Desktop;

/// <summary>The OpenGL functions that Raylib does not offer: for pictures with several samples a pixel, and for the device's names.</summary>
static unsafe class Gl
{
    const uint Renderbuffer = 0x8D41, ReadTarget = 0x8CA8, DrawTarget = 0x8CA9, Rgba8 = 0x8058, Depth24 = 0x81A6, ColorBit = 0x4000;
    public const int DepthBit = 0x100;

    static readonly nint Library = NativeLibrary.Load(
        OperatingSystem.IsWindows() ? "opengl32.dll"
        : OperatingSystem.IsMacOS() ? "/System/Library/Frameworks/OpenGL.framework/OpenGL"
        : "libGL.so.1");

    static readonly delegate* unmanaged<int, uint*, void> GenRenderbuffers = (delegate* unmanaged<int, uint*, void>)Find("glGenRenderbuffers");
    static readonly delegate* unmanaged<int, uint*, void> DeleteRenderbuffers = (delegate* unmanaged<int, uint*, void>)Find("glDeleteRenderbuffers");
    static readonly delegate* unmanaged<uint, uint, void> BindRenderbuffer = (delegate* unmanaged<uint, uint, void>)Find("glBindRenderbuffer");
    static readonly delegate* unmanaged<uint, int, uint, int, int, void> Storage = (delegate* unmanaged<uint, int, uint, int, int, void>)Find("glRenderbufferStorageMultisample");
    static readonly delegate* unmanaged<uint, uint, void> BindFramebuffer = (delegate* unmanaged<uint, uint, void>)Find("glBindFramebuffer");
    static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void> BlitFramebuffer =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void>)Find("glBlitFramebuffer");
    static readonly delegate* unmanaged<uint, void> ClearBuffers = (delegate* unmanaged<uint, void>)Find("glClear");

    static readonly delegate* unmanaged<uint, nint> GetString = (delegate* unmanaged<uint, nint>)Find("glGetString");
    static readonly delegate* unmanaged<uint, int*, void> GetInteger = (delegate* unmanaged<uint, int*, void>)Find("glGetIntegerv");

    static nint Find(string name)
    {
        // Windows exports only the oldest functions; the driver answers for the others once a context is current.
        if (OperatingSystem.IsWindows())
        {
            var ask = (delegate* unmanaged<byte*, nint>)NativeLibrary.GetExport(Library, "wglGetProcAddress");
            fixed (byte* text = System.Text.Encoding.ASCII.GetBytes(name + '\0'))
                if (ask(text) is not 0 and var address) return address;
        }
        return NativeLibrary.GetExport(Library, name);
    }

    public static void Clear(bool color, bool depth) => ClearBuffers((color ? ColorBit : 0) | (depth ? (uint)DepthBit : 0));

    public static uint CreateSamples(int width, int height, int samples, bool depth)
    {
        uint id;
        GenRenderbuffers(1, &id);
        BindRenderbuffer(Renderbuffer, id);
        Storage(Renderbuffer, samples, depth ? Depth24 : Rgba8, width, height);
        return id;
    }

    public static void DeleteSamples(uint id) => DeleteRenderbuffers(1, &id);

    /// <summary>From one framebuffer to another; 0 is the window. Where only one has several samples a pixel, they are joined or become equal.</summary>
    public static void Copy(uint from, uint to, Area part)
    {
        BindFramebuffer(ReadTarget, from);
        BindFramebuffer(DrawTarget, to);
        int left = (int)part.X, bottom = (int)part.Y, right = (int)part.Right, top = (int)part.Top;
        BlitFramebuffer(left, bottom, right, top, left, bottom, right, top, ColorBit, 0x2600);
    }

    public static DeviceFigures Describe()
    {
        int largest;
        GetInteger(0x0D33, &largest);
        var name = Marshal.PtrToStringUTF8(GetString(0x1F01)) ?? "";
        return new()
        {
            GraphicsVendor = Marshal.PtrToStringUTF8(GetString(0x1F00)) ?? "",
            GraphicsName = name,
            GraphicsVersion = Marshal.PtrToStringUTF8(GetString(0x1F02)) ?? "",
            MaxTextureSize = largest,
            // It could, but the best quality would only jerk: whoever lacks this begins with the one below.
            SupportsInstancing = !DeviceFigures.DrawsByProcessor(name),
        };
    }
}
