/*
 * Holds the shapes into which WebGameApiManager reads the servers' JSON answers. Fields are
 * matched by their exact names, so renaming one here leaves it at its initial value without an
 * error. A null for a text or list is skipped in the same way, which is why those that are not
 * nullable start as empty and can be used without a check even after a refusal.
 */
namespace Skarn.Client;

/// <summary>An answer of the web API: 0 for success, and mostly a text key that says why not.</summary>
public class BaseResponse
{
    /// <summary>
    /// The client sets EnumResponseCode.Other itself when a request fails or its answer cannot be
    /// read; msg then holds an error text, not a key.
    /// </summary>
    public int res;
    public string? msg;
}

public sealed class CheckIdentifyResponse : BaseResponse
{
    public List<Info> items = [];

    public sealed class Info
    {
        public string? accUid, account, phone;
        public bool existPassword;
        /// <summary>The one entered last.</summary>
        public string? server;
    }
}

public sealed class CheckPhoneResponse : BaseResponse
{
    public bool exists, existsPassword;
}

public sealed class GetTouristResponse : BaseResponse
{
    public string account = "";
}

public sealed class LoginResponse : BaseResponse
{
    public string accUid = "", token = "";
}

public sealed class QueryCoverBroadCastResponse : BaseResponse
{
    public List<string> items = [];
}

public sealed class GetWorldResponse : BaseResponse
{
    public List<WorldInfo> items = [];

    public sealed class WorldInfo
    {
        public string id = "", name = "";
        public bool recommended;
        public string status = "normal", needVersion = "0.0.1";
    }
}

public sealed class ExistsResponse : BaseResponse
{
    public bool exists;
}

public sealed class QueryNickNameResponse : BaseResponse
{
    public string name = "";
}

public sealed class QueryAccUidResponse : BaseResponse
{
    public string uid = "";
}

/// <summary>Where the lobby is.</summary>
public sealed class GetOuterResponse : BaseResponse
{
    public string outerAddress = "";
    public int outerPort;
    public string netType = "";
    public bool encrypt;
}

public sealed class SearchPlayerResponse : BaseResponse
{
    public int pageSize, curPage;
    public List<string> uids = [];
}

public sealed class QueryWorldRankingResponse : BaseResponse
{
    public List<Item> items = [];

    public sealed class Item
    {
        public string accUid = "", name = "";
        public int icon, rank, score;
    }
}
