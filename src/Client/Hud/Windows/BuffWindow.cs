using Skarn.Sim;

namespace Skarn.Client;

/// <summary>What works on the local player: good things in one row, bad ones in another. <see cref="BufferManager"/> tells it of them. All times are seconds of the battle.</summary>
public sealed class BuffWindow : Window
{
    readonly Dictionary<string, BuffItemElemnet> m_buffItems = [];
    readonly Queue<BuffItemElemnet> m_emptyElements = [];

    public BuffItemElemnet elementTemplate = null!;

    /// <summary>So many are made at once; more when they are needed.</summary>
    public int elementPoolCount = 10;
    public Rect buffRootTransform = null!, deBuffRootTransform = null!;

    protected override void OnInit()
    {
        elementTemplate.Node.Active = false;
        for (var i = 0; i < elementPoolCount; i++) m_emptyElements.Enqueue(Create());
    }

    BuffItemElemnet Create() => elementTemplate.Node.Clone(Node).Get<BuffItemElemnet>()!;

    protected override void OnFrame()
    {
        foreach (var element in m_buffItems.Values) element.OnUpdate(MatchTime.currentTime);
    }

    /// <summary>Nothing for a buffer that is shown already, or that players need not know of.</summary>
    public void AddBuffUI(string buffId, int amount, float addTime)
    {
        if (BufferConfigDict.current.Get(buffId) is not { bVisible: true } buffer || m_buffItems.ContainsKey(buffId)) return;
        if (!m_emptyElements.TryDequeue(out var element)) element = Create();
        element.Node.SetParent((buffer.buffTagData == SimBufferConfig.BufferTag.buff ? buffRootTransform : deBuffRootTransform).Node);
        element.Node.Active = true;
        element.SetBuffer(buffer, addTime);
        element.SetAmount(amount);
        m_buffItems[buffId] = element;
    }

    public void ChangeBuffUI(string buffId, int amount, float addTime)
    {
        if (!m_buffItems.TryGetValue(buffId, out var element)) return;
        element.SetAmount(amount);
        element.SetAddTime(addTime);
    }

    public void RemoveBuffUI(string buffId)
    {
        if (!m_buffItems.Remove(buffId, out var element)) return;
        element.Node.Active = false;
        element.Node.SetParent(Node);
        m_emptyElements.Enqueue(element);
    }

    public void ClearBuffUIs()
    {
        foreach (var buffId in m_buffItems.Keys.ToArray()) RemoveBuffUI(buffId);
    }
}
