/*
 * Ties the countdown of the button to LoginManager, which counts by purpose and phone together, so
 * a login code does not hold up a registration code.
 */
namespace Skarn.Client;

/// <summary>For accounts of the game.</summary>
public sealed class GetSmsCodeButton : SmsCodeButton
{
    public WebGameApiManager.SmsCodePurpose purpose;

    protected override void GetSmsCode(string phone, ResultHandler onResult) => LoginManager.Instance.GetSmsCode(phone, purpose, onResult);

    protected override int QueryLeftTime(string phone) => LoginManager.Instance.QueryGetSmsCodeLeftTime(purpose, phone);
}
