namespace Crownmere;

/// <summary>
/// The tavern: lots bring heroes, soul stones and supplies, for letters to friends, for sealed calls or, while they shine, from the stars.
/// </summary>
public sealed partial class UIPubLottery : XUI
{
    const string Friends = "FRIEND";

    static readonly int[] numArr = [10, 50, 100];

    /// <summary>Opens on the left; what the player can't have now is left out.</summary>
    static readonly Room[] s_rooms =
    [
        new(LOTTERYTYPE.ADVANCED, "advancedBtn", "zhaomu_gaoji", "pub_senior", [3, 4, 7, 8], "image_gaojizhaomu", "pub_tips5",
            "image_jianglijin",
            "advanced", ["publotter.advance.one", "publotter.advance.ten"]),
        new(LOTTERYTYPE.MYTHIC, "mythBtn", "zhaomu_shenhua", "epicRe", [9, 10, 11, 12], "image_shenhuachoujiang", "mustGetHero",
            "image_jianglijin",
            "mythic", ["publotter.mythicHero", "publotter.mythic.one"]),
        new(LOTTERYTYPE.FRIEND, "friendBtn", "zhaomu_youqing", "word_FriendPoint_Recruit", [1, 2, 5, 6], "image_youqingzhaomu",
            "FriendPoint_tips1",
            "image_jiangliyin", "common", ["publotter.friend.one", "publotter.friend.ten"]),
    ];

    JsonTree m_data = JsonTree.Empty;
    string m_tab = "";
    int m_selectNum = numArr[0];

    public UIPubLottery() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public enum LOTTERYTYPE { None = -1, FRIEND, ADVANCED, MYTHIC }

    /// <summary>A kind of draw with a tab of its own.</summary>
    /// <param name="Draws">The rows of the table "f_hero_call" for a single draw and for each of <see cref="numArr"/>.</param>
    /// <param name="Prizes">The name by which the list of prizes knows it.</param>
    sealed record Room(LOTTERYTYPE Type, string Tab, string Sign, string Title, int[] Draws, string Picture, string Promise, string Chest,
        string Prizes, string[] Dots);

    Room Here => Array.Find(s_rooms, room => room.Tab == m_tab) ?? s_rooms[0];

    /// <summary>Those that the player can enter now.</summary>
    Room[] Rooms => Array.FindAll(s_rooms, room => room.Type != LOTTERYTYPE.MYTHIC || Call.CheckMythicHeroState(out _));

    bool IsOpen => IsRoomOpen(Here.Type);

    /// <summary>How often the player can still draw at once. The stars have so many draws for a day.</summary>
    int[] Numbers => Array.FindAll(numArr, number => Here.Type != LOTTERYTYPE.MYTHIC || Call.CheckMythicRecruitNum(number));

    /// <summary>The next single draw costs nothing.</summary>
    bool IsFree => TavernPurse.IsFree(Here.Draws[0], m_data);

    /// <summary>At this point of the guide the player shall draw ten lots at once. Nobody else is kept from his free draw.</summary>
    bool IsOnceHeld => GuideManager.IsGuiding &&
        Here.Type == LOTTERYTYPE.ADVANCED && City.GetBuildByIdu("1")?.GetInt("build_lv") == 5 && Bag.GetItemCount(GetItemId()) >= 10;

    public static bool IsRoomOpen(LOTTERYTYPE room) => room != LOTTERYTYPE.FRIEND || CheckFriendIsOpen(false);

    public static void Show() => Show(LOTTERYTYPE.ADVANCED);

    public static void Show(LOTTERYTYPE lotteryType) => Tavern.ViewLottery(view =>
    {
        view["lotteryType"] = (int)lotteryType;
        UIMgr.instance.ShowUI("PubLotteryUI", view);
    });

    public override void OnStart()
    {
        xButton("rewardBox").SetListener(_ => UIPubLotteryRewards.Show(Here.Prizes, Here.Type == LOTTERYTYPE.MYTHIC ? m_data : null));
        xButton("OnceBtn").SetListener(_ => Draw(1));
        xButton("TenBtn").SetListener(_ => Draw(m_selectNum));
        xButton("BoxClose").SetListener(_ => xSubObject("BoxInfo").SetActive(false));
        Chooser.Init(xSubObject("SelectNumBtn"), new(this, _ => ShowNumbers()));
        RefreshOn("bagView.item_list", "user_info.score");
        RenewOn(UpdateUI, NewDay);
        Guide.SetEventListener("publotter", this, UpdateRedPoint);
        PlayerEvents.SetEventListener("Show_Close_Pub_Arrow", this, ShowCloseArrow);
        GuideActionManager.ForceAddClickRect("btn_tavern_close", xSubObject("Close"));
    }

