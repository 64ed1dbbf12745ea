using Skarn.Net;

namespace Skarn.Client;

/// <summary>The room before its battle: players choose their heroes until all are ready or the time is up. It shows what the room says, not what was clicked.</summary>
public sealed class SelectWindow : Window
{
    public enum FightBtnState { CanCelFightClick, CanReady, CancelReady, CanCelSelectClick }

    const int HeroPage = 0, SkinPage = 1;
    /// <summary>Between those who play along and the list, which would hide half of a hero in the middle.</summary>
    const int StageEntry = 2;
    /// <summary>Seconds. A room that has not accepted a hero by then has refused him: it does not say so.</summary>
    const float AnswerTime = 1;

    static readonly (bool CanClick, string Caption, bool IsSettled, string Title)[] Looks =      // by FightBtnState
    [
        (false, "startFight",  false, "ChooseHero"),
        (true,  "startFight",  false, "ChooseHero"),
        (true,  "cancelFight", true,  "WaitForOthers"),
        (false, "cancelFight", true,  "BattleBegins"),
    ];

    readonly OrderedDictionary<int, SkinIconInfo> roleIconInfos = [];
    int lastSelectRoleIndex = -1;
    float curSelectCountDown, m_untilRefused;
    int m_shownSeconds = -1;

    /// <summary>Key of the hero with whom the program was told to play: nobody is asked then.</summary>
    public static string? startHero { get; set; }

    public CardList roleIconList = null!;
    public HeroGlance heroGlance = null!;
    public Label title = null!, timeText = null!;
    /// <summary>Of the time, while heroes and while skins are chosen.</summary>
    public Color normalText = Color.White, remindText = new(1, 0, 0);
    public Button fightBtn = null!;
    public Label fightBtnText = null!;
    public Image btnImage = null!;
    /// <summary>Round the caption, for each face of the button.</summary>
    public Color[] captionOutlines = [.. Enumerable.Repeat(Color.Black, Looks.Length)];
    public PageControl pageControl = null!;
    public Button settingButton = null!;
    public Node chatFrame = null!;
    public SimpleChatContent chatContent = null!;
    public Node cantSelectRoleMask = null!;

    static NetBattleInfo Room => NetBattleInfo.Instance;

    protected override void OnInit()
    {
        settingButton.onClick += WindowDatabase.SwitchShowCloseWindow<SettingWindow>;
        chatContent.onClick += static () =>
            WindowDatabase.ShowWindow<ChatWindow>(static chat => chat.Show([NetChatInfo.ShowCategoryType.team], NetChatInfo.ShowCategoryType.team));
        fightBtn.onClick += static () => Room.SendReady(Room.selfPlayerItemInRoom is not { ready: true });
        // Skins are those of the hero whom the room knows, even if a later click was too fast for it.
        pageControl.onOpen += static page =>
        {
            if (page == SkinPage) Room.SureSelect();
        };
    }

    protected override void OnShow()
    {
        // What somebody had chosen before his connection broke stands.
        if (Room.selfPlayerItemInRoom is { hero: >= 0 }) Room.SureSelect();
        else ChooseHeroOfLobby();
        RoleSelectManager.roleSelectChanged += OnSelectRole;
        SelectJewelWindow.Open();
        ShowSelectedRoleIconWindow.Open();
        Room.onBattleStateChanged += OnBattleStateChanged;
        Room.onSelectHeroEvent += OnSelectHeroCard;
        Room.onSelectSkinEvent += OnSelectSkin;
        Room.onReadyFightEvent += OnRedyFight;

        ShowHeroCard();
        Room.ApplyRefresh();
        RefreshButtonAndRole();
        if (Room.selfPlayerItemInRoom is { ready: true }) pageControl.CurrentPage = SkinPage;
        chatFrame.Active = Room.battleRoomInfo is { groups: > 1 };
        if (chatFrame.Active) chatContent.Init();
        if (startHero != null) Room.SendReady(true);
    }

    /// <summary>Whether he can be had is the server's to decide: it also lends heroes.</summary>
    void ChooseHeroOfLobby()
    {
        var hero = RoleSelectManager.roleIndex;
        var skin = RoleSelectManager.skinIndex is >= 1 and var chosen ? chosen : RoleSelectManager.GetWornSkin(hero);
        Room.SendSelectHero(hero);
        OnSelectRole(hero, skin);
        RoleSelectManager.SelectRole(hero, skin);
        m_untilRefused = AnswerTime;
    }

    void ChooseOwnHero()
    {
        if (roleIconInfos.Values.FirstOrDefault(static hero => hero.enable) is not { } own) return;
        ClickHeroCard(own);
        if (startHero != null) Room.SendReady(true);
    }

    protected override void OnClose()
    {
        RoleSelectManager.roleSelectChanged -= OnSelectRole;
        if (Room is { } room)
        {
            room.onBattleStateChanged -= OnBattleStateChanged;
            room.onSelectHeroEvent -= OnSelectHeroCard;
            room.onSelectSkinEvent -= OnSelectSkin;
            room.onReadyFightEvent -= OnRedyFight;
            // Skins that the player has only looked at do not follow him home.
            if (Application.IsRunning) room.SureSelect();
        }
        RoleShowManager.ClearShowRole();
        chatContent.Shut();
        WindowDatabase.CloseWindow<SelectJewelWindow>();
        WindowDatabase.CloseWindow<ShowSelectedRoleIconWindow>();
    }

