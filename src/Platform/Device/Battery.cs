/*
 * Takes a snapshot of the machine's charge and keeps nothing between calls. Read picks the reader
 * for the system, and each reader turns what it is told into a status and a fraction. None is the
 * shared answer for other systems, for a missing battery and for unusable figures.
 */
using System.Globalization;
using System.Runtime.InteropServices;

namespace Skarn.Platform;

public enum BatteryStatus { Unknown, Charging, Discharging, NotCharging, Full }

/// <summary>The level goes from 0 to 1. A machine without a battery is always full.</summary>
public readonly record struct Battery(BatteryStatus Status, float Level, bool IsPresent = true)
{
    static readonly Battery None = new(BatteryStatus.Unknown, 1, IsPresent: false);

    public static Battery Read()
    {
        try
        {
            return OperatingSystem.IsWindows() ? ReadWindows() : OperatingSystem.IsLinux() ? ReadLinux() : None;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or FormatException)
        {
            // Files that vanish, are barred or hold no number make the battery count as absent.
            return None;
        }
    }

    static Battery ReadLinux()
    {
        const string Supplies = "/sys/class/power_supply";
        if (!Directory.Exists(Supplies)) return None;
        // Sorted, because the listing has no promised order: with BAT0 and BAT1, BAT0 is taken.
        var battery = Directory.EnumerateDirectories(Supplies, "BAT*").Order().FirstOrDefault();
        if (battery is null) return None;
        var level = int.Parse(File.ReadAllText(Path.Combine(battery, "capacity")), CultureInfo.InvariantCulture);
        // The text ends in a line break, which would keep it from matching any name.
        var status = File.ReadAllText(Path.Combine(battery, "status")).Trim() switch
        {
            "Charging" => BatteryStatus.Charging,
            "Discharging" => BatteryStatus.Discharging,
            "Not charging" => BatteryStatus.NotCharging,
            "Full" => BatteryStatus.Full,
            _ => BatteryStatus.Unknown,
        };
        return new(status, level / 100f);
    }

    static Battery ReadWindows()
    {
        const byte Charging = 8, NoBattery = 128, Unknown = 255;
        // A percentage of 255 also ends here, else the level would be 2.55.
        if (!GetSystemPowerStatus(out var power) || power.Flags == Unknown || (power.Flags & NoBattery) != 0 || power.Percent > 100) return None;
        // The charging flag goes first: without it, on mains, 100 gives Full and 80 NotCharging.
        var status = (power.Flags & Charging) != 0 ? BatteryStatus.Charging
            : power.OnMains == 0 ? BatteryStatus.Discharging
            : power.Percent == 100 ? BatteryStatus.Full : BatteryStatus.NotCharging;
        return new(status, power.Percent / 100f);
    }

    [StructLayout(LayoutKind.Sequential)]
    struct PowerStatus
    {
        /// <summary>
        /// The system fills these by position, so order and widths must stay.
        /// </summary>
        public byte OnMains, Flags, Percent, Saving;
        public int SecondsLeft, SecondsFull;
    }

    [DllImport("kernel32.dll")]
    [return: MarshalAs(UnmanagedType.Bool)]
    static extern bool GetSystemPowerStatus(out PowerStatus status);
}
