namespace Skarn.Client;

/// <summary>
/// An item for each of the battle's objects that a part of view or HUD cares for; <paramref name="create"/> makes none for the others.
/// From <see cref="Follow"/> to <see cref="Leave"/> it hears of their coming and going, of their models and of what changes in them.
/// It is emptied when the view is: by a pause, after which all objects are announced anew, and before another battle.
/// </summary>
public sealed class BattleObjects<T>(Func<ClientObject, T?> create) where T : class
{
    readonly Dictionary<int, T> m_items = [];
    readonly Dictionary<ObjectID, ClientObject> m_objects = [];
    readonly List<(string Name, Action<AttrCallbackPara> Handler)> m_attributes = [];
    readonly List<(string Name, Action<RecordOpPara> Handler)> m_records = [];

    /// <summary>It can be found by now; its model, if there is one, is told next.</summary>
    public Action<T>? OnAdd { get; set; }

    /// <summary>A model was made or, with none, taken away. Also for an item that comes after its model.</summary>
    public Action<T, Node?>? OnModel { get; set; }
    public Action<T>? OnRemove { get; set; }

    /// <summary>With their numbers in the view.</summary>
    public Dictionary<int, T>.Enumerator GetEnumerator() => m_items.GetEnumerator();

    public T? Find(int visualId) => m_items.GetValueOrDefault(visualId);

    public T? Find(ObjectID objId) => m_objects.TryGetValue(objId, out var obj) ? Find(obj.visualID) : null;

    /// <summary>Hears when one of these attributes has changed.</summary>
    public void On(Action<T, AttrCallbackPara> handler, params ReadOnlySpan<string> attributes)
    {
        foreach (var name in attributes) m_attributes.Add((name, Tell));

        void Tell(AttrCallbackPara change)
        {
            if (Find(change.objId) is { } item) handler(item, change);
        }
    }

    /// <summary>Hears when the record has changed.</summary>
    public void OnRecord(Action<T, RecordOpPara> handler, string record)
    {
        m_records.Add((record, Tell));

        void Tell(RecordOpPara change)
        {
            if (Find(change.objId) is { } item) handler(item, change);
        }
    }

    public void Follow()
    {
        if (OnModel != null)
        {
            VisualManager.onSetPlayerGameObject += SetModel;
            VisualManager.onSetNpcGameObject += SetModel;
            VisualManager.onSetItemGameObject += SetModel;
            VisualManager.onSetCallGameObject += SetModel;
        }
        if (SimClientManager.Instance is not { } battle) return;
        battle.playerCreate += Add;
        battle.npcCreate += Add;
        battle.itemCreate += Add;
        battle.playerRemove += Remove;
        battle.npcRemove += Remove;
        battle.itemRemove += Remove;
        battle.onClear += Clear;
    }

    public void Leave()
    {
        Clear();
        VisualManager.onSetPlayerGameObject -= SetModel;
        VisualManager.onSetNpcGameObject -= SetModel;
        VisualManager.onSetItemGameObject -= SetModel;
        VisualManager.onSetCallGameObject -= SetModel;
    }

    void Add(ClientObject obj)
    {
        Remove(obj);
        if (create(obj) is not { } item) return;
        m_items[obj.visualID] = item;
        m_objects[obj.objId] = obj;
        foreach (var (name, handler) in m_attributes) obj.AddAttrCallback(name, handler);
        foreach (var (name, handler) in m_records) obj.AddRecordCallback(name, handler);
        OnAdd?.Invoke(item);
        if (VisualManager.GetGameObject(obj.visualID) is { } model) OnModel?.Invoke(item, model);
    }

    void Remove(ClientObject obj)
    {
        if (!m_objects.Remove(obj.objId) || !m_items.Remove(obj.visualID, out var item)) return;
        foreach (var (name, handler) in m_attributes) obj.RemoveAttrCallback(name, handler);
        foreach (var (name, handler) in m_records) obj.RemoveRecordCallback(name, handler);
        OnRemove?.Invoke(item);
    }

    public void Clear()
    {
        foreach (var obj in m_objects.Values.ToArray()) Remove(obj);
    }

    void SetModel(int visualId, Node? model)
    {
        if (Find(visualId) is { } item) OnModel!(item, model);
    }
}
