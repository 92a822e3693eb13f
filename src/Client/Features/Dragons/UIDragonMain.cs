/*
 * Shows the dragon and lets the player feed it by tapping or holding one button. Each bite is
 * first worked out here, on m_curLv, m_curExp and m_expItems, and Send then asks the server for
 * the level reached. A tap goes through OnTap and a hold through HoldOnUpLv, but both feed by
 * UpdateLvUpChange, which relies on CheckUpLv for the sums. Refresh replaces the local numbers
 * with the server's, except while a hold is ahead of them, and ShowTruth does so after a refusal.
 * The stage is emptied while one of the close-up screens is open and filled again by UIClose.
 */
namespace Crownmere;

/// <summary>The player's dragon. He feeds it here, level by level, and goes on to all else that makes it stronger.</summary>
public sealed class UIDragonMain : XUI
{
    const float lv_up_star_time = 0.5f, lv_up_once_time = 0.2f;
    const int Stars = 5;

    /// <summary>They show the dragon themselves.</summary>
    static readonly string[] s_closeUps = ["DragonModelUI", "DragonUpgradeUI"];

    /// <summary>How much food there is. Both run ahead of the server while the player holds the button.</summary>
    readonly JsonTree m_expItems = new();

    int m_curLv, m_curExp;
    /// <summary>
    /// m_wasHeld is set by the first bite of a hold and lasts until the next tap or press. m_isAway
    /// keeps Refresh from drawing the dragon behind a close-up.
    /// </summary>
    bool m_wasHeld, m_isAway;

    public UIDragonMain() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>The first kinds of food; the dragon eats them in this order.</summary>
    static IEnumerable<JsonTree> Food => Bag.GetItemsByType(enItemType.DragonExp).Take(DragonMeal.Kinds);

    DragonStage Stage => xWidget<DragonStage>("stage");

    XHoldOnEx Hold => xSubObject("btnUpLv").GetOrAdd<XHoldOnEx>();

    public static void Show() => Dragon.RequestDragonMain();

    public override void OnStart()
    {
        xButton("btnBuff").SetListener(static _ => UIDragonBuff.Show());
        xButton("btnSkill").SetListener(static _ => UIDragonSkill.Show());
        xButton("btnNextLv").SetListener(static _ => UIDragonNextLv.Show());
        xButton("btnModel").SetListener(_ => ShowCloseUp(UIDragonModel.Show));
        foreach (var name in (string[])["btnUpStar", "btnUpQuality"])
            xButton(name).SetListener(_ => ShowCloseUp(UIDragonUpgrade.Show));
        xButton("btnUpLv").SetListener(_ => OnTap());
        xSubObject("btnUpLv").SetPressListener((_, pressed) => HoldOnUpLv(pressed));
        PlayerEvents.SetEventListener(CommonEventName.CloseUI, this, UIClose);
        RefreshOn("dragon", "bagView.item_list");
    }

    /// <summary>
    /// Takes the server's level before Refresh. A lead left from an earlier hold would otherwise
    /// make Refresh return at once.
    /// </summary>
    public override void OnShow(XEvent e)
    {
        (m_isAway, m_curLv) = (false, Dragon.CurLv());
        Dragon.UpdateOpenDay();
        Refresh();
    }

    /// <summary>
    /// Drops the local lead and draws everything from the server's numbers. The guard lets go as
    /// soon as the server's level has caught up with m_curLv.
    /// </summary>
    protected override void Refresh()
    {
        // What comes into the bag while the player holds the button is counted when he lets go.
        if (m_wasHeld && m_curLv > Dragon.CurLv())
            return;
        var (quality, star) = (Dragon.CurQuality(), Dragon.CurStar());
        (m_curLv, m_curExp) = (Dragon.CurLv(), Dragon.CurExp());
        if (!m_isAway)
            Stage.Show(Dragon.CurModel(), enters: true);
        xLabel("labName").Color = XColorTable.BBCodeToColor(DragonController.GetQualityColor(quality, star));
        for (var i = 1; i <= Stars; i++)
            xWidget<Sprite>($"star{i}").SetSpriteName(i <= star ? "star_on" : "star_off");
        // This is the cap for the present form and star, which can lie below Dragon.MaxLv. Only in
        // that case does the hint below promise more levels.
        var isFull = m_curLv >= Dragon.CurMaxLv();
        xSubObject("btnUpLv").SetActive(!isFull);
        xSubObject("btnNextLv").SetPossible(!isFull);
        xSubObject("btnUpStar").SetActive(star < Stars);
        // With all stars and the last form, neither of the two upgrade buttons is left.
        xSubObject("btnUpQuality").SetActive(star >= Stars && quality < Dragon.MaxQuality);
        xSubObject("ways").LayRow(gap: 14);
        xLabel("LabMax").SetText(!isFull ? Localization.Get("dragon_feed_hold")
            : Localization.Get("dragonLevelMax")
                + (m_curLv < Dragon.MaxLv ? $"\n{Tints.Better}{Localization.Get("dragonLevelMaxDesc")}[-]" : ""));
        // Must come before ShowGrowth, which shows these counts and not the bag's.
        foreach (var food in Food)
            m_expItems[food.GetString("id")] = Bag.GetItemCount(food.GetString("id"));
        ShowGrowth();
        UpdateRed();
    }

