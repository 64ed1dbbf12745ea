using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using Skarn.Client;
using Skarn.Foundation;
using Skarn.Net;
using Skarn.Sim;

namespace Skarn.Stage;

/// <summary>Stands where the server would: takes what the player at this machine does in the battle.</summary>
sealed class PlayerInput
{
    const int LengthSize = 4, OperationStart = 6;

    readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    readonly byte[] _buffer = new byte[1 << 16];
    Socket? _socket;
    int _filled;

    /// <summary>Ends when the client is connected.</summary>
    public Steps Connect()
    {
        _listener.Start();
        var net = NetManager.Instance.netClient;
        net.NetType = NetType.Tcp;
        net.Connect("127.0.0.1", ((IPEndPoint)_listener.LocalEndpoint).Port);
        yield return Wait.Until(_listener.Pending);
        _socket = _listener.AcceptSocket();
    }

    public IEnumerable<ISimOperation> Take()
    {
        // Nobody here answers: after some seconds the client would think that its server is gone.
        NetManager.Instance.netClient.needPing = false;
        while (_socket is { Available: > 0 }) _filled += _socket.Receive(_buffer, _filled, _buffer.Length - _filled, SocketFlags.None);
        var start = 0;
        while (_filled - start >= LengthSize && BinaryPrimitives.ReadInt32BigEndian(_buffer.AsSpan(start)) is var length && _filled - start - LengthSize >= length)
        {
            var message = _buffer[(start + LengthSize)..(start + LengthSize + length)];
            start += LengthSize + length;
            if (message is not [(byte)ClientMessage.battle, (byte)BattleMessage.frameData, ..]) continue;
            var operation = ISimOperation.CreateAll()[message[OperationStart]];
            if (operation.Deserialize(new LoadArchive(message, OperationStart + 1, message.Length - OperationStart - 1))) yield return operation;
        }
        _buffer.AsSpan(start, _filled - start).CopyTo(_buffer);
        _filled -= start;
    }
}
