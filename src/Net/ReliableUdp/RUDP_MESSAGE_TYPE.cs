namespace Skarn.Net.ReliableUdp;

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
