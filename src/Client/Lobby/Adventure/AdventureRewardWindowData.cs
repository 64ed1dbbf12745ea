/*
 * Holds the state behind the adventure window: the track of levels with their prizes, the two
 * purchase panels and the list of daily and weekly tasks. OnShow subscribes to the network events,
 * Refresh then builds everything from NetAdventure and AdventureDatabase, and later events renew
 * only their own part. Methods change fields first and then call SetChanged, upon which bound
 * controls read the new value through the getters. Input comes back through SetBool, GetAction and
 * the two callbacks handed to each reward item. OnClose must follow each OnShow to take the
 * handlers off again.
 */
using Skarn.Net;

namespace Skarn.Client;

public sealed class AdventureRewardWindowData(int itemSizeX) : BindableDataProvider
{
    readonly List<AdventureRewardItemData> m_Items = [];
    List<AdventureTaskData> m_Tasks = [];
    /// <summary>
    /// Positions are left edges along the track, in the same unit as itemSizeX. -1 means that no
    /// free prize waits, since 0 is the place of the first level.
    /// </summary>
    int m_TotalSize, m_CurPosition, m_FirstCanTakeRewardPosition = -1;

    /// <summary>From 0 to 1.</summary>
    float m_CurNormalizePosition;
    int m_Value, m_MinValue, m_MaxValue, m_Level, m_Season;
    bool m_HasVipPay, m_PayVipPanelShow, m_PayNextPanelShow, m_ShowReward = true, m_ShowTask;

    /// <summary>The server has not answered yet: another press would pay again.</summary>
    bool m_IsPaying;
    Routine? m_TaskRefresh;

    /// <summary>How much of the track is seen at once.</summary>
    public float visibleSizeX { get; set; }

    static NetAdventure Adventure => NetAdventure.Instance;

    static AdventureDatabase? Table => AdventureDatabase.current;

    public void OnShow()
    {
        Adventure.OnSeasonChanged += Refresh;
        Adventure.OnVipChanged += RefreshVip;
        Adventure.OnAdventureValueChanged += RefreshValue;
        NetTaskInfo.Instance.onChanged += OnTaskChanged;
    }

    /// <summary>
    /// Mirrors OnShow handler by handler. One left behind would keep this object alive and run
    /// twice after the next OnShow. An instance that is null by now is skipped.
    /// </summary>
    public void OnClose()
    {
        Adventure?.OnSeasonChanged -= Refresh;
        Adventure?.OnVipChanged -= RefreshVip;
        Adventure?.OnAdventureValueChanged -= RefreshValue;
        NetTaskInfo.Instance?.onChanged -= OnTaskChanged;
    }

    /// <summary>A second has passed.</summary>
    public void Update()
    {
        SetChanged("LeftTime");
        // The countdowns of tasks are renewed only while their tab is shown, so up to a second may
        // pass after switching before they move.
        if (m_ShowTask) m_Tasks.ForEach(static task => task.Update());
    }

    /// <summary>
    /// The fields come first because the reward items are made with m_Value, and ValueText needs
    /// the range that RefreshRewardItems sets through ShowLevel.
    /// </summary>
    public void Refresh()
    {
        (m_Value, m_HasVipPay, m_Season) = (Adventure.adventureValue, Adventure.vip, Adventure.season);
        RefreshRewardItems();
        RefreshTasks();
        foreach (var key in (string[])["Value", "ValueText", "HasVipPay", "SeasonName", "LeftTime"]) SetChanged(key);
    }

    // ---- the way and its prizes

    public void RefreshRewardItems()
    {
        m_Items.Clear();
        foreach (var (level, item) in (Table?.levelInfo.items ?? []).Index()) m_Items.Add(new(level, item, m_Value, itemSizeX, OpenNextPay, OnGetRewardAction));
        m_TotalSize = m_Items.Count * itemSizeX;
        (m_CurPosition, m_FirstCanTakeRewardPosition) = (0, -1);
        for (var i = 0; i + 1 < m_Items.Count; i++)
        {
            // A level ends where the next one begins, so the last has no end of its own. That is
            // why the loop stops one short and the last item is looked at separately below.
            m_Items[i].MaxValue = m_Items[i + 1].MinValue;
            // This has to stand before Pass: until then m_CurPosition may still be the left edge
            // of this very item, and afterwards it may be that of the next.
            if (m_FirstCanTakeRewardPosition < 0 && m_Items[i].IsCanTakeFreeReward()) m_FirstCanTakeRewardPosition = m_CurPosition;
            Pass(m_Items[i]);
        }
        if (m_FirstCanTakeRewardPosition < 0 && m_Items is [.., var last] && last.IsCanTakeFreeReward()) m_FirstCanTakeRewardPosition = m_TotalSize - last.size;
        SetChanged("Items");
        ShowLevel();
        UpdateCurNormalizePosition();
    }

