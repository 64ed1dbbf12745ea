namespace Skarn.Server;

/// <summary>How the battle ends. The server computes none; it takes the word of most players, who all computed the same one. Where no word has most, there is no result.</summary>
sealed partial class Room
{
    /// <summary>Twice what ten players with the longest names bring about.</summary>
    const int LongestResult = 0x2000, LongestStepResult = 0x400;

    /// <summary>Of a result in the log; those of honest players are shorter.</summary>
    const int LongestLine = 4000;

    // Frames after the end of the time, for clients that are late.
    const int Patience = 10_000 / FrameTime;
    const int LastPatience = 60_000 / FrameTime;

    /// <summary>Frames by which one client may be behind another.</summary>
    const int Lateness = 5_000 / FrameTime;

    /// <summary>
    /// A player's own end, mostly in a battle that goes on. It is only shown to that player again, who gets the reward at once where he may
    /// leave early. The last ones' may come when faster machines have ended the battle.
    /// </summary>
    public void ReportStep(Player player, string result)
    {
        if (State is not (BattleState.running or BattleState.waitStop) || result.Length > LongestStepResult || StepResult.Parse(result).playerInfo is not { } item || item.uid != player.Uid) return;
        var member = Find(player);
        (member.StepResult, member.Own) = (result, item);
        member.Out ??= _frames.Count;
        SendStepResult(player, result);
        if (State == BattleState.running) RewardWhoIsOut();
    }

    /// <summary>Whose place does not fit yet waits until others are out too, or for the result: a winner's word may come before the last loser's.</summary>
    void RewardWhoIsOut()
    {
        if (!_kind.CanLeaveEarly) return;
        foreach (var member in _members)
        {
            if (member.Reward != null || member.Own is not { } item || _lobby.FindAccount(member.Player.Uid) is not { } account) continue;
            // Before a battle could have ended nothing is believed but that the player was in it.
            if (IsTooEarly) Reward(member, account, new(_kind, new() { hero = Get(member, BattleRecColumn.hero) }, Place: 0));
            else if (IsPossible(member, item.rank)) Reward(member, account, new(_kind, item, item.rank));
        }
    }

    /// <summary>
    /// Whether only so few can have been left when the player was out. Nobody here knows how the computer's players do, but they too take their
    /// time to lose.
    /// </summary>
    bool IsPossible(Member member, int place) => IsPossible(place) && _members.Count(other => other != member && WasInAfter(other, member)) < place;

    bool IsPossible(int place) => (_kind.Places - place) * _kind.SecondsForPlace * 1000 <= _frames.Count * FrameTime;

    /// <summary>Of somebody who is gone without a word, as his line broke, only the time counts in which he was heard.</summary>
    static bool WasInAfter(Member other, Member member) => other is { Out: null, Player.Connection: not null } || (other.Out ?? other.LastFrame) > member.Out + Lateness;

    void SendStepResult(Player player, string result)
    {
        var args = new VarList();
        args.Add(result);
        player.Send(_lobby.Messages.Custom(ServerCustom.battleStepResult, args));
    }

    public void Report(Player player, string result)
    {
        var member = Find(player);
        if (State != BattleState.running || result.Length > LongestResult || member.HasReported) return;
        // Only the first counts, and who sends others is not to keep the battles waiting.
        member.HasReported = true;
        var read = BattleResult.Parse(result);
        if (read.battleType == _kind.Name && !HasHoles(read)) member.Result = result;
    }

    /// <summary>Such a result would fail everybody who looks for a player or a group in it.</summary>
    static bool HasHoles(BattleResult result) => result.items?.Exists(item => item?.uid == null) == true || result.groups?.Contains(null!) == true;

    bool IsTooEarly => _frames.Count * FrameTime < _kind.LeastTime * 1000;

    /// <summary>Ends the battle if it is time. It takes a while, for which the frames of other battles should not wait.</summary>
    public void Decide()
    {
        if (State != BattleState.running) return;
        RewardWhoIsOut();
        if (IsTooEarly) return;
        var overtime = _frames.Count - TotalFrame;
        if (overtime < Patience && _members.All(member => member.Result == null)) return;

        // Who has reported and left counts too: otherwise whoever stays longest would decide alone.
        var reports = _members.Where(member => member.Result != null).ToLookup(member => member.Result!);
        var reported = reports.Sum(report => report.Count());
        var awaited = overtime < Patience ? Present.Count(member => member.Result == null) : 0;
        if (reports.MaxBy(report => report.Count()) is { } first && first.Count() * 2 > reported + awaited) End(first.Key);
        else if (awaited > 0) return;
        else if (reported > 0) EndWithoutResult(reports);
        else if (overtime >= LastPatience) Close();
    }

