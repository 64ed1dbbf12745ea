namespace Skarn.Net.Tests.Protocol;

/// <summary>A client on a connection whose other end is the test.</summary>
sealed class TestClient
{
    public readonly SteppedClock Clock = new();
    public readonly NetClient Net;
    public readonly List<TestConnection> Connections = [];

    public TestClient()
    {
        Net = new(Clock, (_, hooker) =>
        {
            Connections.Add(new(hooker));
            return Connections[^1];
        });
        Net.Connect("127.0.0.1", 1);
    }

    public TestConnection Server => Connections[^1];

    /// <summary>The server says something, and the game's main thread hears it.</summary>
    public void Hear(string body)
    {
        Server.Receive(body);
        Net.Update();
    }
}