    public override void OnShow(XEvent e)
    {
        WeakGuideManager.lastLotteryType = -1;
        m_data = e.ps;
        UpdateToggle((LOTTERYTYPE)e.ps.GetInt("lotteryType", (int)LOTTERYTYPE.ADVANCED));
        if (TaskManager.instance.waitTask is { type: TASK_SUB_TYPE.HERO_NUM })
            ArrowManager.ShowArrowAtObj(xSubObject("OnceBtn"));
        GuideManager.Tell("EnterView", uiName);
        GuideActionManager.ForceAddClickRect("btn_tavern_diamond_ten", xSubObject("TenBtn"));
        GuideManager.Tell("RegisteredControl", "btn_tavern_diamond_ten");
    }

    public override void OnClose(XEvent e)
    {
        GuideManager.Tell("ExitView", uiName);
        WeakGuideManager.lastLotteryType = -1;
        UIMgr.instance.OnEvent("HeroRaiseUI", "RefreshView");
    }

    /// <summary>Asks the server how things stand after a draw.</summary>
    public void UpdateUI() => Tavern.ViewLottery(view =>
    {
        m_data = view;
        if (!IsActive())
            return;
        // The stars may have begun to call meanwhile. When they fall silent, the page says so itself.
        if (Rooms.Length > Tabs.ToggleItems.Count)
            UpdateToggle(Here.Type);
        else
            UpdateLottery();
    });

    protected override void Refresh() => UpdateLottery();

    void UpdateToggle(LOTTERYTYPE type)
    {
        var rooms = Rooms;
        xWidget<XList>("toggleList").Fill(rooms, static (tab, room) =>
        {
            tab.Name = room.Tab;
            tab.GetWidget<Sprite>("Sprite").SetSpriteName(room.Sign);
            tab.GetWidget<Label>("Label").SetText(Localization.Get(room.Title));
        });
        Tabs.Init(OnToggle);
        m_tab = "";
        Tabs.SetTab((Array.Find(rooms, room => room.Type == type) ?? rooms[0]).Tab);
    }

    void OnToggle(string tabName)
    {
        if (tabName == m_tab)
            return;
        (m_tab, m_selectNum) = (tabName, numArr[0]);
        xSubObject("BoxInfo").SetActive(false);
        UpdateLottery();
    }

    /// <summary>Shows the whole room.</summary>
    void UpdateLottery()
    {
        TavernPurse.Show(xWidget<XTopResInfo>("TopResInfo"), Call.CheckMythicHeroState(out _));
        xWidget<Sprite>("LotteryBg").SetSpriteName(Here.Picture);
        xSubObject("rewardBox").GetWidget<Sprite>("chest").SetSpriteName(Here.Chest);
        xLabel("LabReward").SetText(Localization.Get(Here.Promise));
        ShowGuest();
        ShowOnce();
        ShowTen();
        UpdateMythicHeroHeadIcon();
        UpdateMythicHeroTime();
        UpdateMythicBoxBtn();
        UpdateRedPoint(XEvent.Empty);
    }

    /// <summary>The hero whom the player may hope for most of all stands in the room.</summary>
    void ShowGuest()
    {
        var stone = Here.Type == LOTTERYTYPE.MYTHIC ? Call.GetHeroStoneId()
            : DrawPrizes.Of(Here.Prizes, null).Select(static prize => prize.Item)
                .FirstOrDefault(static item => HeroController.GetHeroCfgByStoneId(item) is not null);
        var hero = HeroController.GetHeroCfgByStoneId(stone ?? "") ?? JsonTree.Empty;
        xWidget<XModelPreviewer>("guest").PreviewModel(hero.GetString("res_path"), hero.GetFloat("scale", 1));
    }

    void ShowOnce()
    {
        var button = xSubObject("OnceBtn");
        button.GetWidget<Label>("onceDesc").SetText(Localization.Get("pub_one"));
        xButton("OnceBtn").IsEnabled = !IsOnceHeld;
        ShowPrice(button, 0, IsOpen && !IsOnceHeld, IsFree);
    }

