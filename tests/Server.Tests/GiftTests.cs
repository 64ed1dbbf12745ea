namespace Skarn.Server.Tests;

/// <summary>What players get for coming back. Each gift comes once, however often it is asked for.</summary>
public sealed class GiftTests : IDisposable
{
    readonly TestGame _game = new();
    TestPlayer _anna;

    public GiftTests() => _anna = _game.Enter("anna");

    public void Dispose() => _game.Dispose();

    string[] Gifts => [.. _anna.Heard.Where(static heard => heard.StartsWith("ObtainItemNoyice"))];

    /// <summary>The server has answered everything before.</summary>
    void Ask(ClientCustom request, params VarData[] args)
    {
        _anna.Custom(request, args);
        var guide = $"{Guid.NewGuid()}";
        _anna.Custom(ClientCustom.guide, guide, 1);
        _game.Until(() => _anna.Me!.FindRecordRow(PlayerRec.player_guide_rec, 0, guide) >= 0);
    }

    T Read<T>(string attribute, Func<VarData, T> read) => read(_anna.Me!.QueryAttr(attribute));

    void ComeBack()
    {
        _game.Leave(_anna);
        _anna = _game.Enter("anna");
    }

    /// <summary>Speaks now and then: who is silent for long is taken for gone.</summary>
    void Stay(int seconds)
    {
        for (; seconds > 0; seconds -= 30)
        {
            _game.Advance(Math.Min(seconds, 30) * 1000);
            Ask(ClientCustom.guide, "still here", 1);
        }
    }

    [Theory]
    [InlineData(ClientCustom.daySign, PlayerAttr.isDaySigned, PlayerAttr.daySignCount)]
    [InlineData(ClientCustom.dayAward, PlayerAttr.isDayAward, PlayerAttr.dayAwardCount)]
    public void A_days_gift_comes_again_after_six_in_the_morning(ClientCustom request, string hasIt, string count)
    {
        _game.Date = new(2026, 6, 3, 23, 0, 0);
        Ask(request);
        Ask(request);
        _game.Date = new(2026, 6, 4, 5, 59, 0);
        Ask(request);
        ComeBack();
        Ask(request);
        Assert.True(Read(hasIt, static value => (bool)value));
        Assert.Equal(1, Read(count, static value => (int)value));

        _game.Date = new(2026, 6, 4, 6, 0, 0);
        _game.Until(() => !Read(hasIt, static value => (bool)value));
        Ask(request);
        Assert.Equal(2, Read(count, static value => (int)value));
        Assert.Single(Gifts);
    }

    [Theory]
    [InlineData(-1, 1)]
    [InlineData(-2, 2)]     // Who was far ahead must not wait until then.
    public void Clock_that_is_set_back_by_a_day_brings_no_gift_twice(int days, int gifts)
    {
        Ask(ClientCustom.daySign);
        Ask(ClientCustom.dayAward);
        _game.Date = _game.Date.AddDays(days);
        ComeBack();
        Ask(ClientCustom.daySign);
        Ask(ClientCustom.dayAward);
        Assert.Equal((gifts, gifts), (Read(PlayerAttr.daySignCount, static value => (int)value), Read(PlayerAttr.dayAwardCount, static value => (int)value)));
    }

    [Fact]
    public void After_the_last_day_the_days_begin_again()
    {
        for (var day = 1; day <= 8; day++)
        {
            _game.Date = new(2026, 6, day, 12, 0, 0);
            Ask(ClientCustom.daySign);
            Assert.Equal((day - 1) % 7 + 1, Read(PlayerAttr.daySignCount, static value => (int)value));
        }
        Assert.Equal(8, Gifts.Length);
    }

