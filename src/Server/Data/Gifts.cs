namespace Skarn.Server;

/// <summary>What players get for coming back, by the tables that clients show.</summary>
static class Gifts
{
    public sealed record DayGift(string Id, int Amount);

    public sealed record TimeGift(int Minute, string Id, int Amount);

    public sealed record Surprise(float Ratio, string ItemId, int Amount);

    public sealed record WeekdayGift(string ItemId, int Amount);

    sealed record Table<T>(T[] Items);

    sealed record Surprises(Surprise[] Datas, WeekdayGift[] DayBigAwards);

    public sealed record GiftCode(string Code, bool IsAnnounced, Gift.Content[] Items);

    public static readonly DayGift[] Days = Content.ReadFile<Table<DayGift>>("gifts/days").Items;

    public static readonly TimeGift[] Times = Content.ReadFile<Table<TimeGift>>("gifts/online").Items;

    static readonly Surprises Boxes = Content.ReadFile<Surprises>("gifts/surprises");

    /// <summary>By the code, as it is written in capitals.</summary>
    public static readonly Dictionary<string, GiftCode> Codes = Content.ReadFile<GiftCode[]>("gifts/_codes").ToDictionary(static gift => gift.Code);

    /// <summary>Days are counted from a Monday.</summary>
    public static WeekdayGift OfWeekday(int day) => Boxes.DayBigAwards[day % Boxes.DayBigAwards.Length];

    public static Surprise Draw(Random random)
    {
        var left = random.NextSingle() * Boxes.Datas.Sum(static surprise => surprise.Ratio);
        return Boxes.Datas.FirstOrDefault(surprise => (left -= surprise.Ratio) < 0) ?? Boxes.Datas[0];
    }
}
