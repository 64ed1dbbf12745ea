namespace Skarn.Client;

/// <summary>
/// What the login services of other makers bring to a phone, played by this program: a window that asks who the player is, one that asks whether he
/// wants to leave. Players stay logged in until they log out or the program ends.
/// </summary>
public sealed class OutsideKit(string name)
{
    string m_Uid = "", m_Key = "";
    MessageBox? m_ExitBox;

    /// <summary>Which game asks, for services that want to know.</summary>
    public string app { get; set; } = "";

    static WebGameApiManager api => WebGameApiManager.Instance;

    /// <summary>Puts the services of all editions where these look for them.</summary>
    public static void UseAll()
    {
        PhoneBridge.CurrentActivity = new BriskoActivity();
        PhoneBridge.SetClass("com.Tezar.Skarn.ve.VelmoPluginUtil", new VelmoPluginUtil());
        PluvoManager.kit = new PluvoKit();
    }

    /// <summary>The answer has a session, or a text for the player; an empty one when he did not want to.</summary>
    public void Login(Action<KitResponse> onAnswer)
    {
        if (m_Key == "")
        {
            Ask(onAnswer);
            return;
        }
        api.KitSession(answer =>
        {
            if (answer.res == 0) onAnswer(answer);
            else Ask(onAnswer);
        }, name, m_Uid, m_Key);
    }

    void Ask(Action<KitResponse> onAnswer)
    {
        Forget();
        WindowDatabase.ShowWindow<KitLoginWindow>(window => window.Show(name, app, answer =>
        {
            (m_Uid, m_Key) = (answer.uid, answer.key);
            onAnswer(answer);
        }));
    }

    /// <summary>The next login asks again.</summary>
    public void Forget() => m_Uid = m_Key = "";

    public void Logout(Action onDone)
    {
        // Nobody waits for the service: what is forgotten here is of no use any more.
        if (m_Key != "") api.KitLogout(null, name, m_Uid, m_Key);
        Forget();
        onDone();
    }

    public void AskExit(Action onExit)
    {
        if (!Application.IsRunning || (m_ExitBox && m_ExitBox.IsShow)) return;
        m_ExitBox = MessageBox.Show(result =>
        {
            if (result == DialogResult.Yes && Application.IsRunning) onExit();
        }, TextManager.GetText(name + "Login"), TextManager.GetText("KitExit", TextManager.GetText(name + "Login")), MessageBoxButtons.YesNo);
    }
}
