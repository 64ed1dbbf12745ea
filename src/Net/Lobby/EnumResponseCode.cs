namespace Skarn.Net;

/// <summary>How the web API answers. Clients themselves only say <see cref="Other"/>: no answer, or none that can be read.</summary>
public enum EnumResponseCode
{
    Succeed = 0,
    TimeStampFailed = 1,
    SignCheckFailed = 2,
    AccessOpenFailed = 11,
    AccessQueryFailed = 12,
    AccessCurPageFailed = 13,
    TimeOut = 20,
    Other = 21,
    NoAccount = 101,
    IdentifyNotMatch = 102,
    NoRole = 103,
}
