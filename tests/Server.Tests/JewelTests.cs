/*
 * Plays a player's jewels through a running test server: she puts them into plans, sells, buys and
 * draws them. The constructor logs in one player and gives her experience and three jewels, and
 * the tests build on that state. Ask sends a numbered question and waits for the answer, while
 * Rows, Bag and Plans read the records that have reached her client. The test of the next day
 * works on an Account directly instead.
 */
namespace Skarn.Server.Tests;

/// <summary>In the game's own tables slots 0, 1 and 4 open with level 5, 7 and 5; 0 and 1 take raspberries, 4 takes limes.</summary>
public sealed class JewelTests : IDisposable
{
    const string Sharp = "RaspberrySharp3", Fresh = "LimeFresh3";

    readonly TestGame _game = new();
    readonly TestPlayer _gina;
    long _serial;

    public JewelTests()
    {
        _gina = _game.Enter("gina");
        // That makes level 5.
        Give("Experience", 700, "RaspberrySharpJewel", 2, "LimeFreshJewel", 1);
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Things come in pairs of name and amount. The wait ends with the first new line she hears, so
    /// a test does not go on before the server has reacted.
    /// </summary>
    void Give(params VarData[] things)
    {
        var heard = _gina.Heard.Count;
        _gina.Custom(ClientCustom.GMInput, ["player", "give", .. things]);
        _game.Until(() => _gina.Heard.Count > heard);
    }

    /// <summary>What the server answers, without the number of the question.</summary>
    string Ask(params VarData[] command)
    {
        // The count is taken before the question goes out, since any new line ends the wait. The
        // server puts the serial before its answer, so "3 True" is returned as "True".
        var (heard, serial) = (_gina.Heard.Count, ++_serial);
        _gina.Rpc(ClientRpc.jewel, serial, command);
        _game.Until(() => _gina.Heard.Count > heard);
        return _gina.Heard[^1][$"{serial} ".Length..];
    }

    /// <summary>
    /// Values of a row are joined by commas and rows by spaces, so a record without rows gives an
    /// empty text.
    /// </summary>
    string Rows(string record) => string.Join(" ", Enumerable.Range(0, _gina.Me!.GetRecordRows(record)).Select(row => _gina.Me.QueryRecordRowValues(record, row)!.ToString()));

    string Bag => Rows(PlayerRec.player_jewel_bag_rec);

    string Plans => Rows(PlayerRec.jewel_plan_rec);

    long Money(CapitalType type) => (long)_gina.Me!.QueryAttr(CapitalName.Get(type));

    /// <summary>
    /// Plan 0 is filled and emptied again, and plan 1 is named twice. After the restart only plan 1
    /// may have jewels, under its last name.
    /// </summary>
    [Fact]
    public void Each_change_of_a_plan_is_kept()
    {
        Ask("enchaseJewel", Sharp, 0, 0);
        Ask("enchaseJewel", Sharp, 1, 0);
        Ask("enchaseJewel", Fresh, 1, 4);
        Ask("unenchaseJewel", 0, 0);
        Ask("changeJewelPlanName", 1, "Limes");
        Ask("changeJewelPlanName", 1, "Soda");
        _game.Restart();
        var gina = _game.Enter("gina");
        Assert.Equal(["1,RaspberrySharp3,0", "1,LimeFresh3,4"], Enumerable.Range(0, gina.Me!.GetRecordRows(PlayerRec.jewel_plan_rec)).Select(row => $"{gina.Me.QueryRecordRowValues(PlayerRec.jewel_plan_rec, row)}"));
        Assert.Equal("1,Soda", $"{gina.Me.QueryRecordRowValues(PlayerRec.jewel_plan_name_rec, 0)}");
    }

    [Fact]
    public void Players_fight_with_the_plan_that_they_choose()
    {
        // Of another type; not open yet; no such slot, plan or jewel.
        Assert.All([Ask("enchaseJewel", Sharp, 0, 4), Ask("enchaseJewel", Sharp, 0, 2), Ask("enchaseJewel", Sharp, 0, 99), Ask("enchaseJewel", Sharp, 3, 0), Ask("enchaseJewel", "Coal", 0, 0), Ask("enchaseJewel", "RaspberrySour1", 0, 0)],
            static answer => Assert.Equal("False,JewelDoesNotFit", answer));
        Assert.Equal("", Plans);

        // The same jewels may lie in several plans.
        Ask("enchaseJewel", Sharp, 0, 0);
        Ask("enchaseJewel", Sharp, 1, 0);
        Ask("enchaseJewel", Fresh, 1, 4);
        Assert.Equal($"0,{Sharp},0 1,{Sharp},0 1,{Fresh},4", Plans);
        // A bag row holds the jewel, its amount, whether it lies in a plan, and its level. The
        // third value stays 1 although two plans hold the jewel.
        Assert.Equal($"{Sharp},2,1,3 {Fresh},1,1,3", Bag);
        Assert.Equal("True", Ask("selectJewelPlanIndex", 1));
        Assert.Equal("False,JewelDoesNotFit", Ask("selectJewelPlanIndex", 3));

        _game.Fight(_gina);
        _game.Play(1);
        var begin = System.Text.Encoding.UTF8.GetString(_gina.Frames[0]);
        // Splitting by a name gives one piece more than the name occurs. Plan 1 holds both jewels
        // and plan 0 only the sharp one, so one of each shows that plan 1 went into battle.
        Assert.Equal((1, 1), (begin.Split(Sharp).Length - 1, begin.Split(Fresh).Length - 1));
    }

    [Fact]
    public void Sold_jewels_leave_the_plans_that_lack_them()
    {
        // A third sharp jewel and enough experience to open slot 1, so that plan 0 can hold two of
        // them.
        Give("RaspberrySharpJewel", 1, "Experience", 2000);
        Ask("enchaseJewel", Sharp, 0, 0);
        Ask("enchaseJewel", Sharp, 0, 1);
        Ask("enchaseJewel", Sharp, 2, 0);
        Assert.Equal("True", Ask("sellJewel", Sharp));
        Assert.Equal($"0,{Sharp},0 0,{Sharp},1 2,{Sharp},0", Plans);
        // One jewel is left now. Plan 0 needs two and loses slot 1, while plan 2 needs one and
        // stays whole.
        Ask("sellJewel", Sharp);
        Assert.Equal($"0,{Sharp},0 2,{Sharp},0", Plans);
        // These rows tell how many of a jewel each plan uses: plan 0 one, plan 2 one.
        Assert.Equal($"{Sharp},0,1 {Sharp},2,1", Rows(PlayerRec.jewel_plan_ref_rec));

        // Whole levels spare what lies in a plan.
        Assert.Equal("True", Ask("sellJewelAll", 3, 1));
        // The lime went with its level, the last raspberry did not. Three sold jewels have brought
        // 120 pieces.
        Assert.Equal(($"{Sharp},1,1,3", 120), (Bag, Money(CapitalType.jewelPiece)));
        Assert.Equal("False,HaveNoJewelSell", Ask("sellJewelAll", 3, 1));

        Ask("unenchaseJewel", 2, 0);
        Ask("unenchaseJewelAll", 0);
        Assert.Equal(("", "", $"{Sharp},1,0,3"), (Plans, Rows(PlayerRec.jewel_plan_ref_rec), Bag));
    }

    [Fact]
    public void Players_pay_for_jewels_and_hold_four_of_each_kind()
    {
        Give("JewelPiece", 299);
        Assert.Equal("False,HadMaxCantBuy", Ask("buyJewel", Sharp, 3));
        Assert.Equal("False,HadMaxCantBuy", Ask("buyJewel", Sharp, -1));
        // One is held, so three more would just fit, but 299 pieces do not pay for them.
        Assert.Equal("False,LackJewel", Ask("buyJewel", Fresh, 3));
        Assert.Equal("True", Ask("buyJewel", Sharp, 2));
        // Two jewels cost 240 of the 299 pieces, and the two already held make four.
        Assert.Equal(59, Money(CapitalType.jewelPiece));
        Assert.StartsWith($"{Sharp},4,0,3", Bag);
    }

    [Fact]
    public void One_draw_a_day_is_free()
    {
        // The attribute counts free draws already taken today, so 0 means that one is left.
        bool IsFree() => (int)_gina.Me!.QueryAttr(PlayerAttr.jewelType3FreeCount) == 0;
        Assert.True(IsFree());
        Assert.StartsWith("True,", Ask("drawJewel", 3));
        Assert.False(IsFree());
        Assert.Equal("False,Lack_capital4", Ask("drawJewel", 3));
        Give("JewelTicket", 11);
        Assert.Equal(1 + 4, Ask("drawJewel", 3).Split(',').Length);

        var answer = Ask("drawJewel", 5).Split(',');
        // The answer is "True" and then four values for each kind of jewel, the second being the
        // amount. Amounts thus stand at 2, 6, 10 and so on, and must add up to ten.
        Assert.Equal(10, Enumerable.Range(0, answer.Length / 4).Sum(jewel => int.Parse(answer[2 + 4 * jewel])));
        Assert.Contains(answer, static value => value.Length > 4 && value[^1] is >= '3' and <= '5');
        // Eleven tickets were given: one paid for the single draw and ten for the draw of ten.
        Assert.Equal(0, Money(CapitalType.jewelTicket));
        Assert.Equal("False,JewelDoesNotFit", Ask("drawJewel", 6));
    }

    [Fact]
    public void Free_draw_comes_back_on_the_next_day()
    {
        var account = new Account("free", []);
        Assert.Equal((true, false), (account.TakeFreeDraw(8), account.TakeFreeDraw(8)));
        // Renewing on the same day must not give the draw back; only another day number sets the
        // count to 0.
        account.RenewFreeDraw(8);
        Assert.Equal(1, account.GetInt(PlayerAttr.jewelType3FreeCount));
        account.RenewFreeDraw(9);
        Assert.Equal(0, account.GetInt(PlayerAttr.jewelType3FreeCount));
        Assert.True(account.TakeFreeDraw(9));
    }
}
