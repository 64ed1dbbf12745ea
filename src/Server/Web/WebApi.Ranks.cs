namespace Skarn.Server;

sealed partial class WebApi
{
    /// <summary>Of former seasons only the players themselves know how they ended.</summary>
    object QueryWorldRanking(WebRequest request)
    {
        if (!IsThisWorld(request)) return Refuse("NoSuchServer");
        if (!int.TryParse(request["season"], out var season) || season != lobby.Seasons.Current) return new { res = 0, items = Array.Empty<object>() };
        return new { res = 0, items = lobby.Seasons.ListBest().Select(static best => new { accUid = best.Uid, name = best.Name, icon = best.Icon, rank = Ranks.LevelOf(best.Score), score = best.Score }) };
    }
}