    [Fact]
    public void A_gift_code_is_told_and_works_once_for_each_account()
    {
        _game.Until(() => _anna.Codes.Contains("SWEET-2026"));
        Ask(ClientCustom.GiftCode, "sweet-1999");
        Ask(ClientCustom.GiftCode, " sweet-2026 ");
        _game.Restart();
        _anna = _game.Enter("anna");
        Ask(ClientCustom.GiftCode, "SWEET-2026");

        Assert.Contains("giftCodeUsed", _anna.Heard);
        Assert.Empty(_anna.Codes);
        Assert.Empty(Gifts);
        Assert.Equal(30, Read(CapitalName.nobind, static value => (long)value));

        _anna = _game.Enter("bob");
        Ask(ClientCustom.GiftCode, "SWEET-2026");
        Assert.Single(Gifts);
    }

    [Fact]
    public void Time_counts_through_all_visits_and_its_gifts_come_once()
    {
        Stay(180);
        ComeBack();
        // Nobody is here meanwhile.
        _game.Leave(_anna);
        _game.Advance(3_600_000);
        _anna = _game.Enter("anna");

        // Time does not pass when somebody sets the clock.
        _game.Date = _game.Date.AddYears(1);
        Stay(119);
        Ask(ClientCustom.totalOnlineReward, 0);
        Assert.Empty(Gifts);
        Stay(2);
        Ask(ClientCustom.totalOnlineReward, 0);
        Ask(ClientCustom.totalOnlineReward, 0);
        Assert.Single(Gifts);
        Assert.Equal(1, _anna.Me!.GetRecordRows(PlayerRec.totalonline_reward_rec));
    }

    [Fact]
    public void A_killed_server_forgets_a_minute_of_a_visit_at_most()
    {
        Stay(59);
        Assert.Equal(0, StoredTime());
        _game.Date = _game.Date.AddDays(-1);
        Stay(1);
        _game.Until(() => StoredTime() == 60);
        // The client adds what has passed since the entry, and nothing twice.
        _game.Until(() => Read(PlayerAttr.totalOnlineTime, static time => (long)time) == 60);
        Assert.Equal(_game.Date, DateTime.FromOADate(Read(PlayerAttr.clientEntryTime, static time => (double)time)), TimeSpan.FromSeconds(1));

        long StoredTime()
        {
            using var accounts = _game.OpenAccounts();
            var time = accounts.CreateCommand();
            time.CommandText = "select json_extract(state, '$.Attributes.totalOnlineTime') from accounts where uid = 'anna'";
            return (long)time.ExecuteScalar()!;
        }
    }

    [Fact]
    public void Who_was_invited_thanks_one_friend()
    {
        var bob = _game.Enter("bob");
        Ask(ClientCustom.inviteAward, "anna");
        Ask(ClientCustom.inviteAward, "nobody");
        Assert.Empty(Gifts);
        Ask(ClientCustom.inviteAward, "bob");
        Ask(ClientCustom.inviteAward, "bob");
        Assert.Single(Gifts);
        _game.Until(() => bob.Heard.Exists(static heard => heard.StartsWith("ObtainItemNoyice")));
    }

    [Fact]
    public void Questions_are_answered_in_their_order()
    {
        var gina = _game.Enter("gina");
        Answer(1, "too early");
        gina.Custom(ClientCustom.GMInput, "player", "give", "Experience", 1000);
        Answer(2, "a");
        Answer(1, "a");
        Answer(1, "b");
        Answer(2, "a,c:music");
        _game.Until(() => gina.Me!.FindRecordRow(PlayerRec.questionnaire_rec, (int)QuestionnaireRecColumn.answered, 2) >= 0);
        Assert.Equal("1,2,False", $"{gina.Me!.QueryRecordRowValues(PlayerRec.questionnaire_rec, 0)}");
        Assert.Equal(["a", "a,c:music"], gina.Me.QueryRecordColValues("questionnaire_answer_rec", 2)!.Select(static answer => (string)answer));

        void Answer(int question, string answer) => gina.Custom(ClientCustom.Questionnaire, 1, question, answer);
    }
}
