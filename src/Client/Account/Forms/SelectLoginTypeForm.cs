/*
 * Starts the login by sending the player one of three ways. Next and register pass the typed phone
 * to the caller's handlers, while the guest login runs right here through LoginManager. Show
 * stores the handlers, so it has to come first.
 */
namespace Skarn.Client;

/// <summary>How to come in: with a phone number, with a new account, or at once as a guest.</summary>
public sealed class SelectLoginTypeForm : LoginForm
{
    Action<string, string> OnLogined = null!;
    Action<string> OnNext = null!, OnReg = null!;

    public InputField inputPhone = null!;
    public Button btnTouristLogin = null!, btnRegAccount = null!, btnNext = null!;

    protected override void OnCreated()
    {
        inputPhone.onChanged += _ => Check();
        inputPhone.submit = btnNext;
        btnTouristLogin.onClick += LoginAsGuest;
        btnRegAccount.onClick += () => GoOn(OnReg);
        btnNext.onClick += () => GoOn(OnNext);
    }

    /// <summary>Without a phone the one that was typed before stays.</summary>
    public void Show(string phone, Action<string, string> onLogined, Action<string> onNext, Action<string> onReg)
    {
        (OnLogined, OnNext, OnReg) = (onLogined, onNext, onReg);
        Node.Active = true;
        if (phone != "") inputPhone.text = phone;
        // Needed even without a new phone, when the text is not assigned and the button would keep
        // its old state.
        Check();
        inputPhone.Activate();
    }

    /// <summary>
    /// Counts characters alone: 11 of them enable the button, 10 or 12 do not.
    /// </summary>
    void Check() => btnNext.interactable = inputPhone.text.Length == PhoneLength;

    void GoOn(Action<string> way)
    {
        Hide();
        way(inputPhone.text);
    }

    void LoginAsGuest()
    {
        Hide();
        manager.TouristLogin(Waiting((ok, message, accUid, token) =>
        {
            if (ok)
            {
                OnLogined(accUid, token);
                return;
            }
            Tell(message);
            // The form was hidden before the request, so a failed guest login must bring it back.
            Node.Active = true;
        }));
    }
}
