namespace Skarn.Client;

/// <summary>With the id and session that the service gives its player, else with what the player should read.</summary>
public delegate void ChannelLoginHandler(bool ok, string message, string channelUid, string session);

/// <summary>An edition whose players log in through an outside service. It is a component beside the <see cref="GameManager"/>.</summary>
public interface IChannelEdition
{
    /// <summary>The channel that it stands for, in any case of letters.</summary>
    string channel { get; }

    /// <summary>The handler takes the place of an earlier one. It is called each time the service answers.</summary>
    void Login(ChannelLoginHandler onLogin);
}
