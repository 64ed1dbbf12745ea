namespace Skarn.Net;

/// <summary>How the game server is reached.</summary>
public enum NetType
{
    Tcp = 0,
    Udp = 1,        // reliable UDP
}
