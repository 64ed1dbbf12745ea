namespace Skarn.Client;

// Players praise each other on the cards of the others.
public sealed partial class BattleResultRoleItem
{
    /// <summary>None on cards that have no room for it.</summary>
    public Button? praiseButton;
    public Label? praiseText;
    /// <summary>Played when somebody praises the player.</summary>
    public Director? praisePlay;

    public string uid { get; private set; } = "";

    protected override void OnCreated()
    {
        base.OnCreated();
        praiseButton?.onClick += () => NetPraise.Instance.Praise(uid);
    }

    protected override void OnEnabled()
    {
        if (praiseButton) NetPraise.Instance?.OnPraiseSucceed += OnPraiseSucceed;
    }

    protected override void OnDisabled() => NetPraise.Instance?.OnPraiseSucceed -= OnPraiseSucceed;

    void OnPraiseSucceed(string source, string target)
    {
        if (target != uid) return;
        RefreshPraise();
        praisePlay?.Play();
    }

    void RefreshPraise()
    {
        if (NetPraise.Instance is not { } praise) return;
        var self = NetManager.Instance.AccUid;
        praiseButton?.interactable = uid != self && !praise.IsPraised(self, uid);
        praiseText?.text = $"{praise.GetBePraiseCount(uid)}";
    }
}
