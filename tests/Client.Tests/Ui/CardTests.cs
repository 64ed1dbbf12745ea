/*
 * Checks how a card list hands records to cards cloned from a markup template, and how a card
 * reacts when its record changes, is replaced or goes away. The template builds the cards, so the
 * markup's events and the overridden methods both write into one static list. MakeList loads and
 * clones the template, a test acts on the list it gets back, and Noted returns the notes and
 * empties them, so each comparison covers only what came after the one before.
 */
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class CardTests : IDisposable
{
    /// <summary>
    /// Static because cards built from markup hold no reference to the test; the constructor
    /// empties it so that no notes carry over from an earlier test.
    /// </summary>
    static readonly List<string> Notes = [];
    readonly TestClient _client = new();

    public CardTests() => Notes.Clear();

    public void Dispose() => _client.Dispose();

    public sealed class NotedCard : LinkDataCard<BaseCardData>
    {
        public void Note(string what) => Notes.Add(what);

        protected override void Bind() => Notes.Add($"bind {data!.key}");
        protected override void UnBind() => Notes.Add($"unbind {data!.key}");
        protected override void Refresh() => Notes.Add($"refresh {data!.key}");
    }

    /// <summary>What has happened since the last look.</summary>
    static string Noted()
    {
        var noted = string.Join(", ", Notes);
        Notes.Clear();
        return noted;
    }

    CardList MakeList()
    {
        // The markup finds the method by the text "Note" on the element with id "noted", so a
        // rename has to be made here too.
        _client.AddBundle("cards", ("list", nameof(Template), """
            <Node>
              <Node id="card" name="card" active="false"><Rect /><Image />
                <NotedCard id="noted">
                  <onEnabled target="#noted" call="Note" value="enabled" /><onDisabled target="#noted" call="Note" value="disabled" />
                  <onSelected target="#noted" call="Note" value="selected" /><onUnselected target="#noted" call="Note" value="unselected" />
                  <onClick target="#noted" call="Note" value="clicked" />
                </NotedCard>
              </Node>
              <CardList template="#card" />
            </Node>
            """));
        var load = AssetBundleManager.LoadAssetAsync("cards", "list", typeof(Template));
        _client.StepUntil(() => load.IsDone);
        return load.GetAsset<Template>()!.Clone(new Node("Canvas").Add<Canvas>().Node).Get<CardList>()!;
    }

    [Fact]
    public void A_card_tells_its_template_what_becomes_of_its_record_and_forgets_the_former_one()
    {
        var list = MakeList();
        BaseCardData mochi = new() { key = "mochi", enable = true, selected = true }, puff = new() { key = "puff" };
        mochi.onClick += _ => Notes.Add("mochi was clicked");
        list.Refresh([mochi]);
        Assert.Equal("selected, enabled, bind mochi", Noted());
        var shown = list.Node.GetBelow<NotedCard>()!;
        // Setting the same record again adds no note and no second click handler: the tap below is
        // noted once for the record and once for the template.
        shown.SetData(mochi);
        _client.Tap(shown.Node);
        Assert.Equal("mochi was clicked, clicked", Noted());

        shown.SetData(puff);
        // The former record is silent from here on; only the change to puff leads to a refresh.
        mochi.SetDirt();
        puff.SetDirt();
        Assert.Equal("unselected, disabled, unbind mochi, unselected, disabled, bind puff, refresh puff", Noted());
        shown.Node.Destroy();
        _client.Step();
        Noted();
        puff.SetDirt();
        Assert.Equal("", Noted());
    }

    [Fact]
    public void Cards_are_used_again()
    {
        var list = MakeList();
        BaseCardData[] datas = [.. "abc".Select(key => new BaseCardData { key = key })];
        list.Refresh(datas);
        list.Refresh([datas[0], null, datas[0]]);
        Assert.Equal("aa", Shown());
        // Here a goes to the third card, b to the first and c to the second, which reads "bca" in
        // node order.
        list.Refresh(datas);
        // The third card was idle longest.
        Assert.Equal("bca", Shown());
        // The inactive template and three cards, so no round made a fourth card.
        Assert.Equal(4, list.Node.Children.Count);
        list.Refresh<BaseCardData>([]);
        Assert.Equal("", Shown());

        string Shown() => string.Concat(list.Node.GetAllBelow<NotedCard>().Select(card => card.GetData<BaseCardData>()!.key));
    }
}