    // ---- heroes

    void ShowHeroCard()
    {
        foreach (var role in SortAllRoleIndexs())
        {
            if (roleIconInfos.ContainsKey(role)) continue;
            var info = new SkinIconInfo { roleIndex = role, skinIndex = RoleSelectManager.GetWornSkin(role), enable = UtilFunc.HasHero(role) };
            info.onClick += ClickHeroCard;
            roleIconInfos[role] = info;
        }
        roleIconList.Refresh(roleIconInfos.Values.ToArray());
    }

    /// <summary>Without a table of their classes all heroes can be chosen, by their numbers.</summary>
    static int[] SortAllRoleIndexs() => RoleTypeDatabase.SortAllRoleIndexs() is { Length: > 0 } order
        ? order : RoleTypeDatabase.SortRoles([.. RoleConfigDatabase.roles.Select(static role => role.roleIndex).Order()]);

    static void ClickHeroCard(BaseCardData card)
    {
        var info = (SkinIconInfo)card;
        if (!info.enable)
        {
            PopInfoWindow.ShowInfo(TextManager.GetText(RoleConfigDatabase.GetRole(info.roleIndex)?.getDesc ?? ""));
            return;
        }
        RoleSelectManager.SelectRole(info.roleIndex, info.skinIndex);
        Room.SendSelectHero(info.roleIndex);
    }

    static void OnSelectRole(int hero, int skin)
    {
        if (UtilFunc.HasHero(hero) && UtilFunc.HasSkin(hero, skin)) Room.SendSelectSkin(skin);
    }

    // ---- what the room says

    void OnSelectHeroCard(string uid, int hero, int skin)
    {
        if (uid != NetManager.Instance.AccUid) return;
        ChangeFightBtnState(FightBtnState.CanReady);
        ShowRole(hero, Math.Max(1, skin));
    }

    void Mark(int hero, bool selected)
    {
        if (!roleIconInfos.TryGetValue(hero, out var info)) return;
        info.selected = selected;
        info.SetDirt();
    }

    void OnSelectSkin(string uid, int hero, int skin)
    {
        if (uid == NetManager.Instance.AccUid) ShowRole(hero, skin);
    }

    void ShowRole(int hero, int skin)
    {
        if (lastSelectRoleIndex != hero)
        {
            Mark(lastSelectRoleIndex, false);
            Mark(hero, true);
            lastSelectRoleIndex = hero;
        }
        heroGlance.Show(hero, skin);
        // The room repeats itself, and nobody is glad twice of the same choice.
        if (RoleShowManager.asked != (hero, skin, StageEntry)) RoleShowManager.CreateShowRole(hero, skin, StageEntry);
    }

    void OnRedyFight(string uid, bool ready)
    {
        if (uid != NetManager.Instance.AccUid) return;
        pageControl.CurrentPage = ready ? SkinPage : HeroPage;
        ChangeFightBtnState(ready ? FightBtnState.CancelReady : FightBtnState.CanReady);
    }

    void OnBattleStateChanged(BattleState oldState, BattleState newState)
    {
        if (Room.battleRoomInfo is not { } room) return;
        switch (newState)
        {
            case BattleState.selectHero:
                (curSelectCountDown, timeText.color) = (room.selectHeroTime, normalText);
                break;
            case BattleState.selectSkin:
                (curSelectCountDown, timeText.color) = (room.selectSkinTime, remindText);
                ChangeFightBtnState(FightBtnState.CanCelSelectClick);
                break;
        }
    }

    void RefreshButtonAndRole()
    {
        if (Room.battleState == BattleState.selectSkin) ChangeFightBtnState(FightBtnState.CanCelSelectClick);
        if (Room.battleState != BattleState.selectHero) return;
        ChangeFightBtnState(Room.selfPlayerItemInRoom switch
        {
            { ready: true } => FightBtnState.CancelReady,
            { hero: >= 0 } => FightBtnState.CanReady,
            _ => FightBtnState.CanCelFightClick,
        });
    }

    void ChangeFightBtnState(FightBtnState state)
    {
        var look = Looks[(int)state];
        fightBtn.interactable = look.CanClick;
        btnImage.sprite = SpriteDatabase.current.GetSprite("FightBtn", (int)state);
        fightBtnText.text = TextManager.GetText(look.Caption);
        fightBtnText.outlineColor = captionOutlines[(int)state];
        cantSelectRoleMask.Active = look.IsSettled;
        title.text = TextManager.GetText(look.Title);
    }

    protected override void OnFrame()
    {
        if (m_untilRefused > 0 && (m_untilRefused -= Time.Delta) <= 0 && Room.selfPlayerItemInRoom is { hero: < 0 }) ChooseOwnHero();
        curSelectCountDown = Math.Max(0, curSelectCountDown - Time.Delta);
        var seconds = (int)curSelectCountDown;
        if (seconds == m_shownSeconds) return;
        m_shownSeconds = seconds;
        // The second that is running counts: it never says 00:00.
        timeText.text = $"{seconds % 3600 / 60:D2}:{seconds % 60 + 1:D2}";
    }
}
