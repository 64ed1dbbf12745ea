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

public enum RUDP_MESSAGE_TYPE : byte
{
    RMT_CONNECT = 1,
    RMT_REPLY_CONNECT = 2,
    RMT_DISCONNECT = 3,
    RMT_REPLY_DISCONNECT = 4,
    RMT_MTU_TEST = 5,
    RMT_REPLY_MTU_TEST = 6,
    RMT_MTU = 7,
    RMT_CONNECTED = 8,
    RMT_DATA = 9,
    RMT_HEARTBEAT = 10,
    RMT_RESET = 99,
}

public enum RUDP_RESET_MODE : byte
{
    RUDP_RM_CONTENT = 0,
    RUDP_RM_ALL = 1,
}
