namespace Skarn.Client;

/// <summary>For accounts at the maker's service.</summary>
public sealed class TezarGetSmsCodeButton : SmsCodeButton
{
    public TezarLoginHelper.SmsCodePurpose purpose;

    protected override void GetSmsCode(string phone, ResultHandler onResult) => TezarLoginHelper.Instance.TezarGetSmsCode(phone, purpose, (ok, message) =>
        onResult(ok, ok ? "" : $"{TextManager.GetText("GetSmsCodeFailed")}\r\n{TextManager.GetText(message)}"));

    protected override int QueryLeftTime(string phone) => TezarLoginHelper.Instance.QueryGetSmsCodeLeftTime(purpose, phone);

    /// <summary>Its page may have been out of sight for a while.</summary>
    protected override void OnEnabled() => Refresh();
}