    protected internal override void OnRefused() => ShowTruth();

    /// <summary>
    /// Setting the level back first disarms the guard in Refresh.
    /// </summary>
    void ShowTruth()
    {
        m_curLv = Dragon.CurLv();
        ShowAnew();
    }

    /// <summary>What changes with each bite.</summary>
    void ShowGrowth()
    {
        var (isFull, need) = (m_curLv >= Dragon.CurMaxLv(), DragonController.LvMaxExp(m_curLv));
        xLabel("labName").SetText($"{DragonController.GetQualityName(Dragon.CurQuality())}   {BuildingStars.Level(m_curLv)}");
        // A need of 0 shows a full bar instead of dividing by zero.
        xWidget<Slider>("exp").Value = isFull || need == 0 ? 1 : Math.Clamp((float)m_curExp / need, 0, 1);
        xLabel("exp/Label").SetText(isFull ? Localization.Get("max") : XUtil.OutOf(m_curExp, need));
        foreach (var (i, food) in Food.Index())
        {
            // The boxes are numbered from 1, in the order in which the food is eaten.
            var (id, box) = (food.GetString("id"), xWidget<XZemViewBox>($"item{i + 1}"));
            box.showCount = true;
            box.SetItem(id, m_expItems.GetInt(id));
            if (food.GetSubJsonTree("get_way") is null)
                continue;
            box.SetTopRightImg("btn_jiahao");
            box.gameObject.SetListener(_ => UIGetItem.Show("Item", id));
        }
    }

    void UpdateRed()
    {
        foreach (var (button, dot) in (ReadOnlySpan<(string, string)>)
            [("btnUpLv", "up_lv"), ("btnSkill", "skill"), ("btnUpStar", "up_star"), ("btnUpQuality", "up_star")])
            xSubObject(button).SetGuidePoint(Guide.IsNeedHandle("dragonNotice.dragon." + dot));
    }

    /// <summary>
    /// Ignores the tap that follows a hold, since its bites are already shown and sent by the hold.
    /// Clearing the flag makes the next tap count again.
    /// </summary>
    void OnTap()
    {
        if (!m_wasHeld && UpdateLvUpChange())
            Send();
        m_wasHeld = false;
    }

    void HoldOnUpLv(bool pressed)
    {
        // A hold may end without a tap to clear the flag, so each new press does it too.
        if (pressed)
            m_wasHeld = false;
        Hold.SetHoldOnListener(pressed, lv_up_star_time, lv_up_once_time, new(this, _ =>
        {
            // Each tick feeds one level. The first that can't, at the cap or for lack of food,
            // ends the hold.
            m_wasHeld = true;
            if (UpdateLvUpChange())
                return;
            Hold.SetEnd();
        }), new(this, _ => Send()));
    }

    /// <summary>Shows the next level at once, or says what it lacks.</summary>
    bool UpdateLvUpChange()
    {
        if (m_curLv >= Dragon.CurMaxLv())
            return false;
        if (!CheckUpLv())
        {
            UIMgr.instance.ShowMessage("dragonDonntHaveFood");
            return false;
        }
        ShowGrowth();
        Stage.Celebrate();
        UIFlowList.FlowNcpChangeList(DragonController.DragonLvAddBuff(m_curLv), "dragon_gain", 2);
        UIMgr.instance.PlaySound("sound/building_UP_public", OtherManager.Voice_Building_Task);
        return true;
    }

    /// <summary>Lets the dragon eat for one level from what the player has; the server will do the same.</summary>
    bool CheckUpLv()
    {
        // Asks only for what the level still lacks: with 70 of 100 it needs 30. If the surplus is
        // 10, the next level starts with 10. Without a meal all numbers stay as they were.
        var meal = DragonMeal.Choose(DragonController.LvMaxExp(m_curLv) - m_curExp,
            Food.Select(food => (food.GetString("id"), m_expItems.GetInt(food.GetString("id")), food.GetInt("effect.LS_EXP"))),
            out var surplus);
        if (meal is null)
            return false;
        (m_curLv, m_curExp) = (m_curLv + 1, surplus);
        // Only the local counts go down; the bag itself waits for the server.
        foreach (var (id, count) in meal)
            m_expItems.AddInt(id, -count);
        return true;
    }

    /// <summary>Asks for the level that the player has reached. When that isn't possible, all shows as it is.</summary>
    void Send()
    {
        // The request names the level to reach, so one is enough for a whole hold. If no bite
        // succeeded, the levels are equal and nothing is sent.
        if (m_curLv != Dragon.CurLv())
            Dragon.RequestDragonUpLv(m_curLv, ShowTruth);
    }

    void ShowCloseUp(Action open)
    {
        m_isAway = true;
        Stage.Clear();
        open();
    }

    /// <summary>
    /// Hears of other screens that close as well, so it goes by the name. The dragon returns as it
    /// now is, perhaps in a new form.
    /// </summary>
    void UIClose(XEvent e)
    {
        if (!s_closeUps.Contains(e.ps.GetString("uiName")))
            return;
        m_isAway = false;
        Stage.Show(Dragon.CurModel());
    }
}
