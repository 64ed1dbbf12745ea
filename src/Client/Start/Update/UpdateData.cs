namespace Skarn.Client;

/// <summary>The start-up: the resource update, then all tables one after another, then the login.</summary>
public sealed class UpdateData : BindableDataProvider
{
    /// <summary>The order matters: the first five show and explain what goes wrong with the others. Some say how far the phase is before them.</summary>
    static readonly (float? Progress, Func<Steps> LoadDatabase)[] Loaders =
    [
        (0,    TouchEffectPanel.LoadDatabase),
        (null, WaitingBox.LoadDatabase),
        (null, MessageBox.LoadDatabase),
        (null, TextManager.LoadDatabase),
        (null, RichTextAssetManager.LoadDatabase),
        (0.2f, BufferConfigDict.LoadDatabase),
        (null, JewelDatabase.LoadDatabase),
        (null, BattleRandomBufferDatabase.LoadDatabase),
        (0.4f, SkillConfigDict.LoadDatabase),
        (null, RoleConfigDatabase.LoadDatabase),
        (null, PlayerUpgradeDatabase.LoadDatabase),
        (0.6f, SpecialRoleConfigDict.LoadDatabase),
        (null, SpawnItemConfigDict.LoadDatabase),
        (null, BulletConfigDict.LoadDatabase),
        (null, AIConfigDatabase.LoadDatabase),
        (null, TalentDatabase.LoadDatabase),
        (0.8f, AudioMixerManager.LoadDatabase),
        (null, PlayableConfigDatabase.LoadDatabase),
        (null, ColorDatabase.LoadDatabase),
        (null, SpriteDatabase.LoadDatabase),
        (null, TextDatabase.LoadDatabase),
    ];

    /// <summary>Update and tables.</summary>
    const float m_Total = 2;

    static bool tablesLoaded;

    static UpdateData() => Application.Ended += static () => tablesLoaded = false;

    string m_Content = "";
    float m_Current, m_Passed;
    UpdateWindow? window;

    int progress => (int)((m_Passed + m_Current) / m_Total * 100);

    public override string GetString(string key) => key switch
    {
        "Content" => m_Content,
        "Progress" => $"{progress}",
        _ => "",
    };

    public override bool GetBool(string key) => key switch
    {
        "IsAsking" => window,
        // The texts of other languages are yet to come.
        "ReadsChinese" => Language.currentLanguage.StartsWith("Chinese", StringComparison.Ordinal),
        _ => false,
    };

    public override int GetInt(string key) => key switch
    {
        "Progress" => progress,
        "Full" => 100,
        _ => 0,
    };

    /// <summary>The scene's own bar makes room for it.</summary>
    void SetWindow(UpdateWindow? value)
    {
        window = value;
        SetChanged("IsAsking");
    }

    void SetContent(string text)
    {
        m_Content = text;
        SetChanged("Content");
    }

    void SetProgress(float t)
    {
        m_Current = t;
        SetChanged("Progress");
    }

    void SetPass()
    {
        m_Passed++;
        SetProgress(0);
    }

    public Steps Run()
    {
        SetProgress(0);
        SetContent("检查更新...");
        var game = GameManager.Instance;
        yield return CoroutineHandler.StartStaticCoroutine(UpdateContent(game.dlcUrl, game.updateKey));
        game.clientResVersion = DlcManager.curVersion;
        game.NewestResourcesVersion = DlcManager.targetVersionInfo.resVersion;
        if (DlcManager.HasUpdated && tablesLoaded)
        {
            // The tables of the former version are in use: battles would run differently than elsewhere.
            EndAfter(TextManager.GetText("NeedRestartApp"), GameManager.Quit);
            yield break;
        }

        SetPass();
        SetContent("加载资源...");
        yield return CoroutineHandler.StartStaticCoroutine(AsyncLoad());
        tablesLoaded = true;
        SetPass();
        if (DlcManager.NeedReInstallApp) EndAfter(TextManager.GetText("NeedReInstallApp", Application.Version, DlcManager.targetVersionInfo.clientVersion), GetNewestApp);
        else game.ChangeState(GameState.Login);
    }

    /// <summary>Until it has worked or the player wants to go on without it.</summary>
    Steps UpdateContent(string url, string key)
    {
        // Who has said on the command line where he wants to go is not kept waiting.
        var isWanted = LoginWindow.lobbyEntry != null;
        do
        {
            var update = CoroutineHandler.StartStaticCoroutine(DlcManager.UpdateRoutine(url, key))!;
            while (!update.IsDone)
            {
                if (DlcManager.NeedDownLoad)
                {
                    if (!window) yield return CoroutineHandler.StartStaticCoroutine(LoadWindow());
                    if (!window || isWanted) DlcManager.ReadyDownLoad = true;
                }
                yield return null;
            }
            if (!DlcManager.UpdateError) break;
            if (!window) yield return CoroutineHandler.StartStaticCoroutine(LoadWindow());
            while (window is { TriesAgain: null }) yield return null;
            isWanted = true;
        }
        while (window is { TriesAgain: true });
        window?.Close();
        SetWindow(null);

        // The texts of the content that is here: the tables follow only when it is known which.
        Steps LoadWindow()
        {
            yield return CoroutineHandler.StartStaticCoroutine(TextManager.LoadDatabase());
            yield return CoroutineHandler.StartStaticCoroutine(WindowDatabase.LoadWindow(nameof(UpdateWindow), loaded => SetWindow(loaded as UpdateWindow)));
            window?.Show();
        }
    }

    Steps AsyncLoad()
    {
        foreach (var (mark, loadDatabase) in Loaders)
        {
            if (mark is { } reached) SetProgress(reached);
            // Its steps as one's own: a routine for each would cost a frame.
            using var steps = loadDatabase();
            while (Advance(steps)) yield return steps.Current;
        }
    }

    /// <summary>A table that is broken must not keep the others from being loaded.</summary>
    static bool Advance(Steps steps)
    {
        try
        {
            return steps.MoveNext();
        }
        catch (Exception e)
        {
            Logger.Exception(e);
            return false;
        }
    }

    static void EndAfter(string message, Action end)
    {
        if (MessageBox.Show(_ => end(), TextManager.GetText("tips"), message) != null) return;
        Logger.Error(message);
        end();
    }

    static void GetNewestApp()
    {
        var urls = DlcManager.targetVersionInfo.latestAppUrls;
        var url = urls.GetValueOrDefault(GameManager.Instance.channel) ?? urls.GetValueOrDefault("default", "");
        if (url != "" && !Application.OpenPage(url)) Logger.Error("This is no web page: " + url);
        GameManager.Quit();
    }
}
