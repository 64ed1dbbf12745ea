/*
 * Turns messages of the simulation that carry a position or an object into effects on the spot:
 * something born on a tile, flights to a point, an object or a piece of the UI, and a text over
 * the local player. Each handler reads its arguments by fixed index, so their order is a contract
 * with the sender. Where the effect manager is missing, nothing is shown.
 */
using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

public sealed partial class MatchNoticeManager
{
    /// <summary>Over the ground, where nothing else says how high a flight begins.</summary>
    const int FlightHeight = 100;

    static void OnTileProgress(VarList args)
    {
        // A key "flag" plays "flag_born" at the point in arguments 1 to 3; an empty key plays
        // nothing.
        if (args.GetString(0) is not "" and var key) EffectManager.current?.CreatePosEffect(key + "_born", ReadPoint(args, 1));
    }

    /// <summary>What a player loses flies to where it will lie.</summary>
    static void OnPropItemFly(VarList args)
    {
        if (SimpleEffectManager.current is { } effects) effects.CreateFlyP2P(args.GetString(0), ReadPoint(args, 1), ReadPoint(args, 4), effects.GetFlyTime(args.GetString(0)));
    }

    static void OnFlyToTarget(VarList args)
    {
        if (SimClient.Instance?.clientObjFactory.GetClientObjectBySimObjId(args.GetObject(2)) is { } target) FlyTo(VisualManager.GetGameObject(target.visualID), args);
    }

    static void OnFlyToUI(VarList args) => FlyTo(RuntimeUIManager.GetUIComponent(args.GetString(2))?.Node, args);

    /// <summary>
    /// Arguments 0 and 1 are x and z on the ground, and 2 has already served the caller to find the
    /// target. That target may be null, as neither caller checks the node it looked up.
    /// </summary>
    static void FlyTo(Node? target, VarList args)
    {
        var key = args.GetString(3);
        if (SimpleEffectManager.current is { } effects) effects.CreateFlyP2O(key, new(args.GetInt32(0), FlightHeight, args.GetInt32(1)), target, effects.GetFlyTime(key));
    }

    static Vector3 ReadPoint(VarList args, int index) => new(args.GetInt32(index), args.GetInt32(index + 1), args.GetInt32(index + 2));

    /// <summary>The local player reads what he has got. Not everything has such a text.</summary>
    static void OnPickUp(VarList args)
    {
        if (SimClient.Instance is not { mainPlayer: { } player } client || client.clientObjFactory.GetClientObjectBySimObjId(args.GetObject(0)) != player) return;
        if (client.clientObjFactory.GetClientObjectBySimObjId(args.GetObject(1)) is not { } item || VisualManager.GetGameObject(player.visualID) is not { } model) return;
        var key = (string)item.QueryAttr(Attr.configName) + "_flowText";
        var text = TextManager.GetText(key);
        // Getting the key itself back counts as having no text.
        if (text != key) FlowTextManager.current?.Create("pickUpItem", text, model.Position);
    }
}
