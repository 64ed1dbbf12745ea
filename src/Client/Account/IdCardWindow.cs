/*
 * Collects a name and an identity number, has the web API check them, and then asks the game
 * server to refresh its view of the player. Show stores the caller's handler, and Finish is the
 * one way by which the open window closes and reports its result.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>Asks players who they really are.</summary>
public sealed class IdCardWindow : Window
{
    Action<DialogResult>? onFinish;

    public InputField noInputField = null!, nameInputField = null!;
    public Button okButton = null!, cancelButton = null!;

    /// <summary>Nothing when it is open already.</summary>
    public static void Show(Action<DialogResult>? onFinish)
    {
        // On this channel no window opens, and the caller hears Cancel at once.
        if (WebGameApiManager.Channel.Equals("brisko", StringComparison.OrdinalIgnoreCase)) onFinish?.Invoke(DialogResult.Cancel);
        else if (!WindowDatabase.GetWindow<IdCardWindow>()) WindowDatabase.ShowWindow<IdCardWindow>(window => window.onFinish = onFinish);
    }

    protected override void OnInit()
    {
        okButton.onClick += Check;
        cancelButton.onClick += () => Finish(DialogResult.Cancel);
    }

    void Check()
    {
        if (noInputField.text == "" || nameInputField.text == "") return;
        WebGameApiManager.Instance.CheckIdCard(LoginForm.Waiting<BaseResponse>(answer =>
        {
            if (answer.res != 0) MessageBox.Show(null, TextManager.GetText("tips"), TextManager.GetText(answer.msg ?? ""));
            else if (NetManager.Instance.status == NetStatus.ingame) NetManager.Instance.Rpc(ClientRpc.idCard, LoginForm.Waiting<VarList>(OnRefreshed), "refresh");
        }), NetManager.Instance.AccUid, noInputField.text, nameInputField.text);
    }

    void OnRefreshed(VarList answer)
    {
        // The pattern covers both numbers: with a true flag, 0 and 2 show their text and 1 shows
        // none. The window finishes with OK in each case.
        if (answer.GetBoolean(0) && answer.GetInt32(1) is 0 or 2) PopInfoWindow.ShowInfo(TextManager.GetText("antiIndulgenceResult" + answer.GetInt32(1)));
        Finish(DialogResult.OK);
    }

    void Finish(DialogResult result)
    {
        // Another answer may have closed it.
        if (!IsShow) return;
        // Closed before the handler runs, so that the handler may open the window again.
        Close();
        onFinish?.Invoke(result);
    }
}