    void ShowTen()
    {
        var button = xSubObject("TenBtn");
        var numbers = Numbers;
        var isShown = numbers.Length > 0;
        m_selectNum = numbers.LastOrDefault(number => number <= m_selectNum, numArr[0]);
        var count = Localization.Get("pub_ten", m_selectNum);
        button.GetWidget<Label>("tenDesc").SetText(count);
        xLabel("chosen").SetText(count);
        ShowPrice(button, Array.IndexOf(numArr, m_selectNum) + 1, IsOpen, false);
        button.SetActive(isShown);
        xSubObject("SelectNumBtn").SetActive(isShown);
        var once = xSubObject("OnceBtn");
        once.LocalPosition = once.LocalPosition with { X = isShown ? -150 : 0 };
    }

    /// <summary>What a draw costs, or the lock before it.</summary>
    void ShowPrice(GameObject button, int draw, bool isOpen, bool isFree)
    {
        var price = button.GetComponent<PriceTag>()!;
        if (isOpen)
            price.Show(GetItemId(), isFree ? 0 : PriceOf(Here.Draws[draw]));
        else
            price.Hide();
        button.GetElement("lock").SetActive(!isOpen);
    }

    void ShowNumbers()
    {
        xWidget<XList>("SelectNumList").Fill(Numbers, (row, number) =>
        {
            row.GetElement("selected").SetActive(number == m_selectNum);
            row.GetWidget<Label>("name").SetText(Localization.Get("pub_ten", number));
            row.SetListener(_ =>
            {
                m_selectNum = number;
                ShowTen();
                Chooser.Close();
            });
        });
    }

    /// <summary>Draws lots if the player can pay for them, else says where he gets what he lacks.</summary>
    void Draw(int count)
    {
        var type = Here.Draws[Array.IndexOf(numArr, count) + 1];
        var missing = PriceOf(type) - Bag.GetItemCount(GetItemId());
        var isFree = count == 1 && IsFree;
        if (Here.Type == LOTTERYTYPE.FRIEND && !CheckFriendIsOpen(true))
            return;
        if (Here.Type == LOTTERYTYPE.MYTHIC && !Call.CheckMythicHeroState(out var closed))
            UIMgr.instance.ShowMessage(closed);
        else if (Here.Type == LOTTERYTYPE.MYTHIC && !isFree && !Call.CheckMythicRecruitNum(count))
            UIMgr.instance.ShowMessage("every_soldier_limit_cs");
        else if (missing <= 0 || isFree)
            Lottery(type);
        else if (Here.Type == LOTTERYTYPE.FRIEND)
            UIMgr.instance.ShowMessage("msg_FriendPoint_tips1");
        else if (Here.Type == LOTTERYTYPE.ADVANCED)
            UIBuyItems.ShowUI(GetItemId(), missing);
        else
            UIGetItem.Show("Item", GetItemId());
    }

    void Lottery(int type) => Tavern.Lottery(type, reply =>
    {
        UIShowLotteryRewards.Show(type, reply.GetSubJsonTree("reward") ?? new());
        UpdateUI();
    });

    static bool CheckFriendIsOpen(bool show_message)
    {
        var isOpen = Features.CheckFeatureIsUnlock(Friends);
        if (!isOpen && show_message)
            UIMgr.instance.ShowMessage(Features.GetUnlockTip(Friends));
        return isOpen;
    }

    /// <summary>The open tab needs no dot: what waits there has one of its own.</summary>
    void UpdateRedPoint(XEvent e)
    {
        foreach (var tab in Tabs.ToggleItems)
            tab.ShowPoint(tab.Name != m_tab && Array.Find(s_rooms, room => room.Tab == tab.Name)!.Dots.Any(Guide.IsNeedHandle));
        var dot = Here.Type switch
        {
            LOTTERYTYPE.FRIEND => "publotter.friend.one",
            LOTTERYTYPE.MYTHIC => "publotter.mythic.one",
            _ => "publotter.advance.one",
        };
        xSubObject("one_point").SetActive(Guide.IsNeedHandle(dot) && !IsOnceHeld);
    }

    void ShowCloseArrow(XEvent e)
    {
        if (TaskManager.instance.waitTask is not { type: TASK_SUB_TYPE.HERO_NUM })
            return;
        ArrowManager.ShowArrowAtObj(xSubObject("Close"));
        TaskManager.instance.waitTask = null;
    }

    string GetItemId() => TavernPurse.CostOf(Here.Draws[0]).Item;

    static int PriceOf(int type) => TavernPurse.CostOf(type).Count;

    UICenterXListExtend Tabs => xWidget<UICenterXListExtend>("toggleInfo");

    XPopupPanel Chooser => xWidget<XPopupPanel>("SelectNumContainer");
}
