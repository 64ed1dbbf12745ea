/*
 * Lists the requests about servers and their players: finding a server and its lobby, looking up
 * names, rankings, and handing in reports and logs. They take the same way through Query as the
 * account requests, so the order of the values counts for the signature here too. The two uploads
 * leave their bulky content out of the signature, while the values that say whose it is stay in.
 */
using System.Text;

namespace Skarn.Client;

// The servers, their players, and what is handed in there. A district is one server.
public sealed partial class WebGameApiManager
{
    public void GetWorld(Action<GetWorldResponse>? action) => Query(action, "GetWorld");

    public void ExistsNickName(Action<ExistsResponse>? action, string name, string district) =>
        Query(action, "ExistsNickName", new("name", name), new("district", district));

    /// <summary>Answers <see cref="EnumResponseCode.NoRole"/> for who has not played there yet.</summary>
    public void QueryNickName(Action<QueryNickNameResponse>? action, string acc_uid, string district) =>
        Query(action, "QueryNickName", new("accUid", acc_uid), new("district", district));

    /// <summary>
    /// The reverse of QueryNickName: from a name in a district to the accUid.
    /// </summary>
    public void QueryAccUid(Action<QueryAccUidResponse>? action, string name, string district) =>
        Query(action, "QueryAccUid", new("name", name), new("district", district));

    public void GetOuter(Action<GetOuterResponse>? action, string district) => Query(action, "GetOuter", new UrlPara("district", district));

    public void SearchPlayer(Action<SearchPlayerResponse>? action, string district, string pattern, int pageSize, int curPage) =>
        Query(action, "SearchPlayer", new("district", district), new("pattern", pattern), new("pageSize", pageSize), new("curPage", curPage));

    public void QueryWorldRanking(Action<QueryWorldRankingResponse>? action, string district, int season) =>
        Query(action, "QueryWorldRanking", new("district", district), new("season", season));

    public void Report(Action<BaseResponse>? action, string district, string acc_uid, string bereporterUid, string battleUid, string comment) => Query(
        action, "Report", new("district", district), new("reporter", acc_uid), new("bereporter", bereporterUid), new("battleUid", battleUid), new("comment", comment));

    public void UploadClientLog(Action<BaseResponse>? action, string district, string acc_uid, string log)
    {
        // Turned into UTF-8, packed, then written as Base64, since the body is text. Base64 makes
        // four characters of three bytes, so 3000 packed bytes become 4000 characters; its plus
        // signs are escaped on sending.
        var content = Convert.ToBase64String(GZip.CompressBytes(Encoding.UTF8.GetBytes(log)));
        Query(action, "UploadClientLog", new("district", district), new("accUid", acc_uid), new("content", content, sign: false));
    }

    /// <summary>
    /// The log goes out as it is given, neither packed nor put into Base64 as in UploadClientLog.
    /// </summary>
    public void UploadBattlePlayInfo(Action<BaseResponse>? action, string district, string acc_uid, string battle_uid, string type, string log) => Query(
        action, "UploadBattlePlayInfo", new("district", district), new("accUid", acc_uid), new("battleUid", battle_uid), new("type", type), new("content", log, sign: false));
}
