namespace Skarn.Net.ReliableUdp;

public enum RUDP_STATE
{
    RS_UNKNOWN = 0,
    RS_CONNECTING = 1,
    RS_MTU_TESTING = 2,
    RS_WAIT_CONNECTED = 3,
    RS_CONNECTED = 4,
    RS_DISCONNECT = 5,
    RS_CLOSED = 6,
    RS_ACCEPTING = 10,
    RS_ACCEPTED = 12,
}

public enum RUDP_EVENT
{
    RE_ACCEPT = 0,
    RE_CONNECTED = 1,
    RE_CONNECT_FAILED = 2,
    RE_DISCONNECT = 3,
    RE_RESET = 5,
}
