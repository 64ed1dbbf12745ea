using System.Net;
using System.Text;
using System.Text.RegularExpressions;

namespace Skarn.Server;

// Battles that are over, for those who took part and for game masters.
sealed partial class WebApi
{
    public const string BattleFile = ".battle";

    /// <summary>Game masters read it.</summary>
    const string OtherGame = "It was fought with another version of the game";

    [GeneratedRegex("^([0-9]+):[0-9a-f]{32}$")]
    static partial Regex DigestLine { get; }

    /// <summary>"…/UID.battle" is the stored battle. As a mere address shows nothing of who asks, he must be in the lobby from there.</summary>
    public async Task<byte[]?> Fetch(string path, IPAddress address)
    {
        if (lobby.Battles.Read(path[(path.LastIndexOf('/') + 1)..^BattleFile.Length]) is not { } file) return null;
        var askers = await lobby.Ask(address, () => lobby.Players.Where(player => IsAt(player, address)).Select(static player => (player.Uid, player.Account.IsGameMaster, player.Game)).ToArray());
        var battle = BattleData.Load(file);
        askers = Array.FindAll(askers, asker => asker.IsGameMaster || TookPart(battle, asker.Uid));
        if (askers.Length == 0) return null;
        return Array.Exists(askers, asker => lobby.Battles.IsOf(battle.uid, asker.Game)) ? file : throw new WebRefusal($"409 {OtherGame}");
    }

    static bool TookPart(BattleData battle, string uid) => battle.players.Exists(player => player.uid == uid);

    /// <summary>What a client has found when it played a battle again: the digests of its frames, or the whole state in one of them.</summary>
    async Task<object> UploadBattlePlayInfo(WebRequest request)
    {
        var (sender, uid) = (request["accUid"], request["battleUid"]);
        var (isHere, isGameMaster, game) = await lobby.Ask(request.Address, () =>
            (IsHere(request, sender), lobby.FindPlayer(sender)?.Account.IsGameMaster == true, lobby.FindPlayer(sender)?.Game ?? default));
        if (!isHere || lobby.Battles.Read(uid) is not { } file) return Refuse("ServerRefuses");
        var battle = BattleData.Load(file);
        if (!isGameMaster && !TookPart(battle, sender)) return Refuse("ServerRefuses");
        switch (request["type"])
        {
            case "frameMd5s" when !lobby.Battles.IsOf(uid, game):
                return Refuse(OtherGame);

            case "frameMd5s" when ReadDigests(request["content"]) is { } digests && digests.Length <= battle.frames.Count:
                if (lobby.Battles.Compare(uid, digests) is not (>= 0 and var frame)) return new { res = 0, msg = "" };
                Logger.Warning($"battle {uid} comes out differently for {sender}, first in frame {frame}");
                return Refuse($"The first frame that differs is {frame}");

            case "frameInfo":
                var state = Encoding.UTF8.GetBytes(request["content"]);
                return await lobby.Ask(request.Address, () => lobby.Papers.Keep("frame", sender, "txt", () => state)) ? new { res = 0, msg = "" } : Refuse("TooManyAttempts");

            default:
                return Refuse("ServerRefuses");
        }
    }

    /// <summary>None unless there is a digest for each frame from the first on.</summary>
    static string[]? ReadDigests(string text)
    {
        var lines = text.TrimEnd('\n').Split('\n');
        for (var frame = 0; frame < lines.Length; frame++)
            if (DigestLine.Match(lines[frame]) is not { Success: true } line || line.Groups[1].Value != $"{frame}") return null;
        return lines;
    }
}
