/*
 * Passes team requests on to lobby.Teams, picked by the first argument. The result says only
 * whether the operation was known, not whether the team has changed; false makes Custom log a
 * warning.
 */
namespace Skarn.Server;

sealed partial class Requests
{
    bool AnswerTeam(Player player, VarList args)
    {
        switch (args.GetString(0))
        {
            case "create":
                lobby.Teams.Create(player, args.GetString(1));
                return true;
            case "leave":
                lobby.Teams.Leave(player);
                return true;
            case "kick":
                lobby.Teams.Kick(player, args.GetString(1));
                return true;
            case "ready":
                lobby.Teams.SetReady(player, args.GetBoolean(1));
                return true;
            case "invite":
                lobby.Teams.Invite(player, args.GetString(1));
                return true;
            case "response":
                // The answer is read from argument 3; argument 2 is not used here.
                lobby.Teams.Respond(player, args.GetString(1), (InviteAnswer)args.GetInt32(3));
                return true;
            default:
                return false;
        }
    }
}
