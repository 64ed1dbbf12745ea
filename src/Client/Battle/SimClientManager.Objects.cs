using Skarn.Sim;

namespace Skarn.Client;

public sealed partial class SimClientManager
{
    /// <summary>In the order in which they were announced, as are the others.</summary>
    public List<ClientObject> clientPlayerList { get; } = [];
    public List<ClientObject> clientNpcList { get; } = [];

    /// <summary>Without the local player. Who is removed stays until the next pause or battle.</summary>
    public List<ClientObject> clientFriendList { get; } = [];

    /// <summary>The player can be found in the view, but not yet in the list.</summary>
    public event Action<ClientObject>? playerCreate;

    /// <summary>The player can still be found everywhere, as can an NPC.</summary>
    public event Action<ClientObject>? playerRemove;
    public event Action<ClientObject>? npcCreate;
    public event Action<ClientObject>? npcRemove;
    public event Action<ClientObject>? itemCreate;

    /// <summary>The item has left the view already.</summary>
    public event Action<ClientObject>? itemRemove;

    /// <summary>The bullet has no number in the view yet.</summary>
    public event Action<ClientObject>? bulletCreate;
    public event Action<ClientObject>? bulletRemove;
    public event Action<ClientObject>? sceneCreate;

    void ClearData()
    {
        clientPlayerList.Clear();
        clientNpcList.Clear();
        clientFriendList.Clear();
        grassView.Clear();
        grassObjs.Clear();
    }

    static void AddToView(ClientObject obj)
    {
        obj.SetVisualID(SimClientNetManager.Instance.GenVisualID());
        VisualManager.AddClientObject(obj);
    }

    void OnObjectCreated(ClientObject obj)
    {
        switch (obj.simObjType)
        {
            case SimObjectType.scene:
                Listeners.Call(sceneCreate, listener => listener(obj));
                break;
            case SimObjectType.player:
                OnPlayerCreated(obj);
                break;
            case SimObjectType.npc:
                clientNpcList.Add(obj);
                AddToView(obj);
                Listeners.Call(npcCreate, listener => listener(obj));
                break;
            case SimObjectType.item:
                AddToView(obj);
                Listeners.Call(itemCreate, listener => listener(obj));
                break;
            case SimObjectType.bullet:
                OnBulletCreated(obj);
                break;
        }
        GoOnMoving(obj);
    }

    void OnPlayerCreated(ClientObject player)
    {
        if (SimClient.Instance is not { } client) return;
        AddToView(player);
        if (player == client.mainPlayer)
        {
            VisualManager.SetLocalPlayer(player.visualID, UtilFunc.ToVector3(player.position));
            CampManager.SetCamp((CampType)(int)player.QueryAttr(Attr.camp));
        }
        Listeners.Call(playerCreate, listener => listener(player));
        FollowVisibility(player);
        clientPlayerList.Add(player);
        if (client.mainPlayer is not { } mainPlayer) return;
        if (player == mainPlayer) GameManager.Instance.ChangeState(GameState.InBattle);
        else if (!SimRelationManager.IsEnemy(mainPlayer, player)) clientFriendList.Add(player);
    }

    void OnBulletCreated(ClientObject bullet)
    {
        Listeners.Call(bulletCreate, listener => listener(bullet));
        if (TypeOf(bullet) == BulletType.Ray || (string)bullet.QueryAttr(Attr.visualId) == "" || SimClient.Instance is not { } client) return;
        if (client.clientObjFactory.GetClientObjectBySimObjId((ObjectID)bullet.QueryAttr(Attr.source)) is not { } source)
        {
            Logger.Error("OnBulletCreated clientSource is null!");
            return;
        }
        AddToView(bullet);
        ShowBullet(bullet, source);
    }

    static BulletType TypeOf(ClientObject bullet) => (BulletType)(int)bullet.QueryAttr(Attr.bulletType);

    void OnObjectRemoved(ClientObject obj)
    {
        switch (obj.simObjType)
        {
            case SimObjectType.player:
                Listeners.Call(playerRemove, listener => listener(obj));
                UnfollowVisibility(obj);
                clientPlayerList.Remove(obj);
                VisualManager.RemoveClientObject(obj);
                break;
            case SimObjectType.npc:
                Listeners.Call(npcRemove, listener => listener(obj));
                clientNpcList.Remove(obj);
                VisualManager.RemoveClientObject(obj);
                break;
            case SimObjectType.item:
                VisualManager.RemoveClientObject(obj);
                Listeners.Call(itemRemove, listener => listener(obj));
                break;
            case SimObjectType.bullet:
                Listeners.Call(bulletRemove, listener => listener(obj));
                if (TypeOf(obj) is BulletType.Range or BulletType.Ray) break;
                BulletMessage.Destroy(obj.visualID);
                VisualManager.RemoveClientObject(obj);
                break;
        }
    }
}
