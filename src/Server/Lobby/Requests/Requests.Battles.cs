using System.Text.Json;

namespace Skarn.Server;

sealed partial class Requests
{
    bool AnswerQueue(Player player, VarList args)
    {
        switch (args.GetString(0))
        {
            case "queue":
                queue.Join(player, args.GetString(1));
                return true;
            case "cancel":
                queue.Leave(player);
                // The captain would queue at once again with somebody who does not want to.
                player.Team?.SetReady(player.Uid, false);
                return true;
            case "confirm":
                queue.Confirm(player);
                return true;
            default:
                return false;
        }
    }

    string DescribeBattles() => JsonSerializer.Serialize(lobby.Settings.Battles.Select(kind => new
    {
        battleType = kind.Name,
        needLevel = kind.NeedLevel,
        groups = kind.Groups,
        groupPlayers = kind.GroupPlayers,
        extraItemId = kind.ExtraItem,
        extraItemAmount = kind.ExtraAmount,
        extraInterval = kind.ExtraInterval,
    }));
}
