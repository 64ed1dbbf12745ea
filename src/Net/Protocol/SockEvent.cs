namespace Skarn.Net;

/// <summary>What happened to a connection, on its way to the main thread.</summary>
readonly record struct SockEvent(SockEventType Type, int Code = 0, string Message = "");

enum SockEventType
{
    Connected = 0,
    ConnectFailed = 1,
    Error = 2,
    Disconnected = 3,
    Sended = 4,         // Code is the number of bytes
    Reset = 6,
}
