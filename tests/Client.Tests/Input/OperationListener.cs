/*
 * Plays the battle server on a loopback TCP port, so that tests can check what NetManager's client
 * sends over the wire. The constructor listens, connects the client and keeps the accepted stream.
 * Take sends a GM command as an end mark and gathers operations up to it; Read decodes one
 * operation from a frame that Hear has cut out of the stream. All of them consume the same stream,
 * so whatever one call has passed over is gone for the next.
 */
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using Skarn.Net;
using Skarn.Sim;

namespace Skarn.Client.Tests;

/// <summary>The server's end of the client's connection: hears what the player does.</summary>
sealed class OperationListener : IDisposable
{
    /// <summary>
    /// Port 0 lets the system pick a free port, which is read back from LocalEndpoint once the
    /// listener has started.
    /// </summary>
    readonly TcpListener _server = new(IPAddress.Loopback, 0);
    readonly NetworkStream _stream;

    public OperationListener(TestClient client)
    {
        _server.Start();
        var net = NetManager.Instance.netClient;
        var connected = false;
        net.OnConnected += (_, _) => connected = true;
        net.NetType = NetType.Tcp;
        net.Connect("127.0.0.1", ((IPEndPoint)_server.LocalEndpoint).Port);
        client.StepUntil(() =>
        {
            net.Update();
            return connected;
        });
        _stream = _server.AcceptTcpClient().GetStream();
        // A message that never comes ends in an exception after 20 seconds and does not block the
        // test run.
        _stream.ReadTimeout = 20_000;
    }

    /// <summary>All since the last time.</summary>
    public ISimOperation[] Take()
    {
        // Whatever was sent before it has arrived with it.
        NetBattleManager.Instance.SendOperation(NetBattleManager.Instance.GetOperation(SimOperationType.GMCommand));
        List<ISimOperation> taken = [];
        while (Read() is var operation and not SimOperationGMCommand) taken.Add(operation);
        return [.. taken];
    }

    ISimOperation Read()
    {
        while (true)
        {
            if (Hear() is not (BattleMessage.frameData, var fields)) continue;
            // Byte 0 picks the operation by its index in CreateAll; its own fields begin at byte
            // 1.
            var data = fields.ReadBinary();
            var operation = ISimOperation.CreateAll()[data[0]];
            operation.Deserialize(new LoadArchive(data, 1, data.Length - 1));
            return operation;
        }
    }

    /// <summary>The next thing that the client says of its battle.</summary>
    public (BattleMessage Kind, LoadArchive Fields) Hear()
    {
        while (true)
        {
            // Four bytes, big-endian, give the length of what follows and do not count themselves.
            var length = new byte[4];
            _stream.ReadExactly(length);
            var message = new byte[BinaryPrimitives.ReadInt32BigEndian(length)];
            _stream.ReadExactly(message);
            // The two leading bytes, message type and battle kind, are cut off. Other messages are
            // still read whole, which keeps the stream at the start of a message.
            if (message is [(byte)ClientMessage.battle, var kind, ..]) return ((BattleMessage)kind, new(message, 2, message.Length - 2));
        }
    }

    public void Dispose()
    {
        _stream.Dispose();
        _server.Dispose();
    }
}
