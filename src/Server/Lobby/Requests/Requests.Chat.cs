namespace Skarn.Server;

sealed partial class Requests
{
    /// <summary>The player has seen what somebody wrote to him while he was away.</summary>
    static bool AnswerChat(Account account, VarList args)
    {
        if (args.GetString(0) != "clearOffline") return false;
        account.ForgetLines(args.GetString(1));
        return true;
    }
}
