namespace Skarn.Server;

/// <summary>A battle that was found, while its players still say whether they are there. Computer players always are.</summary>
sealed class Match
{
    readonly HashSet<Player> _ready = [];

    /// <summary>Each party has a group, in the same order.</summary>
    public Match(BattleKind kind, List<Party> parties, int[] groups, int seconds, long now)
    {
        Kind = kind;
        Parties = parties;
        Fighters = [.. parties.SelectMany((party, index) => party.Fighters.Select(fighter => fighter with { Group = groups[index] }))];
        Deadline = now + seconds * 1000;
        if (seconds == 0) return;
        foreach (var player in Players) ShowTo(player.Account, seconds);
    }

    public BattleKind Kind { get; }

    public List<Party> Parties { get; }

    public Fighter[] Fighters { get; }

    public long Deadline { get; }

    public IEnumerable<Player> Players => Parties.SelectMany(static party => party.Players);

    public bool IsReady => Players.All(_ready.Contains);

    void ShowTo(Account viewer, int seconds)
    {
        foreach (var (account, player, group) in Fighters)
            viewer.AddRow(PlayerRec.queue_confirm_rec, group, account.Uid, account.GetText(PlayerAttr.name), account.GetInt(PlayerAttr.iconIndex), account.GetInt(PlayerAttr.level), player == null);
        for (var group = 0; group < Kind.Groups; group++)
        {
            for (var place = Fighters.Count(fighter => fighter.Group == group); place < Kind.GroupPlayers; place++)
                viewer.AddRow(PlayerRec.queue_confirm_rec, group, $"{Room.BotUid}{group}_{place}", "", 0, 1, true);
        }
        viewer.SetAttr(PlayerAttr.queueConfirmLeftTime, seconds);
        viewer.SetAttr(PlayerAttr.queueState, (byte)QueueState.confirm);
    }

    public void Confirm(Player player)
    {
        if (!_ready.Add(player)) return;
        foreach (var viewer in Players)
        {
            var row = viewer.Account.FindRecordRow(PlayerRec.queue_confirm_rec, (int)RecQueueConfirmColumn.uid, player.Uid);
            viewer.Account.UpdateRecordGrid(PlayerRec.queue_confirm_rec, row, (int)RecQueueConfirmColumn.ready, true);
        }
    }

    public bool HasConfirmed(Party party) => party.Players.All(_ready.Contains);

    /// <summary>It begins, or it does not come about.</summary>
    public void End()
    {
        foreach (var player in Players)
            if (player.Account.GetRecordRows(PlayerRec.queue_confirm_rec) > 0) player.Account.ClearRecord(PlayerRec.queue_confirm_rec);
    }
}
