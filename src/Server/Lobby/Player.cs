namespace Skarn.Server;

/// <summary>An account in use: its player is connected, or expected back in a battle.</summary>
sealed class Player(Account account, Mirror mirror)
{
    public string Uid => Account.Uid;

    public Account Account { get; } = account;

    /// <summary>None while the player is away.</summary>
    public Connection? Connection { get; set; }

    /// <summary>Where he plays, as his <see cref="Login"/> knows it. None for who needs no login.</summary>
    public string? Device { get; set; }

    public Room? Room { get; set; }

    public Team? Team { get; set; }

    /// <summary>With whom he may go on playing after the last battle.</summary>
    public Teams.Companions? Companions { get; set; }

    /// <summary>When he left the last battle.</summary>
    public long Returned { get; set; }

    /// <summary>With which he has come in.</summary>
    public GameVersion Game { get; set; }

    public Mirror Mirror { get; } = mirror;

    /// <summary>Whom his client will see as soon as their accounts are read.</summary>
    public List<string> Awaited { get; } = [];

    /// <summary>The number of what the client has been asked; 0 when no answer is expected.</summary>
    public long Question { get; set; }

    /// <summary>The game master who has asked it.</summary>
    public string Asker { get; set; } = "";

    /// <summary>The number of what the player has been asked to decide; 0 for nothing.</summary>
    public long Decision { get; set; }

    /// <summary>The last that others wrote to him alone, and when: a connection can be dead for a minute before anybody notices.</summary>
    public Queue<(long Sent, Account From, string Line, DateTime Time)> Whispers { get; } = [];

    public void Send(Packet packet) => Connection?.Send(packet);

    /// <summary>Tells of others whose game is not his own. The first program has no text for that, but knows how to send its player for a newer one.</summary>
    public void TellOtherVersion(MessageWriter messages, NetClient.InfoType type, string text, params ReadOnlySpan<VarData> values) =>
        Send(Game.IsFirst ? messages.Info(type, "NeedReInstallApp", Game.ProgramName, GameVersion.Current) : messages.Info(type, text, values));

    /// <summary>For whatever tells of something that has changed in an account.</summary>
    public void SendWhenStored(Packet packet) => Connection?.SendWhenStored(packet);

    /// <summary>Tells what the <see cref="Ledger"/> has noted of what has come, if anything has.</summary>
    public void TellObtained(VarList notice, MessageWriter messages)
    {
        foreach (var part in Ledger.Part(notice)) SendWhenStored(messages.Custom(ServerCustom.ObtainItemNoyice, part));
    }
}
