namespace Skarn.Server;

/// <summary>What players are to each other.</summary>
sealed class Sociality(Lobby lobby)
{
    public bool AreFriends(string uid, string other) =>
        lobby.FindAccount(uid)?.GroupOf(other) == SocialityGroup.friends && lobby.FindAccount(other)?.GroupOf(uid) == SocialityGroup.friends;

    /// <summary>Whether one player wants to hear nothing of the other.</summary>
    public bool IsBlocked(string by, string whom) => lobby.FindAccount(by)?.GroupOf(whom) == SocialityGroup.blackList;
}
