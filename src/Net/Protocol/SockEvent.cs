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

public readonly record struct EventErrorArgs(int Code, string Message)
{
    public override string ToString() => Message.Length > 0 ? Message : Code.ToString();
}

public readonly record struct EventSendedArgs(int Len);
