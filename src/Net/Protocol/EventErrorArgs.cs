/*
 * Carries event data of a connection; an error without text prints its code.
 */
namespace Skarn.Net;

/// <summary>Why a connection failed.</summary>
public readonly record struct EventErrorArgs(int Code, string Message)
{
    public override string ToString() => Message.Length > 0 ? Message : Code.ToString();
}

public readonly record struct EventSendedArgs(int Len);
