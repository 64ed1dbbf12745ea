namespace Skarn.Client;

/// <summary>Asks for a code on a phone, and counts down until there can be another.</summary>
public abstract class SmsCodeButton : Component
{
    Button button = null!;
    Routine? m_CountDown;

    public Label titleText = null!;
    /// <summary>Where the number stands.</summary>
    public InputField? phoneText;
    /// <summary>Where the code is written, which comes next.</summary>
    public InputField? codeText;
    /// <summary>Shown while a code is on its way.</summary>
    public Node? codeSent;

    protected abstract void GetSmsCode(string phone, ResultHandler onResult);

    /// <summary>Seconds until there can be another.</summary>
    protected abstract int QueryLeftTime(string phone);

    protected override void OnCreated()
    {
        button = Get<Button>()!;
        button.onClick += Request;
    }

    void Request()
    {
        if (phoneText is not { } phone) return;
        button.interactable = false;
        codeText?.Activate();
        GetSmsCode(phone.text, (ok, message) =>
        {
            if (!ok) LoginForm.Tell(message);
            // It may have gone with its form.
            if (this) Refresh();
        });
    }

    /// <summary>For another phone number, or after a while out of sight.</summary>
    public void Refresh()
    {
        m_CountDown?.Stop();
        m_CountDown = StartRoutine(CountDown());
    }

    Steps CountDown()
    {
        button.interactable = false;
        codeSent?.Active = false;
        if (phoneText?.text is not { Length: LoginForm.PhoneLength } phone) yield break;
        for (var left = QueryLeftTime(phone); left > 0; left--)
        {
            titleText.text = left + "s";
            codeSent?.Active = true;
            yield return Wait.Seconds(1);
        }
        codeSent?.Active = false;
        titleText.text = TextManager.GetText("GetSmsCode");
        button.interactable = true;
    }
}
