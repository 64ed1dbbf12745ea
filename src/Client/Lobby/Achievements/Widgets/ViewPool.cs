namespace Skarn.Client;

/// <summary>Copies of one template, which are used again. They stand in the order in which they were taken.</summary>
public sealed class ViewPool<T> where T : Component
{
    readonly Queue<T> m_empty = new();
    readonly List<T> m_shown = [];

    public T Take(T template, Node parent, Action<T> prepare)
    {
        if (!m_empty.TryDequeue(out var view))
        {
            view = template.Node.Clone(parent).Get<T>()!;
            prepare(view);
        }
        view.Node.Active = true;
        view.Node.MoveToLast();
        m_shown.Add(view);
        return view;
    }

    public void HideAll()
    {
        foreach (var view in m_shown)
        {
            view.Node.Active = false;
            m_empty.Enqueue(view);
        }
        m_shown.Clear();
    }

    public IReadOnlyList<T> shown => m_shown;
}
