/*
 * Checks which goods of the store can be bought, shown and in what number, and how its window asks
 * the server. The constructor gives the player money, two heroes and an empty record of purchases,
 * then answers the question that the client puts on its way into the lobby. The tests play the
 * server: Answer takes the next store question from what the lobby has heard and replies to it
 * under its number. For that _questions must keep pace with the questions already dealt with.
 */
using Skarn.Net;
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class StoreTests : IDisposable
{
    /// <summary>
    /// An item's row begins with id, group, item name and amount. The last row names an unknown
    /// item, which must not disturb the others or appear in the window.
    /// </summary>
    const string Offer = """
        {"groups":[[1,1],[2,2],[3,0]],"items":[
        [11,1,"Gems",5,0,0,0,1,"",2,4],[12,1,"Gold",100,1,30,30,0,"",2,3],[13,1,"ExperienceMochi",50,0,120,120,3,"",2,5],[14,2,"ExperiencePlum",50,0,120,120,5,"",2,6],
        [31,3,"HeroPlum",1,0,900,450,1,"",0,1],[32,3,"HeroPepper",1,0,450,450,1,"",0,2],[33,3,"SkinCocoa",1,1,60,60,1,"",1,1],[34,3,"SkinFrost",1,1,60,60,1,"",1,2],
        [41,1,"NoSuchItem",1,0,1,1,0,"",2,0]]}
        """;

    readonly TestClient _client = new();
    readonly TestLobby _lobby = new();
    /// <summary>
    /// How many of the store's questions are done with. It is the index of the next one in
    /// Questions.
    /// </summary>
    int _questions;

    public StoreTests()
    {
        foreach (var bundle in (string[])["scenes/lobby", "windows/mainwindow", "windows/onlinestorewindow"]) _client.AddBuilt(bundle);
        _client.AddMessageBox();
        _lobby.Enter();
        _client.StepUntil(static () => WindowDatabase.GetWindow<MainWindow>() is { IsShow: true });

        var player = TestLobby.Player;
        // These sums decide the greatest amounts: good 12 costs 30 of the second currency, and 100
        // pay for 3 of them.
        foreach (var (money, amount) in ((string, long)[])[(CapitalName.gold, 1000), (CapitalName.nobind, 100)])
        {
            player.AddAttr(money, VarType.Int64);
            player.SetAttr(money, amount);
        }
        player.AddRecord(PlayerRec.player_hero_rec, [.. Enumerable.Repeat(VarType.Int32, 7)], true, true);
        // Only heroes 3 and 4 are owned, so that goods for other heroes can be told apart from
        // goods for these.
        foreach (var hero in (int[])[3, 4]) player.AddRecordRow(PlayerRec.player_hero_rec, -1, VarList.Of(hero, 1, 0b1, 1, 1, 0, 0));
        player.AddRecord(PlayerRec.onlinestore_buycount_rec, [VarType.Int32, VarType.Int32], true, true);
        // The way into the store asks first.
        Answer("queryInfo", true, Offer);
    }

    public void Dispose()
    {
        _client.Dispose();
        _lobby.Dispose();
    }

    static void Bought(int good, int amount) => TestLobby.Player.AddRecordRow(PlayerRec.onlinestore_buycount_rec, -1, VarList.Of(good, amount));

    string[] Questions => [.. _lobby.Heard.Where(static heard => heard.StartsWith("onlineStore"))];

    /// <summary>Waits for the next question about the store, and answers it.</summary>
    void Answer(string question, bool isGood, string text)
    {
        _lobby.Until(() => Questions.Length > _questions);
        // A question is heard as channel, number and request, parted by spaces. The request itself
        // has commas and no spaces, and so stays whole in words[2].
        var words = Questions[_questions++].Split(' ');
        Assert.StartsWith(question, words[2]);
        var isHeard = false;
        NetManager.Instance.netClient.Receiver.OnRpcResult += (_, _) => isHeard = true;
        _lobby.Say(ServerMessage.rpcResult, writer =>
        {
            // The reply carries the number of its question, by which the client finds the call
            // that waits for it.
            writer.WriteInt64(long.Parse(words[1]));
            writer.WriteVarList(VarList.Of(isGood, text));
        });
        // Returns only when the client has received the result, so that a test can look at the
        // effects at once.
        _lobby.Until(() => isHeard);
    }

    /// <summary>
    /// The three results are independent. Good 14 cannot be bought, yet up to 5 would be possible,
    /// as 5 times 120 is within 1000 gold. Good 13 is limited to 3, so one bought leaves 2 although
    /// the gold would pay for 8. Of the goods used up, 11 stays in sight and 31 vanishes.
    /// </summary>
    [Theory]
    [InlineData(11, 0, true, true, 99_999)]     // free
    [InlineData(11, 1, false, true, 99_999)]    // once a day
    [InlineData(12, 9, true, true, 3)]          // without limit: as far as the money goes
    [InlineData(13, 1, true, true, 2)]
    [InlineData(13, 3, false, true, 0)]
    [InlineData(14, 0, false, true, 5)]         // experience for a hero whom the player lacks
    [InlineData(31, 0, true, true, 1)]
    [InlineData(31, 1, false, false, 0)]        // gone for ever
    [InlineData(32, 0, false, true, 1)]         // owned already
    [InlineData(33, 0, true, true, 1)]
    [InlineData(34, 0, true, true, 1)]
    public void Goods_are_for_whom_they_are_of_use(int good, int bought, bool canBuy, bool isShown, int most)
    {
        Bought(good, bought);
        var store = NetOnlineStore.Instance;
        var item = store.storeItems![good];
        Assert.Equal((canBuy, isShown, most), (store.CanBuy(item), store.GetNeedShow(item), store.GetMaxAmountCanBuy(item)));
    }

    [Fact]
    public void Grown_heroes_need_no_experience()
    {
        var player = TestLobby.Player;
        // Row 0 is hero 3. At a level equal to the number of upgrade steps none is left, so good
        // 13, which could be bought before, is of no use.
        player.UpdateRecordGrid(PlayerRec.player_hero_rec, 0, (int)PlayerHeroRecColumn.level, HeroDatabase.current.upgradeNeedExps.Length);
        Assert.False(NetOnlineStore.Instance.CanBuy(NetOnlineStore.Instance.storeItems![13]));
    }

    static OnlineStoreWindow? Window => WindowDatabase.GetWindow<OnlineStoreWindow>();

    /// <summary>
    /// Takes the amounts and the progress texts, and cuts off a colour tag around them. Without a
    /// tag IndexOf gives -1, so the cut begins at 0 and the text stays whole.
    /// </summary>
    static string Shown => string.Join(' ', Window!.Node.GetAllBelow<Label>().Select(static label => label.text).Where(static text => text.Contains(" x ") || text.Contains("/50")).Select(static text => text[(text.IndexOf('>') + 1)..].Replace("</color>", "")));

    /// <summary>
    /// Takes the first button with this action, so "Buy" belongs to the good that stands first.
    /// </summary>
    Button Find(string action) => Window!.Node.GetAllBelow<BindButtonClickToAction>().First(binder => binder.key == action).Get<Button>()!;

    [Fact]
    public void A_good_is_bought_once_however_fast_its_button_is_clicked()
    {
        OnlineStoreWindow.ShowGoldItem();
        _client.StepUntil(static () => Window is { IsShow: true });
        // Opening the window asks for the offer once more, beyond the question answered in the
        // constructor.
        Answer("queryInfo", true, Offer);
        Assert.Equal("Gold x 100 Gems x 5 0/50 0/50", Shown);

        Find("Buy").Click();
        var sure = Find("SureBuy");
        sure.Click();
        sure.Click();
        Answer("buyItem,12,Gold,100,1,30,1,30", false, "StoreTooExpensive");
        Assert.Equal("StoreTooExpensive", TestClient.Boxes.Single().Message1!.text);
        // Equal counts prove that the second click on the same button sent nothing.
        Assert.Equal(_questions, Questions.Length);

        // Nothing is locked after a refusal, nor after an answer that never comes.
        TestClient.Boxes.Single().Close();
        for (var i = 0; i < 2; i++)
        {
            Find("Buy").Click();
            Find("SureBuy").Click();
            // The first purchase stays unanswered while the second is made. As _questions stands
            // still here, i demands one more question each round, and both are added after the
            // loop.
            _lobby.Until(() => Questions.Length > _questions + i);
        }
        _questions += 2;

        _lobby.SayCustom((int)ServerCustom.onlineStore, "needRefresh");
        Answer("queryInfo", true, """{"groups":[],"items":[[12,1,"Gold",200,1,30,30,0,"",2,3]]}""");
        // The new offer replaces the old one as a whole, so the other goods are gone.
        Assert.Equal("Gold x 200", Shown);
    }
}
