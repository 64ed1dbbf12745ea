namespace Skarn.Server;

sealed partial class WebApi
{
    static readonly TimeSpan ListLife = TimeSpan.FromSeconds(5);

    readonly Lock _listing = new();
    (int Season, long Time, object Answer) _list = (-1, 0, "");

    /// <summary>Of former seasons only the players themselves know how they ended. The list takes long, so it is not made on the lobby's thread, nor for each who asks.</summary>
    object QueryWorldRanking(WebRequest request)
    {
        if (!IsThisWorld(request)) return Refuse("NoSuchServer");
        if (!int.TryParse(request["season"], out var season) || season != lobby.Seasons.Current) return new { res = 0, items = Array.Empty<object>() };
        lock (_listing)
        {
            if (_list.Season != season || clock.GetElapsedTime(_list.Time) > ListLife) _list = (season, clock.GetTimestamp(), ListBest());
            return _list.Answer;
        }
    }

    object ListBest() => new
    {
        res = 0,
        items = lobby.Seasons.ListBest().Select(static best => new { accUid = best.Uid, name = best.Name, icon = best.Icon, rank = Ranks.LevelOf(best.Score), score = best.Score }).ToArray(),
    };
}
