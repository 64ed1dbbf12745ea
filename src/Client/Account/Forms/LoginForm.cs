namespace Skarn.Client;

/// <summary>A step of the login: a part of its window, which shows one at a time.</summary>
[FindsControls]
public abstract class LoginForm : Component
{
    /// <summary>Digits of a phone number.</summary>
    public const int PhoneLength = 11;

    protected static LoginManager manager => LoginManager.Instance;

    public void Hide() => Node.Active = false;

    /// <summary>Why something does not go on.</summary>
    public static void Tell(string text) => MessageBox.Show(null, TextManager.GetText("Error"), TextManager.GetText(text));

    /// <summary>Until the answer has come nothing can be pressed.</summary>
    public static LoginHandler Waiting(LoginHandler onLogin)
    {
        var box = WaitingBox.Show("");
        return (ok, message, accUid, token) =>
        {
            if (box) box.Close();
            onLogin(ok, message, accUid, token);
        };
    }

    public static ResultHandler Waiting(ResultHandler onResult)
    {
        var finish = Waiting((ok, message, _, _) => onResult(ok, message));
        return (ok, message) => finish(ok, message, "", "");
    }
}
