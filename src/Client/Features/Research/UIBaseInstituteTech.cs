/*
 * Runs the foot of the institute's screens, which shows the running research and offers to end it
 * free, with diamonds, with items or with help. OnShow stores the building's place and calls
 * UpdateUI, which reads the building, sets the title and lets UpdataDownInfo fill the foot. There
 * FindResearch stores the running technology in fields, ShowButtons picks the buttons and Count
 * starts the clock, whose callbacks lead back into these methods. The button listeners read the
 * same fields when pressed, so they depend on an earlier UpdataDownInfo that found a research.
 */
namespace Crownmere;

/// <summary>What both screens of the institute have at their foot: the research that goes on, and the ways to end it sooner.</summary>
public abstract class UIBaseInstituteTech : XUI
{
    const int HelpToStudy = 2;

    /// <summary>The price of the rest falls while it is shown.</summary>
    const int PriceSeconds = 10;

    /// <summary>The institute's place, a number written as text.</summary>
    protected string m_build_idu = "";

    /// <summary>
    /// Null until UpdateUI has found the building. PaidSeconds needs it, so it may only be read
    /// once a research is shown.
    /// </summary>
    protected JsonTree? m_curBuild;
    protected int m_build_lv;
    protected string m_build_id = "";

    /// <summary>
    /// FindResearch fills these four; the listeners set in OnStart read them at the press, and so
    /// act on the research shown last.
    /// </summary>
    int m_upgrading_tech_type, m_upgrading_tech_lv;
    string m_upgrading_tech_id = "";
    JsonTree? m_upgrading_TechCfg;

    protected UIBaseInstituteTech() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static int FreeSeconds => Lord.vip_free_time;

    /// <summary>The rest of the research that isn't free.</summary>
    int PaidSeconds => m_curBuild!.GetInt("end_time") - FreeSeconds - Now;

    public override void OnStart()
    {
        xButton("FreeTechBtn").SetListener(_ => FinishFree());
        // The price is worked out anew at the press, because the rest has shrunk since the button
        // was drawn. The 1 stands for payment with diamonds; ResearchWork passes 2 for items.
        xButton("btn_diamond").SetListener(_ => Agreement.To([("D", ZemItemController.GetNeedDiamond(EnumGameID.time, PaidSeconds))], () =>
            City.ImmediatelyStudyTech(m_upgrading_tech_type, m_upgrading_tech_id, m_build_idu, 1, _ => ResearchWork.Announce(CloseUI),
                m_upgrading_tech_lv)));
        xButton("UseItemSpeedBtn").SetListener(_ => ResearchWork.FinishWithItems(this, PaidSeconds,
            m_upgrading_tech_type, m_upgrading_tech_id, m_build_idu, CloseUI));
        // Closes the screen if the items bring the research within the free time and it is then
        // ended; otherwise UpdateUI shows the new rest.
        xButton("btn_speed").SetListener(_ => ResearchWork.SpeedUp(this, m_build_idu, CloseUI, UpdateUI));
        xButton("btn_help").SetListener(_ => AskForHelp());
        xButton("btn_rule").SetTip(static () => UITip.ShowTextTip(Localization.Get("castle_explain_B19")));
        // A change in the bag can decide whether its items cover the rest, and with that which
        // button is right.
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        // Must come before UpdateUI, which looks the building up by this place.
        m_build_idu = e.ps.GetString("build_idu");
        UpdateUI();
    }

    public override void OnClose(XEvent e) => m_upgrading_TechCfg = null;

    /// <summary>
    /// The technology screen goes too, so ending a research from either screen leaves neither open.
    /// </summary>
    public override void CloseUI()
    {
        base.CloseUI();
        UIMgr.instance.CloseUI("TechnologyTechUI");
    }

    public virtual void UpdateUI()
    {
        // Without a building the level becomes 0 and the id empty, which the title and the
        // subclasses then work with.
        m_curBuild = City.GetBuildByIdu(m_build_idu);
        m_build_lv = m_curBuild?.GetInt("build_lv") ?? 0;
        m_build_id = m_curBuild?.GetString("build_id") ?? "";
        UpdateTitle();
        UpdataDownInfo();
    }

    /// <summary>Shows the research that goes on, or a hint when there is none.</summary>
    public virtual void UpdataDownInfo() // sic
    {
        if (City.GetBuildByIdu(m_build_idu) is not { } institute)
        {
            GlobalManager.Log("curBuildingCfg == null , idu:" + m_build_idu);
            return;
        }
        // Read again because the clock also calls this method on its own, without UpdateUI before
        // it.
        m_curBuild = institute;
        var remaining = institute.GetInt("end_time") - Now;
        // Null both when nothing runs and when the tables lack the level; either way the hint
        // replaces the foot.
        var level = remaining > 0 ? FindResearch(institute) : null;
        Show(level is null, "Tip");
        Show(level is not null, "btn_G", "info_G");
        if (level is null)
            return;

        xWidget<Sprite>("tech_icon").SetSpriteName(m_upgrading_tech_id);
        xLabel("tech_name").SetText($"{Localization.Get(level.GetString("name_key"))} {BuildingStars.Level(m_upgrading_tech_lv)}");
        xWidget<XProgressSlideBar>("progress").StartProgress(remaining, WorkTime.OfResearch(institute).Total, false);
        ShowButtons(remaining);
        Count(remaining);
    }

