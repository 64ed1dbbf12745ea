using System.Diagnostics;
using System.Numerics;
using Skarn.Client;

namespace Skarn.Stage;

/// <summary>A thousand friends, a carousel of skins, talents with their links, and a hero's properties.</summary>
sealed class ListsPage : Component
{
    const int Friends = 1000;

    static readonly string[] Heroes = ["mochi", "cocoa", "fizz", "plum", "panda", "pepper", "ruby"];
    static readonly string[] Frames = ["legend", "epic", "rare", "green", "pink"];
    static readonly Color Gold = Color.Parse("#FFD046"), Pale = Color.Parse("#C9A08C"), Ink = Color.Parse("#4B2142");

    public required StageScene Stage { get; init; }

    protected override void OnCreated()
    {
        var clock = Stopwatch.StartNew();
        for (var i = 0; i < Friends; i++) AddFriend(i);
        Console.WriteLine($"{Friends} rows in {clock.ElapsedMilliseconds} ms");
        ShowSkins();
        ShowTalents();
    }

    void AddFriend(int number)
    {
        var list = Node.GetBelow<ListView>()!;
        var friend = list.AddItem(number)!.Node;
        var hero = Heroes[number % Heroes.Length];
        Write(friend, "Name", $"{Named(hero)} {number + 1}");
        Write(friend, "Level", $"Lv {number * 7 % 50 + 1}");
        friend.Find("Card/Picture")!.Get<Image>()!.sprite = Stage.Take<Sprite>($"models/heroes:{hero}-portrait");
        friend.Find("Remove")!.Get<Button>()!.onClick += () => list.RemoveItem(number);
        friend.Find("Center")!.Get<Button>()!.onClick += () => list.CenterOnItem(friend.Get<Rect>());
    }

    static string Named(string hero) => char.ToUpperInvariant(hero[0]) + hero[1..];

    static void Write(Node row, string label, string text) => row.Find(label)!.Get<Label>()!.text = text;

    void ShowSkins()
    {
        var skins = Node.GetBelow<CardScrollView>()!;
        skins.onItemSelected += change => ShowProperties(change.New!.RealIndex);
        for (var i = 0; i < Frames.Length; i++)
        {
            var skin = skins.AddItem(Heroes[i])!.Node;
            skin.Get<Image>()!.sprite = Stage.Take<Sprite>($"sprites:frame-{Frames[i]}");
            skin.Find("Body")!.Get<Image>()!.sprite = Stage.Take<Sprite>($"models/heroes:{Heroes[i]}-body");
            Write(skin, "Name", Named(Heroes[i]));
        }
        skins.currentSelected = skins.GetItem("fizz");
    }

    void ShowProperties(int hero)
    {
        var chart = Node.Find("Chart")!.Get<RadarShape>()!;
        for (var i = 0; i < chart.angleCount; i++)
        {
            chart.SetValue(i, 0.35f + 0.6f * ((hero * 3 + i * 2) % 5) / 4);
            chart.SetBindTransform(i, chart.Node.Children[i].Get<Rect>()!);
        }
    }

    void ShowTalents()
    {
        var links = Node.GetBelow<LineControl>()!;
        Vector2 first = new(0.5f, 0), left = new(0, 0.5f), right = new(1, 0.5f), last = new(0.5f, 1);
        foreach (var (from, to, color) in ((Vector2, Vector2, Color)[])[(first, left, Gold), (first, right, Gold), (left, last, Pale), (right, last, Pale)])
        {
            links.AddLine(from, to, 16, Ink);
            links.AddLine(from, to, 9, color);
        }
    }
}
