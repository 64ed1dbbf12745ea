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
    public static Action<TAnswer> Waiting<TAnswer>(Action<TAnswer> onAnswer)
    {
        var box = WaitingBox.Show("");
        return answer =>
        {
            if (box) box.Close();
            onAnswer(answer);
        };
    }

    public static LoginHandler Waiting(LoginHandler onLogin)
    {
        var finish = Waiting<(bool Ok, string Message, string AccUid, string Token)>(login => onLogin(login.Ok, login.Message, login.AccUid, login.Token));
        return (ok, message, accUid, token) => finish((ok, message, accUid, token));
    }

    public static ResultHandler Waiting(ResultHandler onResult)
    {
        var finish = Waiting<(bool Ok, string Message)>(result => onResult(result.Ok, result.Message));
        return (ok, message) => finish((ok, message));
    }
}
