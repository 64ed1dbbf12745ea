/*
 * Asks for name and password, has the web API check them and gives the outcome to the caller of
 * Show. Show must set the kit, app and callback before the buttons are used. Logging in and
 * cancelling both end in Finish, which closes the window before it calls back.
 */
namespace Skarn.Client;

/// <summary>Asks for the player's name at the login service of another maker. Each answer closes it.</summary>
public sealed class KitLoginWindow : Window
{
    /// <summary>
    /// The kit is not part of the key, so all kits share one remembered name.
    /// </summary>
    const string LastName = "KitName";

    Action<KitResponse> OnAnswer = null!;
    string m_Kit = "", m_App = "";

    public Label title = null!;
    public InputField inputName = null!, inputPassword = null!;
    public Button btnCancel = null!, btnOK = null!;

    protected override void OnInit()
    {
        inputName.onChanged += _ => Check();
        inputPassword.onChanged += _ => Check();
        inputPassword.submit = btnOK;
        btnOK.onClick += LogIn;
        // An empty msg marks a cancelled login, which the kits tell apart from a refused one.
        btnCancel.onClick += () => Finish(new() { res = -1, msg = "" });
    }

    public void Show(string kit, string app, Action<KitResponse> onAnswer)
    {
        (m_Kit, m_App, OnAnswer) = (kit, app, onAnswer);
        title.text = TextManager.GetText(kit + "Login");
        inputName.text = SettingsStore.Current.GetText(LastName);
        inputPassword.text = "";
        Check();
        (inputName.text == "" ? inputName : inputPassword).Activate();
    }

    void Check() => btnOK.interactable = inputName.text != "" && inputPassword.text != "";

    void LogIn()
    {
        // Stored before the answer, so the name is remembered even if the login fails.
        SettingsStore.Current.Set(LastName, inputName.text);
        var box = WaitingBox.Show("");
        WebGameApiManager.Instance.KitLogin(answer =>
        {
            if (box) box.Close();
            // The API's msg is a text key. It is translated here, so callers get text ready to
            // show.
            answer.msg = TextManager.GetText(answer.msg ?? "");
            Finish(answer);
        }, m_Kit, m_App, inputName.text, LoginManager.Digest(inputPassword.text));
    }

    void Finish(KitResponse answer)
    {
        // If the player cancels while the request runs, its late answer ends here and the caller
        // is not answered twice.
        if (!IsShow) return;
        Close();
        OnAnswer(answer);
    }
}
