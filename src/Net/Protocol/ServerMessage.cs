/*
 * Fixes the byte values that tell the server's messages apart; both ends must agree on them, so an
 * existing number cannot change on one side alone.
 */
namespace Skarn.Net;

/// <summary>The first byte of every message from the server.</summary>
public enum ServerMessage : byte
{
    idle = 0,
    close = 1,
    firstShake = 2,
    entryGame = 3,
    rpcResult = 9,
    chat = 10,
    info = 11,
    menu = 12,
    dialog = 13,
    error = 14,
    addGameObj = 20,
    removeGameObj = 21,
    attributes = 30,
    addRecRow = 31,
    removeRecRow = 32,
    updateRecRow = 33,
    updateRecCol = 34,
    updateRecGrid = 35,
    clearRec = 36,
    frame = 50,
    custom = 99,
}