    public virtual void UpdateTitle() => xLabel("title").SetText(BuildingStars.Title(m_build_id, m_build_lv));

    /// <summary>Whether the speed-up items of the bag cover a time that costs diamonds otherwise.</summary>
    public static bool IsShowUseSpeedUpItemBtn(int need_diamond, int need_sec) =>
        need_diamond > 0 && Supplies.SpeedUpsCover(enItemType.RESEARCHER_SPEED_UP, need_sec);

    protected void Show(bool shown, params ReadOnlySpan<string> names)
    {
        foreach (var name in names)
            xSubObject(name).SetActive(shown);
    }

    /// <summary>Takes the running research down and gives the row of its level; reports one that the tables don't know.</summary>
    JsonTree? FindResearch(JsonTree institute)
    {
        // Id and level are stored before the tables are searched, so they are set even when null
        // is returned.
        m_upgrading_tech_id = institute.GetString("tech_id");
        m_upgrading_tech_lv = institute.GetInt("tech_lv");
        var data = ZemCityController.FindInstituteTechData(m_upgrading_tech_id);
        m_upgrading_tech_type = data.GetInt("tech_type");
        m_upgrading_TechCfg = data.GetSubJsonTree(m_upgrading_tech_id);
        var level = m_upgrading_TechCfg?.GetSubJsonTree(m_upgrading_tech_lv.ToString());
        if (level is null)
            GlobalManager.LogException(
                new InvalidDataException(m_upgrading_TechCfg is null
                    ? "curTechData == null || curTechData.IsEmpty()"
                    : "curTechLvCfg == null"),
                JsonTree.Create("tech_id", m_upgrading_tech_id, "tech_lv", m_upgrading_tech_lv, "curBuildingCfg", institute,
                    "techView", Player.GetSubJsonTree("techView")));
        return level;
    }

    /// <summary>The ways to end the research. The shorter its rest becomes, the fewer items or diamonds suffice.</summary>
    void ShowButtons(int remaining)
    {
        // With 300 free seconds, a rest of 1000 leaves 700 to pay for: items if they cover it,
        // else diamonds, and beside that help or speed-up. At a rest of 300 nothing is left to pay
        // and only the free button shows.
        var paid = remaining - FreeSeconds;
        var price = ZemItemController.GetNeedDiamond(EnumGameID.time, paid);
        var withItems = IsShowUseSpeedUpItemBtn(price, paid);
        xWidget<PriceTag>("btn_diamond").Show("D", price);
        // The second check lets the button show for another case than helping within an alliance;
        // AskForHelp tells the two apart by isJoinUnion.
        var canHelp = Alliance.CanHelpBuilding(m_upgrading_tech_id, HelpToStudy)
            || Alliance.CanHelpJoinUnion(m_upgrading_tech_id, HelpToStudy);
        Show(paid <= 0, "FreeTechBtn");
        Show(paid > 0 && withItems, "UseItemSpeedBtn");
        Show(paid > 0 && !withItems, "btn_diamond");
        Show(paid > 0 && canHelp, "btn_help");
        Show(paid > 0 && !canHelp, "btn_speed");
    }

    void Count(int remaining)
    {
        var clock = xWidget<XCountdown>("XCountDown");
        var mode = XCountdown.GetModeBySeconds(remaining);
        var free = FreeSeconds;
        // Within the free time no price can change, so a plain countdown to UpdateUI is enough.
        // Before that the clock also gets the free limit and a callback that redraws price and
        // buttons from its remaining seconds.
        if (remaining < free)
            clock.StartCountdown(remaining, mode, UpdateUI);
        else
            clock.StartCountdownSpecialTimer(remaining, free, mode, UpdataDownInfo, PriceSeconds,
                () => ShowButtons(clock.remainingSeconds));
    }

    void FinishFree() => City.FreeStudyTech(m_upgrading_tech_type, m_upgrading_tech_id, m_build_idu, _ => CloseUI());

    void AskForHelp()
    {
        if (Alliance.isJoinUnion)
        {
            City.HelpBuildingRequest(m_build_idu, $"{HelpToStudy}", _ => CloseUI());
            return;
        }
        // A player without an alliance is shown the way to one instead, and no request is sent.
        CloseUI();
        ZemUnionController.SuggestUnion();
    }
}
