namespace Skarn.Client;

/// <summary>The way to a group: a line of the menu.</summary>
[FindsControls]
public class AchieveSubGroupMenuUI : Component
{
    public Button clickButton = null!;
    public Label titleText = null!, selectedText = null!;
    public Node selectedSign = null!;

    public event Action<AchieveGroup>? onClick;

    public AchieveGroup? m_data { get; private set; }

    protected override void OnCreated() => clickButton.onClick += Click;

    protected virtual void Click() => Choose(m_data!);

    protected void Choose(AchieveGroup group) => onClick?.Invoke(group);

    public virtual void Refresh(AchieveGroup data)
    {
        m_data = data;
        titleText.text = selectedText.text = TextManager.GetText(data.title);
    }

    /// <summary>Shows which group the page beside the menu belongs to; none for the overview.</summary>
    public virtual void Select(AchieveGroup? shown) => selectedSign.Active = shown == m_data;
}
