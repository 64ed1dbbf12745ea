namespace Skarn.Server;

// Finding players, and what they tell of each other.
sealed partial class WebApi
{
    const int MostFound = 50;
    const int MostPages = 100;
    const int LongestReport = 128;

    /// <summary>Names that begin with the text before "%". Without any text: whom one could play with.</summary>
    object SearchPlayer(WebRequest request)
    {
        if (!IsThisWorld(request)) return Refuse("NoSuchServer");
        _ = int.TryParse(request["pageSize"], out var size);
        _ = int.TryParse(request["curPage"], out var page);
        (size, page) = (Math.Clamp(size, 1, MostFound), Math.Clamp(page, 0, MostPages));
        var pattern = request["pattern"];
        var uids = pattern == "" ? lobby.Recommend(page, size) : lobby.Accounts.FindByName(pattern.TrimEnd('%'), pattern.EndsWith('%'), page * size, size);
        return new { res = 0, pageSize = size, curPage = page, uids };
    }

    object Report(WebRequest request)
    {
        var (reporter, reported, comment) = (request["reporter"], request["bereporter"], request["comment"]);
        if (!IsHere(request, reporter) || reporter == reported || comment.Length > LongestReport || request["battleUid"].Length > LongestReport || reported.Length > LongestReport)
            return Refuse("ServerRefuses");
        var isKept = lobby.Papers.Keep("report", reporter, new { from = reporter, about = reported, battle = request["battleUid"], comment });
        return isKept ? new { res = 0 } : Refuse("TooManyAttempts");
    }

    /// <summary>What a player has written, and after it the log of his client. It stays packed.</summary>
    object UploadClientLog(WebRequest request)
    {
        if (!IsHere(request, request["accUid"])) return Refuse("ServerRefuses");
        byte[] content;
        try
        {
            content = Convert.FromBase64String(request["content"]);
        }
        catch (FormatException)
        {
            return Refuse("ServerRefuses");
        }
        return lobby.Papers.Keep("log", request["accUid"], "txt.gz", () => content) ? new { res = 0 } : Refuse("TooManyAttempts");
    }

    /// <summary>Who enters from a command line has chosen none.</summary>
    static bool IsThisWorld(WebRequest request) => request["district"] is var id && (id == "" || IsWorld(id));

    /// <summary>Nothing else proves who asks: the player must be in the lobby, and at the same address.</summary>
    bool IsHere(WebRequest request, string uid) =>
        IsThisWorld(request) && lobby.FindPlayer(uid) is { } player && IsAt(player, request.Address);

    static bool IsAt(Player player, System.Net.IPAddress address) => player.Connection is { } connection && Plain(connection.Address).Equals(Plain(address));

    static System.Net.IPAddress Plain(System.Net.IPAddress address) => Allowance.Household(address.IsIPv4MappedToIPv6 ? address.MapToIPv4() : address);
}
