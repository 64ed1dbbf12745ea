using System.Globalization;

namespace Skarn.Server;

/// <summary>As clients know it.</summary>
enum AgeLimit : byte { None, NotVerified, Child }

/// <summary>Stops who has not said who he is, if the server's settings want to know, and children who have played enough for a day.</summary>
sealed class AgeGate(Lobby lobby)
{
    const int Minute = 60_000;
    const int ChildMinutes = 90;
    const int GrownUp = 18;

    long _next = Minute;

    static AgeLimit LimitOf(Account account) => (AgeLimit)(byte)account.QueryAttr(Account.AgeLimit);

    public void Greet(Player player)
    {
        if (LimitOf(player.Account) == AgeLimit.NotVerified) player.Send(lobby.Messages.Custom(ServerCustom.antiIndulgence, VarList.Of("AntiIndulgenceNoVerify")));
    }

    public void Update()
    {
        if (lobby.Now < _next) return;
        _next = lobby.Now + Minute;
        foreach (var connection in lobby.Connections)
        {
            if (connection.Player is not { } player || LimitOf(player.Account) != AgeLimit.Child) continue;
            var minutes = player.Account.CountMinute(lobby.Day);
            // Others rely on him until his battle is over.
            if (minutes < ChildMinutes || player.Room != null) continue;
            player.Send(lobby.Messages.Custom(ServerCustom.antiIndulgence, VarList.Of("AntiIndulgenceTimeOver")));
            // His client has ended the game by now, if it is ours.
            if (minutes > ChildMinutes + 1) connection.Dismiss(lobby.Messages.Error(1, "AntiIndulgenceTimeOver"));
        }
    }

    /// <summary>False for what cannot be a name and a number. Neither is kept.</summary>
    public bool Verify(Account account, string name, string number)
    {
        if (name.Trim().Length < 2 || number.Length is < 6 or > 20 || !number.All(char.IsAsciiLetterOrDigit)) return false;
        // Some numbers hold the date of birth.
        var knowsBirth = DateTime.TryParseExact(number.Length == 18 ? number[6..14] : "", "yyyyMMdd", CultureInfo.InvariantCulture, DateTimeStyles.None, out var birth);
        if (number.Length == 18 && !knowsBirth) return false;
        if (LimitOf(account) == AgeLimit.NotVerified)
            account.SetAttr(Account.AgeLimit, (byte)(knowsBirth && birth.AddYears(GrownUp) > lobby.LocalTime ? AgeLimit.Child : AgeLimit.None));
        return true;
    }
}
