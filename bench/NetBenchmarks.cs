using System.Net;
using System.Net.Sockets;
using BenchmarkDotNet.Attributes;
using Skarn.Foundation;
using Skarn.Net;

namespace Skarn.Bench;

/// <summary>What a player waits for: a message there and back over loopback, plain and reliable. Half of the difference is what reliability costs one way.</summary>
[MemoryDiagnoser]
public class RoundTripBenchmarks
{
    const int Size = 100;

    readonly byte[] _message = new byte[Size];
    readonly Socket _plain = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
    readonly Socket _plainEcho = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
    readonly UdpHost _host = new(new(IPAddress.Loopback, 0), _ => new Echo(), TimeProvider.System);
    readonly Client _client = new();
    volatile bool _stopped;

    /// <summary>Overrides what an end of a benchmark does not care about.</summary>
    abstract class End : INetBinaryHooker
    {
        public override void OnSockConnected() { }
        public override void OnSockConnectFailed(string error_msg) { }
        public override void OnSockDisconnected() { }
        public override void OnSockError(int error_code, string error_msg) { }
        public override void OnSockSended(int size) { }
        public override void OnSockReset() { }
    }

    sealed class Echo : End
    {
        public override void OnSockReceived(byte[] data, int start, int len) => Net.Send(data[start..(start + len)], len);
    }

    sealed class Client : End
    {
        public readonly SemaphoreSlim Answers = new(0);

        public override void OnSockConnected() => Answers.Release();
        public override void OnSockReceived(byte[] data, int start, int len) => Answers.Release();
    }

    [GlobalSetup]
    public void Setup()
    {
        _plainEcho.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        _plain.Connect(_plainEcho.LocalEndPoint!);
        new Thread(EchoPlain) { IsBackground = true }.Start();
        new Thread(Serve) { IsBackground = true }.Start();
        new NetUdp(_client, TimeProvider.System).Connect("127.0.0.1", _host.LocalEndPoint.Port);
        _client.Answers.Wait();
    }

    void EchoPlain()
    {
        var buffer = new byte[2048];
        EndPoint sender = new IPEndPoint(IPAddress.Any, 0);
        while (!_stopped) _plainEcho.SendTo(buffer, _plainEcho.ReceiveFrom(buffer, ref sender), SocketFlags.None, sender);
    }

    void Serve()
    {
        while (!_stopped)
        {
            _host.Update();
            FineSleep.OneMillisecond();
        }
    }

    [GlobalCleanup]
    public void Cleanup()
    {
        _client.Net.Clear();
        _stopped = true;
        PlainDatagram();
    }

    [Benchmark(Baseline = true)]
    public void PlainDatagram()
    {
        _plain.Send(_message);
        _plain.Receive(_message);
    }

    [Benchmark]
    public void ReliableUdp()
    {
        _client.Net.Send(_message, Size);
        _client.Answers.Wait();
    }
}

/// <summary>What a message costs before the socket and behind it.</summary>
[MemoryDiagnoser]
public class MessageBenchmarks
{
    static readonly byte[] Operation = new byte[40];

    readonly NetClient _client = new(createNet: (_, hooker) => new Nowhere(hooker));
    readonly NetClient _coding = new(createNet: (_, hooker) => new Nowhere(hooker)) { Encrypt = true, Key = new byte[16] };
    readonly StoreArchive _chat = new(1024);

    sealed class Nowhere(INetHooker hooker) : INet(hooker)
    {
        public override bool Connect(string addr, int port) => true;
        protected override bool Queue(byte[] framed, int len) => true;
        public override bool ThreadStart() => true;
        public override bool ThreadUpdate() => true;
        public override void ThreadEnd() { }
    }

    [GlobalSetup]
    public void Setup()
    {
        _client.Connect("", 0);
        _coding.Connect("", 0);
        _chat.WriteInt8((byte)ServerMessage.error);
        _chat.WriteInt32(0);
        _chat.WriteString("some words from the server");
    }

    [Benchmark]
    public bool SendOperation() => _client.Sender.frameData(Operation, 0, Operation.Length);

    [Benchmark]
    public bool SendCodedOperation() => _coding.Sender.frameData(Operation, 0, Operation.Length);

    [Benchmark]
    public void ReadMessage() => _client.Receiver.OnReceive(_chat.GetData(), 0, _chat.GetLength());
}
