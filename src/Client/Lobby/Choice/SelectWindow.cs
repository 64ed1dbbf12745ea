using Skarn.Net;

namespace Skarn.Client;

/// <summary>The room before its battle: players choose their heroes until all are ready or the time is up. It shows what the room says, not what was clicked.</summary>
public sealed class SelectWindow : Window
{
    readonly List<HeroCard> m_cards = [];
    double m_endTime;
    int m_shownSeconds;

    /// <summary>Key of the hero with whom the program was told to play: nobody is asked then.</summary>
    public static string? startHero { get; set; }

    public Label title = null!, countDown = null!, heroName = null!, description = null!, readyText = null!;
    public Image hero = null!;
    public HeroCard card = null!;
    public Button ready = null!;
    public Node heroes = null!;

    // Not built yet: players choose among the skins of their hero, and see what the others choose.

    static NetBattleInfo Room => NetBattleInfo.Instance;

    protected override void OnInit()
    {
        ready.onClick += static () => Room.SendReady(Room.selfPlayerItemInRoom is not { ready: true });
        foreach (var role in RoleConfigDatabase.roles.Where(static role => NetHeroInfo.Instance.HasHero(role.roleIndex)).OrderBy(static role => role.roleIndex))
        {
            var made = card.Node.Clone(card.Node.Parent).Get<HeroCard>()!;
            made.Show(role.roleIndex, WornSkin(role.roleIndex));
            made.button.onClick += () => Choose(made.hero);
            made.Node.Active = true;
            m_cards.Add(made);
        }
    }

    static int WornSkin(int role) => Math.Max(1, NetHeroInfo.Instance.GetDefaultSkin(role));

    static void Choose(int role)
    {
        Room.SendSelectHero(role);
        var skin = WornSkin(role);
        if (NetHeroInfo.Instance.HasHero(role) && NetHeroInfo.Instance.HasSkin(role, skin)) Room.SendSelectSkin(skin);
    }

    protected override void OnShow()
    {
        Room.onBattleStateChanged += OnBattleStateChanged;
        Room.onSelectHeroEvent += OnSelect;
        Room.onSelectSkinEvent += OnSelect;
        Room.onReadyFightEvent += OnReady;
        ShowReady(Room.selfPlayerItemInRoom is { ready: true });
        Room.ApplyRefresh();

        var start = startHero == null ? 0 : RoleKeyIndexDatabase.GetRoleIndex(startHero);
        if (startHero != null && start == 0) Logger.Warning($"There is no hero '{startHero}'");
        Choose(start != 0 ? start : RoleSelectManager.roleIndex);
        if (start != 0) Room.SendReady(true);
    }

    protected override void OnClose()
    {
        Room.onBattleStateChanged -= OnBattleStateChanged;
        Room.onSelectHeroEvent -= OnSelect;
        Room.onSelectSkinEvent -= OnSelect;
        Room.onReadyFightEvent -= OnReady;
    }

    void OnBattleStateChanged(BattleState oldState, BattleState newState)
    {
        if (Room.battleRoomInfo is not { } room) return;
        var isChoosing = newState == BattleState.selectHero;
        title.text = TextManager.GetText(isChoosing ? "ChooseHero" : "BattleBegins");
        heroes.Active = ready.Node.Active = isChoosing;
        m_endTime = Time.Now + (isChoosing ? room.selectHeroTime : room.selectSkinTime);
        m_shownSeconds = -1;
    }

    void OnSelect(string uid, int role, int skin)
    {
        if (uid != NetManager.Instance.AccUid) return;
        hero.sprite = RoleIconDatabase.GetBodyIcon(role, skin);
        heroName.text = RoleNameDatabase.GetRoleSkinName(role, skin);
        description.text = TextManager.GetText(RoleConfigDatabase.GetRole(role)?.description ?? "");
        foreach (var each in m_cards) each.SetChosen(each.hero == role);
    }

    void OnReady(string uid, bool isReady)
    {
        if (uid == NetManager.Instance.AccUid) ShowReady(isReady);
    }

    void ShowReady(bool isReady) => readyText.text = TextManager.GetText(isReady ? "NotReady" : "Ready");

    protected override void OnFrame()
    {
        var seconds = (int)Math.Ceiling(Math.Max(0, m_endTime - Time.Now));
        if (seconds == m_shownSeconds) return;
        m_shownSeconds = seconds;
        countDown.text = $"{seconds / 60:00}:{seconds % 60:00}";
    }
}
