using System.Numerics;
using Skarn.Client;
using Skarn.Foundation;
using Skarn.Net;
using Skarn.Platform;
using Rect = Skarn.Platform.Rect;

namespace Skarn.Scenarios;

// How the player presses with a pointer whatever he sees.
public sealed partial class HomePlayer
{
    /// <summary>Of buttons that look alike, such as those of a list's rows, only so many are tried.</summary>
    const int MostAlike = 3;

    readonly Dictionary<string, int> _tried = [];
    Vector2 _pointer;

    static Node? Hit(float x, float y) => Pointer.Hit(new(x * Screen.Width, y * Screen.Height));

    static string NameOf(Node? node) => node?.GetAbove<Window>()?.Node.Name ?? "";

    static Node? TopNode => Hit(0.5f, 0.5f)?.GetAbove<Window>()?.Node ?? WindowDatabase.GetScreen().GetTopWindow()?.Node;

    /// <summary>The window that a touch of the screen's middle meets. Homes leave it free.</summary>
    public string Top => TopNode?.Name ?? "";

    /// <summary>Which windows the player sees.</summary>
    public string View
    {
        get
        {
            Layout.Run();
            var names = from y in (float[])[0.06f, 0.3f, 0.5f, 0.7f, 0.94f] from x in (float[])[0.02f, 0.25f, 0.5f, 0.75f, 0.98f] select NameOf(Hit(x, y));
            return string.Join(' ', names.Where(static name => name != "").Distinct().Order());
        }
    }

    // ---- what can be pressed in the top window

    static IEnumerable<Node> Below(Node node) => node.Children.SelectMany(Below).Prepend(node);

    static IEnumerable<Node> Buttons
    {
        get
        {
            Layout.Run();
            return TopNode is not { } window ? [] : Below(window).Where(static node => node.Components.Any(static part => part is IPointerClick and not Selectable { interactable: false }) && IsReached(node));
        }
    }

    static bool IsReached(Node node)
    {
        if (!node.ActiveInTree || node.Get<Rect>() is not { } rect) return false;
        for (var hit = Pointer.Hit(rect.screenCenter); hit != null; hit = hit.Parent)
            if (hit == node) return true;
        return false;
    }

    static bool IsClose(Node node) => node.Get<WindowCloseButtonControl>() || node.Name is "Close" or "Cancel" or "Back";

    static string PathOf(Node node) => node.Get<Window>() || node.Parent == null ? node.Name : $"{PathOf(node.Parent)}/{node.Name}";

    /// <summary>Its way in the window and what stands on it.</summary>
    static string Describe(Node node) => $"{PathOf(node)} '{node.GetAllBelow<Label>().Select(static label => label.text).FirstOrDefault(static text => text != "")}'";

    public string ButtonNames => string.Join('\n', Buttons.Select(Describe));

    bool PointAt(Node? node)
    {
        if (node != null) _pointer = node.Get<Rect>()!.screenCenter;
        return node != null;
    }

    /// <summary>At the first button whose description has that in it.</summary>
    public bool PointAt(string button) => PointAt(Buttons.FirstOrDefault(node => Describe(node).Contains(button)));

    public bool PointAtClose() => PointAt(Buttons.LastOrDefault(IsClose));

    public void PointAtMiddle() => _pointer = new(Screen.Width / 2f, Screen.Height * 0.6f);

    /// <summary>At a button that was not there before, but for those that say themselves how much they weigh; empty when there is none.</summary>
    public string PointAtNext()
    {
        foreach (var node in Buttons)
        {
            if (node.Components.FirstOrDefault(static part => part is Selectable) is null or Button { deliberate: true } || IsClose(node)) continue;
            var (kind, name) = (PathOf(node), Describe(node));
            if (_tried.ContainsKey(name) || _tried.GetValueOrDefault(kind) >= MostAlike) continue;
            _tried[name] = 1;
            _tried[kind] = _tried.GetValueOrDefault(kind) + 1;
            PointAt(node);
            return name;
        }
        return "";
    }

    public void Press() => InputFeed.MouseDown(_pointer);

    public void Release() => InputFeed.MouseUp(_pointer);

    public void PressBack() => InputFeed.KeyDown(Key.Escape);

    public void ReleaseBack() => InputFeed.KeyUp(Key.Escape);

    // ---- what the player has

    public long[] Possessions
    {
        get
        {
            var player = NetManager.Instance.netMainPlayer!;
            string[] money = [CapitalName.gold, CapitalName.nobind, CapitalName.jewelPiece, CapitalName.jewelTicket, CapitalName.rename];
            return
            [
                .. money.Select(name => (long)player.QueryAttr(name)),
                player.GetRecordRows(PlayerRec.player_hero_rec), player.GetRecordRows(PlayerRec.player_jewel_bag_rec), player.GetRecordRows(PlayerRec.sociality_rec),
            ];
        }
    }

    /// <summary>What game masters can do.</summary>
    public void Command(params object[] words) =>
        NetManager.Instance.SendCustom(ClientCustom.GMInput, [.. words.Select(static word => word is int number ? (VarData)number : (VarData)(string)word)]);

    /// <summary>It lies over the buttons of others.</summary>
    public void HideConsole() => GMClient.current!.Node.Active = false;
}
