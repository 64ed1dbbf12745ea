using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Shows the buffers of players and NPCs on their models: those that have a <see cref="BufferVisualConfig"/>.</summary>
public sealed class BufferManager : WorldSystem
{
    readonly Dictionary<int, Component> m_componentDict = [];

    /// <summary>What one object has.</summary>
    public sealed class Component(int id, ClientObject clientObject)
    {
        public readonly int id = id;
        public readonly ClientObject clientObject = clientObject;
        public readonly List<BufferItem> bufferList = [];
        public Node? gameObject;

        public bool isLocalPlayer => id == VisualManager.localPlayerID;

        public void AddBuffer(string key)
        {
            if (BufferVisualConfig.Get(key) is not { } config) return;
            var item = bufferList.FindLast(item => item.key == key);
            if (item == null) bufferList.Add(new(key, config));
            // It has come back in time.
            else if (item.state == BufferItem.BufferState.WatiRemove) item.state = BufferItem.BufferState.Playing;
            else if (item.state == BufferItem.BufferState.Remove) item.state = BufferItem.BufferState.Add;
        }

        /// <summary>It is seen for some more seconds.</summary>
        public void RemoveBuffer(string key, float delayRemoveTime)
        {
            var item = bufferList.FindLast(item => item.key == key && item.state is BufferItem.BufferState.Add or BufferItem.BufferState.Playing);
            if (item == null) return;
            item.state = item.state == BufferItem.BufferState.Add ? BufferItem.BufferState.Remove : BufferItem.BufferState.WatiRemove;
            item.waitRemoveTime = Time.Now + delayRemoveTime;
        }

        public void OnUpdate()
        {
            for (var i = bufferList.Count - 1; i >= 0; i--)
            {
                if (gameObject) bufferList[i].Update(gameObject!, Time.Now);
                if (bufferList[i].state == BufferItem.BufferState.Remove) bufferList.RemoveAt(i);
            }
        }

        public bool CheckBufferAlive(string key) => bufferList.Exists(item => item.key == key);

        /// <summary>Models stay when the battle pauses; their buffers are told anew, and must not be seen twice.</summary>
        public void Clear()
        {
            foreach (var item in bufferList)
                if (gameObject && item.state is BufferItem.BufferState.Playing or BufferItem.BufferState.WatiRemove) item.OnRemve(gameObject);
            bufferList.Clear();
        }
    }

    public static BufferManager? current => World.GetCurrentSystem<BufferManager>();

    public Component[] components => [.. m_componentDict.Values];

    public Component? GetComponent(int id) => m_componentDict.GetValueOrDefault(id);

    public override void OnCreate()
    {
        enabled = ready = true;
        updateType = UpdateType.FixedStep;
        VisualManager.onSetPlayerGameObject += BindComponentGameObject;
        VisualManager.onSetNpcGameObject += BindComponentGameObject;
        // Not built yet: the local player's buffers beside the map.
        if (SimClientManager.Instance is not { } battle) return;
        battle.onClear += Clear;
        battle.playerCreate += Add;
        battle.playerRemove += Remove;
        battle.npcCreate += Add;
        battle.npcRemove += Remove;
    }

    public override void OnDestroy()
    {
        VisualManager.onSetPlayerGameObject -= BindComponentGameObject;
        VisualManager.onSetNpcGameObject -= BindComponentGameObject;
        if (SimClientManager.Instance is not { } battle) return;
        battle.onClear -= Clear;
        battle.playerCreate -= Add;
        battle.playerRemove -= Remove;
        battle.npcCreate -= Add;
        battle.npcRemove -= Remove;
    }

    public override void OnUpdate()
    {
        foreach (var component in m_componentDict.Values) component.OnUpdate();
    }

    void Add(ClientObject obj) => Add(obj.visualID, obj);

    void Remove(ClientObject obj) => Remove(obj.visualID);

    public void Add(int id, ClientObject clientObj)
    {
        if (m_componentDict.ContainsKey(id) || clientObj.GetRecord(Rec.bufferRec) is not { } buffers) return;
        clientObj.AddRecordCallback(Rec.bufferRec, OnBufferRecChanged);
        var component = m_componentDict[id] = new(id, clientObj);
        for (var row = 0; row < buffers.rows; row++) component.AddBuffer((string)buffers.GetGridValue(row, (int)BufferRecCol.bufferId));
        BindComponentGameObject(id, VisualManager.GetGameObject(id));
    }

    public void Remove(int id)
    {
        if (!m_componentDict.Remove(id, out var component)) return;
        component.clientObject.RemoveRecordCallback(Rec.bufferRec, OnBufferRecChanged);
        component.Clear();
    }

    public void Clear()
    {
        foreach (var id in m_componentDict.Keys.ToArray()) Remove(id);
    }

    public void BindComponentGameObject(int id, Node? go)
    {
        if (GetComponent(id) is not { } component) return;
        component.gameObject = go;
        go?.GetOrAdd<BufferComponent>();
    }

    void OnBufferRecChanged(RecordOpPara change)
    {
        if (SimClient.Instance?.clientObjFactory.GetClientObject(change.objId) is not { } obj || GetComponent(obj.visualID) is not { } component) return;
        if (change is RecordAddRowCallbackPara added)
        {
            component.AddBuffer(added.rowValues.GetString((int)BufferRecCol.bufferId));
        }
        else if (change is RecordRemoveRowCallbackPara removed)
        {
            var key = removed.oldValue.GetString((int)BufferRecCol.bufferId);
            component.RemoveBuffer(key, BufferConfigDict.current.Get(key)?.effectDelayTime ?? 0);
        }
    }

    /// <summary>Only for buffers that can be seen.</summary>
    public bool CheckBufferAlive(Node? go, string buffer) => go is not null && GetComponent(VisualManager.GetVisualID(go.Id))?.CheckBufferAlive(buffer) == true;
}
