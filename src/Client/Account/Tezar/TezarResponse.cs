namespace Skarn.Client;

/// <summary>An answer of the maker's account service: 0 for success, else the message says what is wrong.</summary>
public class TezarResponse
{
    public int code;
    public string? message;
}

public sealed class TezarExistsResponse : TezarResponse
{
    public Data? data;

    public sealed class Data
    {
        public bool exist;
    }
}

public sealed class TezarLoginResponse : TezarResponse
{
    public Data? data;

    public sealed class Data
    {
        /// <summary>Shows the game once that the player has logged in.</summary>
        public string ticket = "";
    }
}