    /// <summary>The track goes to the new level, even if a prize waits before it.</summary>
    public void RefreshValue()
    {
        m_Value = Adventure.adventureValue;
        (m_CurPosition, m_FirstCanTakeRewardPosition) = (0, -1);
        foreach (var item in m_Items)
        {
            item.SetValue(m_Value);
            // Beyond the last one there is nowhere to go.
            if (item.MaxValue > 0) Pass(item);
        }
        ShowLevel();
        SetChanged("Value");
        SetChanged("ValueText");
        UpdateCurNormalizePosition();
        // It was about the former level.
        ShowNextPay(false);
    }

    /// <summary>
    /// Moves the position on by one item if the value lies beyond its end. With items 320 wide that
    /// begin at 0, 100 and 300, a value of 150 passes the first alone and gives 320. A value of
    /// exactly 100 does not pass it yet. MaxValue must be set before.
    /// </summary>
    void Pass(AdventureRewardItemData item)
    {
        if (item.MaxValue < m_Value) m_CurPosition += item.size;
    }

    /// <summary>
    /// Without a table the level is 0 and both bounds equal the value, so that ValueText reads
    /// "0/0".
    /// </summary>
    void ShowLevel()
    {
        (m_Level, m_MinValue, m_MaxValue) = Table?.GetRange(m_Value) ?? (0, m_Value, m_Value);
        foreach (var key in (string[])["Level", "MinValue", "MaxValue"]) SetChanged(key);
    }

    void UpdateCurNormalizePosition()
    {
        // A waiting free prize goes before the player's own level. With 10 items of 320 and 1200
        // visible, the track can move by 2000, so position 640 becomes 0.32. A track that fits as
        // a whole stays at 0, which also keeps the divisor above zero.
        var position = m_FirstCanTakeRewardPosition >= 0 ? m_FirstCanTakeRewardPosition : m_CurPosition;
        // At 1 the track's end is seen, not left behind.
        m_CurNormalizePosition = m_TotalSize > visibleSizeX ? Math.Clamp(position / (m_TotalSize - visibleSizeX), 0, 1) : 0;
        SetChanged("CurNormalizePosition");
    }

    /// <summary>
    /// Has the paid prizes announce their state anew, then closes the purchase panel, which also
    /// ends the wait in m_IsPaying.
    /// </summary>
    public void RefreshVip()
    {
        foreach (var item in m_Items) item.SetRewardStateChanged(isVip: true);
        m_HasVipPay = Adventure.vip;
        SetChanged("HasVipPay");
        ShowVipPay(false);
    }

    /// <summary>
    /// The id is the level and a flag for the paid row: "3,1" is the paid prize of level 3, "3,0"
    /// the free one. Ids without two whole numbers in front are ignored, as are prizes in a state
    /// other than the two below.
    /// </summary>
    public void OnGetRewardAction(string id)
    {
        if (id.Split(',') is not [var first, var second, ..] || !int.TryParse(first, out var level) || !int.TryParse(second, out var paid)) return;
        var isVip = paid > 0;
        switch (Adventure.GetRewardState(level, isVip))
        {
            case NetAdventure.RewardStateLock:
                PopInfoWindow.ShowInfo(TextManager.GetText("AdventureLockRewardTip"));
                break;
            case NetAdventure.RewardStateCanGet:
                // The item is looked up only when the answer arrives, because RefreshRewardItems
                // may have replaced the whole list by then. If the level is gone, nothing happens.
                Adventure.GetReward(level, isVip, _ => m_Items.Find(item => item.level == level)?.SetRewardStateChanged(isVip));
                break;
        }
    }

    // ---- what can be bought

    void ShowVipPay(bool isShown)
    {
        (m_PayVipPanelShow, m_IsPaying) = (isShown, false);
        foreach (var key in (string[])["PayVipPanelShow", "CostVipIcon", "CostVipValue"]) SetChanged(key);
    }

    void OpenNextPay() => ShowNextPay(true);

    void ShowNextPay(bool isShown)
    {
        (m_PayNextPanelShow, m_IsPaying) = (isShown, false);
        foreach (var key in (string[])["PayNextPanelShow", "PayNextTip", "CostNextIcon", "CostNextValue"]) SetChanged(key);
    }

    /// <summary>
    /// Shared by both purchases: buy sends the request, and show closes the panel that belongs to
    /// it. The answer closes the panel whatever it says, and show(false) clears m_IsPaying, so the
    /// next purchase can start.
    /// </summary>
    void Pay(Action<Action<bool>?> buy, Action<bool> show)
    {
        if (m_IsPaying) return;
        m_IsPaying = true;
        buy(_ => show(false));
    }

    // ---- tasks

