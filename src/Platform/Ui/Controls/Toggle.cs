/*
 * Holds an on/off state and shows one of two nodes for it. Clicks and code both go through isOn,
 * which stores and shows the state, then has the group turn off the others, and raises its own
 * event last, so handlers hear of the others going off first. It is in its group's list only
 * between OnEnabled and OnDisabled.
 */
namespace Skarn.Platform;

public class Toggle : Selectable, IPointerClick
{
    bool _isOn;

    /// <summary>Raised by every real change, whoever made it.</summary>
    public EventList<bool> onChanged = new();
    /// <summary>One of a group at most is on.</summary>
    public ToggleGroup? group
    {
        get;
        set
        {
            if (field) field.Remove(this);
            field = value;
            // Before it runs the group is only noted; OnEnabled joins it then.
            if (value && Running) value.Add(this);
        }
    }

    /// <summary>Shown only while it is on, or only while it is off.</summary>
    public Node? shownOn, shownOff;

    public bool isOn
    {
        get => _isOn;
        set
        {
            if (_isOn == value) return;
            SetSilently(value);
            if (value && group) group.TurnOffOthers(this);
            OnChanged(value);
        }
    }

    protected virtual void OnChanged(bool value) => onChanged.Raise(value);

    /// <summary>
    /// Leaves the group's other toggles as they are, so the caller has to keep it to one.
    /// </summary>
    public void SetSilently(bool value)
    {
        _isOn = value;
        Show();
    }

    void Show()
    {
        if (shownOn) shownOn.Active = _isOn;
        if (shownOff) shownOff.Active = !_isOn;
    }

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        // A click cannot turn off the chosen one unless its group can be empty.
        if (interactable && !(_isOn && group && !group.canBeEmpty)) isOn = !_isOn;
    }

    protected internal override void OnCreated() => Show();

    protected internal override void OnEnabled()
    {
        if (group) group.Add(this);
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        if (group) group.Remove(this);
    }
}
