using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>A row of a <see cref="ListView"/>. Rows derive from it and find their own controls by id, as windows do.</summary>
[FindsControls]
public class ListViewItem : BaseEffectIconUI, IPointerClick
{
    bool m_interactable = true;
    bool mChecked;

    /// <summary>With a button only this one clicks the row, else a touch anywhere on it.</summary>
    public Button? clickBtn;
    public EventList onClick = new();
    public EventList<bool> onCheckChanged = new();
    /// <summary>Looks different while the row is selected.</summary>
    public Image? backgroundImage;
    /// <summary>For rows that fit their height to what they hold.</summary>
    public float minHeight = 90;
    public bool ShowCheckBox;
    public Toggle? checkBox;

    /// <summary>The owner's name for the row: anything that knows its equal.</summary>
    [JsonIgnore]
    public object? key { get; set; }

    public bool interactable
    {
        get => m_interactable;
        set
        {
            m_interactable = value;
            clickBtn?.interactable = value;
        }
    }

    [JsonIgnore]
    public bool Checked
    {
        get => mChecked;
        set
        {
            if (mChecked == value) return;
            mChecked = value;
            checkBox?.isOn = value;
            onCheckChanged.Raise(value);
        }
    }

    protected override void OnCreated()
    {
        if (checkBox)
        {
            checkBox.Node.Active = ShowCheckBox;
            checkBox.onChanged += isOn => Checked = isOn;
        }
        clickBtn?.onClick += onClick.Raise;
        Init();
    }

    /// <summary>Once, when the row is made.</summary>
    public virtual void Init() { }

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (!clickBtn && interactable) onClick.Raise();
    }

    public virtual float GetWidth() => Node.GetOrAdd<Rect>().width;
    /// <summary>The height that the row wants to have, in lists that ask for it.</summary>
    public virtual float GetHeight() => Node.GetOrAdd<Rect>().height;

    /// <summary>Shows anew what changes with time. Owners call it.</summary>
    public virtual void UpdateRefresh() { }
}
