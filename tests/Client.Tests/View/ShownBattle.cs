/*
 * Sets up a running battle for the view tests and gives them its players. The constructor opens
 * the room, waits for the scene, puts the model templates into the pool and then sends the frames
 * that begin the battle. Tests go on with Play or CatchUp, and Heard tells what a player's model
 * was told through the handler interfaces that Listener carries.
 */
using Skarn.Net;
using Skarn.Platform;
using Skarn.Sim;

namespace Skarn.Client.Tests;

/// <summary>A battle of two against two whose players have models. They tell what they hear.</summary>
sealed class ShownBattle : IDisposable
{
    readonly BattleRoom _room;

    public BattleRoom Room => _room;

    public ShownBattle()
    {
        Client = new();
        _room = new(Client);
        _room.Open(BattleState.running, BattleType.VantriCamp);
        Client.StepUntil(static () => SceneLoadManager.IsDone);
        var root = Node.NewTemplate("Ant");
        root.Add<PlayerRoleVisual>();
        // Sits on the root template, so the models taken from the pool have a Listener for Heard
        // to read.
        root.Add<Listener>();
        ObjectPoolDatabase.Add("Ant", root);
        ObjectPoolDatabase.Add("Ant_1", Node.NewTemplate("Body"));
        // The pool must be filled by now, because the players' models are taken from it once the
        // battle begins.
        _room.SendFrames(BattleRoom.Begin());
        _room.CatchUp();
        _room.Play(40);
    }

    public TestClient Client { get; }

    /// <summary>
    /// These look up the current battle each time they are asked, so they need a living
    /// ShownBattle, and a node or object kept from an earlier one is of no use.
    /// </summary>
    public static ClientObject Player => SimClient.Instance!.mainPlayer!;
    public static ClientObject Friend => SimClientManager.Instance!.clientFriendList[0];
    public static ClientObject[] Enemies => [.. SimClientManager.Instance!.clientPlayerList.Where(static player => SimRelationManager.IsEnemy(player, Player))];

    public void Play(int frames) => _room.Play(frames);

    /// <summary>So much comes at once that the view stands still meanwhile, and shows all anew afterwards.</summary>
    public void CatchUp()
    {
        // The 250 frames must be enough to pause the view, and two more must wake it. The asserts
        // check both here, so a changed limit fails at this point and not in some test that relies
        // on it.
        _room.SendEmptyFramesAtOnce(250);
        _room.CatchUp();
        Assert.True(SimClientManager.Instance!.clientPaused);
        _room.Play(2);
        Assert.False(SimClientManager.Instance.clientPaused);
    }

    /// <summary>What the model of a player has heard since the last time.</summary>
    public static string Heard(ClientObject player)
    {
        var listener = VisualManager.GetGameObject(player.visualID)!.Get<Listener>()!;
        var heard = string.Join(' ', listener.Words);
        // Reading empties the list, after the words are joined, so a second call without news
        // gives an empty string.
        listener.Words.Clear();
        return heard;
    }

    public void Dispose() => _room.Dispose();

    public sealed class Listener : Component, IDieHandler, IReliveHandler, ISetVisibleHandler, ISetMaterialHandler, IScaleHandler
    {
        public List<string> Words { get; } = [];

        public void Die() => Words.Add("die");
        public void Relive() => Words.Add("relive");
        public void SetVisible(bool visible) => Words.Add(visible ? "show" : "hide");
        /// <summary>
        /// Any index but 0 is told as "transparent".
        /// </summary>
        public void SetMaterial(int index) => Words.Add(index == 0 ? "normal" : "transparent");
        public void SetScale(float scale) => Words.Add($"x{scale:0.0}");
    }
}
