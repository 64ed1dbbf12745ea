/*
 * Reads the battery once on creation and then every second in a routine, and shows it on one of
 * two images, one for charging and one for not. The reading sits in m_current, and both refresh
 * methods only draw from it, so it has to be set before they run.
 */
namespace Skarn.Client;

/// <summary>Shows how full the battery is, and whether it is being charged. Without one there is nothing to see.</summary>
public sealed class BatteryLevelControl : Component
{
    Battery m_current;
    Routine? m_ticking;

    public Sprite[] batterySprites = [], chargeBatterySprites = [];
    public ProgressImage? batteryImage, chargeImage;

    protected override void OnCreated()
    {
        batteryImage?.touchable = false;
        chargeImage?.touchable = false;
        batteryImage?.spriteList = [.. batterySprites];
        chargeImage?.spriteList = [.. chargeBatterySprites];
        m_current = DeviceFigures.Read().Battery;
        RefreshStatus();
        RefreshBatteryLevel();
        m_ticking = CoroutineHandler.StartStaticCoroutine(Tick());
    }

    /// <summary>
    /// The routine was handed to the static CoroutineHandler, so it is ended here together with the
    /// component whose images it draws on.
    /// </summary>
    protected override void OnDestroyed() => CoroutineHandler.StopStaticCoroutine(m_ticking);

    Steps Tick()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            m_current = DeviceFigures.Read().Battery;
            RefreshStatus();
            RefreshBatteryLevel();
        }
    }

    public void RefreshStatus()
    {
        var charging = m_current.Status == BatteryStatus.Charging;
        // With no battery present both conditions are false, so neither image shows; otherwise
        // exactly one does.
        chargeImage?.Node.Active = m_current.IsPresent && charging;
        batteryImage?.Node.Active = m_current.IsPresent && !charging;
    }

    public void RefreshBatteryLevel()
    {
        batteryImage?.Progress = m_current.Level;
        chargeImage?.Progress = m_current.Level;
    }
}