    public void RefreshTasks()
    {
        // "is day or week" is a single pattern, so the test for submitted tasks holds for both
        // kinds. Tasks with another refresh type are left out.
        var tasks = NetTaskInfo.Instance.GetItemsByFilter(static row =>
            (NetTaskInfo.TaskState)row.GetInt8((int)RecTaskColumn.state) != NetTaskInfo.TaskState.submitted
            && (NetTaskInfo.RefreshType)row.GetInt8((int)RecTaskColumn.refreshType) is NetTaskInfo.RefreshType.day or NetTaskInfo.RefreshType.week);
        m_Tasks = tasks.ConvertAll(static task => new AdventureTaskData(task));
        SetChanged("Tasks");
    }

    /// <summary>A battle changes many at once: they are shown anew together, a second after the last.</summary>
    public void OnTaskChanged()
    {
        CoroutineHandler.StopStaticCoroutine(m_TaskRefresh);
        m_TaskRefresh = CoroutineHandler.StartStaticCoroutine(RefreshTasksLater());
    }

    Steps RefreshTasksLater()
    {
        yield return Wait.Seconds(1);
        RefreshTasks();
    }

    /// <summary>
    /// Touches a single row, which reads the progress from its own task when the control asks. An
    /// id that is not in the list is ignored.
    /// </summary>
    public void OnNetTaskProgressChanged(int taskId, int progress) => m_Tasks.Find(task => task.taskId == taskId)?.SetChanged();

    // ---- values

    public override IEnumerable<IBindableDataProvider>? GetArrayData(string key) => key switch
    {
        "Items" => m_Items,
        "Tasks" => m_Tasks,
        _ => null,
    };

    public override int GetInt(string key) => key switch
    {
        "MinValue" => m_MinValue,
        "Value" => m_Value,
        "MaxValue" => m_MaxValue,
        _ => 0,
    };

    public override float GetFloat(string key) => key == "CurNormalizePosition" ? m_CurNormalizePosition : 0;

    /// <summary>
    /// Most texts are put together at each read, so a key must be announced after the fields it
    /// uses have changed. At value 150 in a range up to 300, PayNextTip speaks of 150 missing
    /// points.
    /// </summary>
    public override string GetString(string key) => key switch
    {
        // Beyond the last level there is nothing to count.
        "ValueText" => $"{Math.Min(m_Value, m_MaxValue) - m_MinValue}/{m_MaxValue - m_MinValue}",
        "Level" => $"{m_Level + 1}",
        "SeasonName" => Table?.GetSeasonTitle(m_Season) ?? "",
        "LeftTime" => TextManager.GetLeftTimeText("AdventureSeasonCountDown", Table?.GetSeasonEndTime(m_Season) ?? ""),
        "CostVipValue" => $"{Table?.buyVipCapitalAmount}",
        "CostNextValue" => $"{Table?.buyToNextLevelCapitalAmount}",
        "PayVipTip" => TextManager.GetText("AdventureBuyVip"),
        "PayNextTip" => TextManager.GetText("AdventureBuyNextLevel", m_MaxValue - m_Value),
        _ => "",
    };

    /// <summary>
    /// Without a table the guards fail and the icons fall through to null, where reading the
    /// currency would throw.
    /// </summary>
    public override Sprite? GetSprite(string key) => key switch
    {
        "CostVipIcon" when Table != null => SpriteDatabase.current.GetSprite("CapitalType", (int)Table.buyVipCapitalType),
        "CostNextIcon" when Table != null => SpriteDatabase.current.GetSprite("CapitalType", (int)Table.buyToNextLevelCapitalType),
        _ => null,
    };

    public override bool GetBool(string key) => key switch
    {
        "HasVipPay" => m_HasVipPay,
        "PayVipPanelShow" => m_PayVipPanelShow,
        "PayNextPanelShow" => m_PayNextPanelShow,
        "ShowReward" => m_ShowReward,
        "ShowTask" => m_ShowTask,
        _ => false,
    };

    /// <summary>
    /// Only the two tabs can be written. They are independent flags: turning one on does not turn
    /// the other off, so a switch of tabs takes a call for each.
    /// </summary>
    public override void SetBool(string key, bool value)
    {
        // The tabs answer to the announcement with the same value again.
        if (key is not ("ShowReward" or "ShowTask") || GetBool(key) == value) return;
        if (key == "ShowReward") m_ShowReward = value;
        else m_ShowTask = value;
        SetChanged("ShowReward");
        SetChanged("ShowTask");
    }

    public override BindAction? GetAction(string key) => key switch
    {
        "OpenVipPay" => _ => ShowVipPay(true),
        "CloseVipPay" => _ => ShowVipPay(false),
        "CloseNextPay" => _ => ShowNextPay(false),
        "PayVip" => _ => Pay(Adventure.BuyVip, ShowVipPay),
        "PayNext" => _ => Pay(Adventure.BuyValueToNextLevel, ShowNextPay),
        _ => null,
    };
}
