/*
 * Takes in the requests and sends each to its handler: Custom for those whose handlers send any
 * messages themselves, Rpc for those whose result goes to a callback. Both first turn some
 * requests away while accounts cannot be saved, then note how much experience waits for a hero,
 * run the handler, and ask the player if there is more of it than before. A handler shows with
 * false or null that it did not take the request, which ends in a logged warning.
 */
namespace Skarn.Server;

/// <summary>
/// What players ask for outside of battles. Prices, rights and results are the server's: a request only says what is wanted. Each area of the
/// game has a file.
/// </summary>
sealed partial class Requests(Lobby lobby, Queue queue)
{
    /// <summary>
    /// A handler's true means that the request was understood, not that it changed anything: a gift
    /// that was already taken is answered, too.
    /// </summary>
    public void Custom(Player player, ClientCustom request, VarList args)
    {
        // The way into a battle changes nothing that is stored.
        if (lobby.Accounts.IsFailing && request is not (ClientCustom.queue or ClientCustom.team))
        {
            SayCannotSave(player);
            return;
        }
        // Measured before the handler runs, because gifts, codes and rewards can add to it. Taken
        // afterwards, it would equal the new amount and the player would not be asked.
        var toLearn = FindGift(player.Account).Amount;
        var isAnswered = request switch
        {
            ClientCustom.account => AnswerAccount(player, args),
            ClientCustom.achievement => ClaimAchievement(player, args),
            ClientCustom.icon => ChangeIcon(player.Account, args),
            ClientCustom.chat => AnswerChat(player.Account, args),
            ClientCustom.task => AnswerTask(player, args),
            ClientCustom.title => ChangeTitle(player.Account, args),
            ClientCustom.queryRenameInfo => DescribeRename(player),
            ClientCustom.guide => CompleteGuide(player.Account, args),
            ClientCustom.hero => AnswerHero(player.Account, args),
            ClientCustom.upgradePlayerTalent => RaiseTalent(player.Account, args.GetInt32(0)),
            ClientCustom.clearTalent => ClearTalents(player.Account),
            ClientCustom.queue => AnswerQueue(player, args),
            ClientCustom.daySign => SignDay(player),
            ClientCustom.dayAward => GiveSurprise(player),
            ClientCustom.getDayBigAward => GiveWeekdayGift(player),
            ClientCustom.totalOnlineReward => GiveForTime(player, args.GetInt32(0)),
            ClientCustom.GiftCode => RedeemCode(player, args.GetString(0)),
            ClientCustom.inviteAward => ThankInviter(player, args.GetString(0)),
            ClientCustom.Questionnaire => TakeAnswer(player.Account, args),
            ClientCustom.team => AnswerTeam(player, args),
            ClientCustom.letter => AnswerLetters(player, args),
            ClientCustom.sociality => AnswerSociality(player, args),
            ClientCustom.playerInfo => AnswerAttention(player, args),
            ClientCustom.feedback => TakeFeedback(player, args),
            ClientCustom.rpcResult => NoteClientAnswer(player, args),
            ClientCustom.GMInput when player.Account.IsGameMaster => AnswerGameMaster(player, args),
            _ => false,
        };
        // Runs after unanswered requests as well, but without an increase no dialog is sent.
        AskForLearner(player, toLearn);
        // Without the arguments: they may be a private message or a gift's code.
        if (!isAnswered) Logger.Warning($"{request} of {player.Uid} not answered");
        // This goes back to the game master who sent the arguments, so they may be repeated here,
        // unlike in the log.
        if (!isAnswered && request == ClientCustom.GMInput && player.Account.IsGameMaster) Tell(player, "not possible", $"{args}");
    }

    void TellObtained(Player player, VarList notice) => player.TellObtained(notice, lobby.Messages);

    void SayCannotSave(Player player) => player.Send(lobby.Messages.Info(NetClient.InfoType.tips, Lobby.CannotSave));

    /// <summary>Answers at once or later, and never what nobody knows.</summary>
    public void Rpc(Player player, ClientRpc request, VarList args, Action<VarList> answer)
    {
        // Only the store is turned away here, with a tip and without calling answer. Jewels and
        // rankings refuse in their own handlers, with a false result that does reach the callback.
        if (lobby.Accounts.IsFailing && request == ClientRpc.onlineStore)
        {
            SayCannotSave(player);
            return;
        }
        // DescribePlayers gets the callback itself, so there is no result to pass on, and the
        // question about experience is skipped.
        if (request == ClientRpc.pubInfo)
        {
            DescribePlayers(player.Connection!, args, answer);
            return;
        }
        var toLearn = FindGift(player.Account).Amount;
        // What matches no arm, such as a queue request other than "query", falls to null just like
        // an operation that its handler does not know.
        var result = request switch
        {
            ClientRpc.queue when args.GetString(0) == "query" => VarList.Of(DescribeBattles()),
            ClientRpc.idCard when args.GetString(0) == "refresh" => VarList.Of(true, (int)(byte)player.Account.QueryAttr(PlayerAttr.antiIndulgence)),
            ClientRpc.onlineStore => AnswerStore(player, args),
            ClientRpc.jewel => AnswerJewel(player.Account, args),
            ClientRpc.adventure => AnswerAdventure(player, args),
            ClientRpc.ranking => AnswerRanking(player, args),
            _ => null,
        };
        // If the store has already asked about the waiting experience, the unchanged amount keeps
        // this call from asking twice.
        AskForLearner(player, toLearn);
        if (result == null) Logger.Warning($"{request} of {player.Uid} not answered");
        else answer(result);
    }
}
