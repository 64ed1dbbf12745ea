using System.Runtime.InteropServices;

namespace Skarn.Desktop;

/// <summary>
/// Counts presses of the main mouse button. The window library only knows whether the button is down when it looks: of a tap
/// shorter than a frame it tells nothing, and touch pads send those.
/// </summary>
partial class PressCounter
{
    public static PressCounter Create()
    {
        try
        {
            return OperatingSystem.IsWindows() ? new Windows() : OperatingSystem.IsMacOS() ? new Mac() : new X11();
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException or InvalidOperationException)
        {
            // Then only such short taps are missed.
            return new();
        }
    }

    /// <summary>Presses since the last call, wherever the mouse was.</summary>
    public virtual int Take() => 0;

    sealed partial class Windows : PressCounter
    {
        const int LeftButton = 1, RightButton = 2, ButtonsAreSwapped = 23;

        [LibraryImport("user32.dll")]
        private static partial short GetAsyncKeyState(int key);
        [LibraryImport("user32.dll")]
        private static partial int GetSystemMetrics(int what);

        // The lowest bit: it was pressed since somebody last asked. Buttons count as they are built, also where a left-handed player has swapped them.
        public override int Take() => GetAsyncKeyState(GetSystemMetrics(ButtonsAreSwapped) == 0 ? LeftButton : RightButton) & 1;
    }

    sealed partial class Mac : PressCounter
    {
        const int HardwareState = 1, LeftMouseDown = 1;

        uint _last = CGEventSourceCounterForEventType(HardwareState, LeftMouseDown);

        [LibraryImport("/System/Library/Frameworks/ApplicationServices.framework/ApplicationServices")]
        private static partial uint CGEventSourceCounterForEventType(int state, uint type);

        public override int Take()
        {
            var former = _last;
            _last = CGEventSourceCounterForEventType(HardwareState, LeftMouseDown);
            return (int)(_last - former);
        }
    }

    /// <summary>Listens on a connection of its own for what the devices themselves report.</summary>
    sealed unsafe partial class X11 : PressCounter
    {
        const int GenericEvent = 35, RawButtonPress = 15, AllMasterDevices = 1;

        readonly nint _display;
        readonly int _extension;

        [StructLayout(LayoutKind.Sequential)]
        struct EventMask
        {
            public int Device, Length;
            public byte* Mask;
        }

        /// <summary>The start of every event that an extension sends.</summary>
        [StructLayout(LayoutKind.Sequential)]
        struct Cookie
        {
            public int Type;
            public nuint Serial;
            public int Sent;
            public nint Display;
            public int Extension, Kind;
            public uint Id;
            public RawEvent* Data;
        }

        [StructLayout(LayoutKind.Sequential)]
        struct RawEvent
        {
            public int Type;
            public nuint Serial;
            public int Sent;
            public nint Display;
            public int Extension, Kind;
            public nuint Time;
            public int Device, Source, Button;
        }

        public X11()
        {
            _display = XOpenDisplay(null);
            if (_display == 0) throw new InvalidOperationException("no X display");
            int major = 2, minor = 1;
            if (XQueryExtension(_display, "XInputExtension", out _extension, out _, out _) == 0 || XIQueryVersion(_display, ref major, ref minor) != 0)
                throw new InvalidOperationException("the X server does not tell raw events");
            var mask = stackalloc byte[4];
            mask[RawButtonPress >> 3] = 1 << (RawButtonPress & 7);
            var wanted = new EventMask { Device = AllMasterDevices, Length = 4, Mask = mask };
            XISelectEvents(_display, XDefaultRootWindow(_display), &wanted, 1);
            XFlush(_display);
        }

        [LibraryImport("libX11.so.6")]
        private static partial nint XOpenDisplay(byte* name);
        [LibraryImport("libX11.so.6")]
        private static partial nuint XDefaultRootWindow(nint display);
        [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
        private static partial int XQueryExtension(nint display, string name, out int opcode, out int firstEvent, out int firstError);
        [LibraryImport("libX11.so.6")]
        private static partial int XPending(nint display);
        [LibraryImport("libX11.so.6")]
        private static partial int XNextEvent(nint display, void* happened);
        [LibraryImport("libX11.so.6")]
        private static partial int XGetEventData(nint display, void* happened);
        [LibraryImport("libX11.so.6")]
        private static partial void XFreeEventData(nint display, void* happened);
        [LibraryImport("libX11.so.6")]
        private static partial int XFlush(nint display);
        [LibraryImport("libX11.so.6")]
        private static partial int XGetPointerMapping(nint display, byte* map, int length);
        [LibraryImport("libXi.so.6")]
        private static partial int XIQueryVersion(nint display, ref int major, ref int minor);
        [LibraryImport("libXi.so.6")]
        private static partial int XISelectEvents(nint display, nuint window, EventMask* masks, int count);

        public override int Take()
        {
            var presses = 0;
            // Room for any event of the system.
            var happened = stackalloc long[24];
            while (XPending(_display) > 0)
            {
                XNextEvent(_display, happened);
                var cookie = (Cookie*)happened;
                if (cookie->Type != GenericEvent || cookie->Extension != _extension || XGetEventData(_display, happened) == 0) continue;
                if (cookie->Kind == RawButtonPress && IsMain(cookie->Data->Button)) presses++;
                XFreeEventData(_display, happened);
            }
            return presses;
        }

        /// <summary>Buttons are reported as they are built; a left-handed player has swapped two of them.</summary>
        bool IsMain(int button)
        {
            var map = stackalloc byte[byte.MaxValue];
            return button <= XGetPointerMapping(_display, map, byte.MaxValue) && map[button - 1] == 1;
        }
    }
}