    void End(string result)
    {
        // In this order: clients read the result when the state changes.
        _room.SetAttr(RoomAttr.battleResult, result);
        Enter(BattleState.waitStop, ResultTime);
        Save();
        if (result != "") AddHistory(BattleResult.Parse(result));
        foreach (var member in Present.Where(static member => member.Player.Connection == null).ToList()) Leave(member.Player);
    }

    /// <summary>Somebody lies, and nobody here can tell who. The stored battle can.</summary>
    void EndWithoutResult(ILookup<string, Member> reports)
    {
        Logger.Warning($"battle {_room.Uid} counts for nobody, as its players do not agree:");
        foreach (var report in reports)
        {
            // Written anew, as line breaks of a player's own would forge lines.
            var result = BattleResult.Parse(report.Key).ToJson();
            Logger.Warning($"{string.Join(", ", report.Select(member => member.Player.Uid))} reported {result[..Math.Min(result.Length, LongestLine)]}");
        }
        End("");
        foreach (var member in Present) member.Player.Send(_lobby.Messages.Info(NetClient.InfoType.messageBox, "battleDisputed"));
    }

    void AddHistory(BattleResult result)
    {
        // Who stays until he is alone could else say what he likes.
        var isOneWord = _kind.CanLeaveEarly && _members.Count(member => member.Result == _room.GetText(RoomAttr.battleResult)) == 1;
        // Who is still here and has said nothing, though the time was over, had lost before.
        foreach (var member in _members) member.Out ??= member is { Result: null, Own: null, Player.Connection: not null } ? 0 : member.LastFrame;
        foreach (var member in _members)
        {
            if (result.GetItem(member.Player.Uid) is not { } item) continue;
            var deeds = Deeds.Of(_kind, result, item);
            AddHistory(member, deeds, isOneWord ? IsPossible(member, deeds.Place) : IsPossible(deeds.Place));
        }
        _lobby.Sociality.Introduce(_members.ConvertAll(static member => member.Player.Account));
    }

    void AddHistory(Member member, Deeds deeds, bool isPossible)
    {
        if (_lobby.FindAccount(member.Player.Uid) is not { } account) return;
        account.AddHistory(_lobby.LocalTime, _room.Uid, _kind.Name, deeds.Item, deeds.IsMvp);
        // Who was out before has his reward, but only now it is known who was the best of all.
        if (member.Reward != null && isPossible && deeds.IsMvp) RewardBest(member, account);
        Reward(member, account, isPossible ? deeds : null);
    }

    /// <summary>
    /// Nobody has told the end. What each player has reached before still counts, and for those who wanted to come back, as their line was
    /// broken, the time that they were here.
    /// </summary>
    void AddStepHistory()
    {
        foreach (var member in _members)
        {
            if (_kind.CanLeaveEarly && member.Own is { } item)
                AddHistory(member, new(_kind, item, item.rank), IsPossible(member, item.rank));
            else if (!member.HasLeft && _lobby.FindAccount(member.Player.Uid) is { } account)
                Reward(member, account, null);
        }
    }

    /// <summary>Once in a battle. Without deeds only the time counts.</summary>
    void Reward(Member member, Account account, Deeds? deeds)
    {
        if (member.Reward != null) return;
        var seconds = member.Frames * FrameTime / 1000;
        var isOut = _kind.CanLeaveEarly && member.Own != null;
        // A day may have begun since the player was here.
        _lobby.BringDay(account);
        member.Reward = BattleReward.Give(account, Get(member, BattleRecColumn.hero), seconds, isOut, deeds, Ranks.Change(deeds?.Place ?? 0, _kind.RankPlaces), _kind, _lobby.Day);
        SendReward(member.Player, member.Reward);
        if (BattleReward.GiveExtra(account, _kind, seconds, isOut, _lobby.LocalTime) is { } extra) member.Player.TellObtained(extra, _lobby.Messages);
    }

    void SendReward(Player player, VarList reward) => player.SendWhenStored(_lobby.Messages.Custom(ServerCustom.battleReward, reward));

    void RewardBest(Member member, Account account)
    {
        _lobby.BringDay(account);
        member.Player.TellObtained(BattleReward.GiveForBest(account), _lobby.Messages);
    }

    /// <summary>Keeps the battle, to be played again.</summary>
    void Save()
    {
        var battle = new BattleData
        {
            uid = _room.Uid,
            battleType = _kind.Name,
            sceneRes = _kind.Scene,
            battleTime = _kind.BattleTime,
            frameTime = FrameTime,
            groups = (byte)_kind.Groups,
            groupPlayers = (byte)_kind.GroupPlayers,
            players = _members.ConvertAll(member => new BattleData.PlayerInfo(
                (byte)Get(member, BattleRecColumn.group), member.Player.Uid, member.Player.Account.GetText(PlayerAttr.name),
                Get(member, BattleRecColumn.hero), Get(member, BattleRecColumn.skin))),
        };
        _lobby.Battles.Keep(battle, _frames.ToArray(), _room.GetText(RoomAttr.battleResult), Game);
    }
}
