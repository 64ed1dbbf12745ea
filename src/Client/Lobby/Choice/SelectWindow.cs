using Skarn.Net;

namespace Skarn.Client;

/// <summary>The room before its battle: players choose their heroes until all are ready or the time is up. It shows what the room says, not what was clicked.</summary>
public sealed class SelectWindow : Window
{
    readonly List<HeroCard> m_cards = [], m_skinCards = [];
    double m_endTime;
    int m_shownSeconds;

    /// <summary>Key of the hero with whom the program was told to play: nobody is asked then.</summary>
    public static string? startHero { get; set; }

    public Label title = null!, countDown = null!, heroName = null!, kind = null!, description = null!, readyText = null!;
    public HeroCard card = null!, skinCard = null!;
    public Button ready = null!;
    public Node mask = null!;

    // Not built yet: players see what the others choose.

    static NetBattleInfo Room => NetBattleInfo.Instance;

    protected override void OnInit()
    {
        ready.onClick += static () => Room.SendReady(Room.selfPlayerItemInRoom is not { ready: true });
        foreach (var role in HeroesToChoose())
        {
            var made = Add(card, m_cards);
            made.Show(role, RoleSelectManager.GetWornSkin(role));
            if (NetHeroInfo.Instance.HasHero(role)) made.button.onClick += () => Room.SendSelectHero(made.hero);
            else made.Lock();
        }
    }

    /// <summary>Those of the player come first.</summary>
    static int[] HeroesToChoose() =>
        RoleTypeDatabase.SortRoles([.. RoleConfigDatabase.roles.Where(static role => role.isOpen).Select(static role => role.roleIndex).Order()]);

    static HeroCard Add(HeroCard card, List<HeroCard> cards)
    {
        var made = card.Node.Clone(card.Node.Parent).Get<HeroCard>()!;
        made.Node.Active = true;
        cards.Add(made);
        return made;
    }

    protected override void OnShow()
    {
        Room.onBattleStateChanged += OnBattleStateChanged;
        Room.onSelectHeroEvent += OnSelect;
        Room.onSelectSkinEvent += OnSelect;
        Room.onReadyFightEvent += OnReady;
        ShowReady(Room.selfPlayerItemInRoom is { ready: true });
        Room.ApplyRefresh();

        var role = RoleSelectManager.roleIndex;
        // At home players may look at heroes that they do not own. With whom the program was told to play is the server's to decide.
        if (startHero == null && !NetHeroInfo.Instance.HasHero(role)) role = HeroesToChoose().FirstOrDefault(NetHeroInfo.Instance.HasHero, role);
        Room.SendSelectHero(role);
        // The hero comes in its usual skin; in the last battle the player may have chosen another.
        if (RoleSelectManager.skinIndex is >= 1 and var skin && skin != RoleSelectManager.GetWornSkin(role)) Room.SendSelectSkin(skin);
        if (startHero != null) Room.SendReady(true);
        SelectJewelWindow.Open();
    }

    protected override void OnClose()
    {
        Room.onBattleStateChanged -= OnBattleStateChanged;
        Room.onSelectHeroEvent -= OnSelect;
        Room.onSelectSkinEvent -= OnSelect;
        Room.onReadyFightEvent -= OnReady;
        RoleShowManager.ClearShowRole();
        WindowDatabase.CloseWindow<SelectJewelWindow>();
    }

    void OnBattleStateChanged(BattleState oldState, BattleState newState)
    {
        if (Room.battleRoomInfo is not { } room) return;
        var isChoosing = newState == BattleState.selectHero;
        title.text = TextManager.GetText(isChoosing ? "ChooseHero" : "BattleBegins");
        ready.Node.Active = isChoosing;
        mask.Active = !isChoosing;
        m_endTime = Time.Now + (isChoosing ? room.selectHeroTime : room.selectSkinTime);
        m_shownSeconds = -1;
    }

    void OnSelect(string uid, int role, int skin)
    {
        if (uid != NetManager.Instance.AccUid) return;
        // The room repeats itself, and nobody is glad twice of the same choice.
        // Left of the middle, or the list would hide half of him.
        if (RoleShowManager.asked != (role, skin, 1)) RoleShowManager.CreateShowRole(role, skin, 1);
        heroName.text = RoleNameDatabase.GetRoleSkinName(role, skin);
        kind.text = TextManager.GetText(RoleConfigDatabase.GetRole(role)?.roleType ?? "");
        description.text = TextManager.GetText(RoleConfigDatabase.GetRole(role)?.description ?? "");
        foreach (var each in m_cards) each.SetChosen(each.hero == role);
        ShowSkins(role, skin);
    }

    void ShowSkins(int role, int chosen)
    {
        var skins = RoleSkinDatabase.GetSortSkins(role).Where(skin => NetHeroInfo.Instance.HasSkin(role, skin)).ToArray();
        while (m_skinCards.Count < skins.Length)
        {
            var made = Add(skinCard, m_skinCards);
            made.button.onClick += () => Room.SendSelectSkin(made.skin);
        }
        for (var i = 0; i < m_skinCards.Count; i++)
        {
            m_skinCards[i].Node.Active = i < skins.Length;
            if (i >= skins.Length) continue;
            m_skinCards[i].Show(role, skins[i]);
            m_skinCards[i].SetChosen(skins[i] == chosen);
        }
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
