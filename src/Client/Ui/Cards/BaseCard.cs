namespace Skarn.Client;

/// <summary>
/// Shows one record after another. Its template reacts to what is enabled, selected and clicked. Cards derive from it and find
/// their own controls by id, as windows do.
/// </summary>
[FindsControls]
public abstract class BaseCard : Component, IPointerClick
{
    protected BaseCardData? m_data { get; private set; }

    public EventList onEnabled = new(), onDisabled = new(), onSelected = new(), onUnselected = new(), onClick = new();

    // Raised also when it was so before: a card that is used again begins with the looks of none.
    bool Enable { set => (value ? onEnabled : onDisabled).Raise(); }
    bool Selected { set => (value ? onSelected : onUnselected).Raise(); }

    public T? GetData<T>() where T : BaseCardData => m_data as T;

    /// <summary>None lets go of the present one.</summary>
    public void SetData(BaseCardData? data)
    {
        if (data == m_data) return;
        if (m_data != null)
        {
            m_data.onChanged -= OnDataChanged;
            Selected = false;
            Enable = false;
            UnBind();
        }
        m_data = data;
        if (data == null) return;
        data.onChanged += OnDataChanged;
        Selected = data.selected;
        Enable = data.enable;
        Bind();
    }

    void OnDataChanged(BaseCardData data) => Refresh();

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (m_data == null) return;
        m_data.Click();
        onClick.Raise();
    }

    protected override void OnDestroyed() => SetData(null);

    /// <summary>Shows a new record.</summary>
    protected abstract void Bind();
    /// <summary>Lets go of the record, which is still there.</summary>
    protected abstract void UnBind();
    /// <summary>The record has changed. Whether it is enabled and selected is up to this, too.</summary>
    protected abstract void Refresh();
}
