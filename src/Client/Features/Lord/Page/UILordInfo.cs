/*
 * Shows the player's lord and redraws him as his data change. Show fetches the record first and
 * opens the page with the answer; OnStart wires the buttons and listeners, and OnShow draws.
 * UpdateUI is the one path for a full redraw and calls the parts in the other partial files,
 * reading from Lord rather than from copies. A change of the lord's state takes a longer way,
 * through UpdateLordData, because the server has to be asked again.
 */
namespace Crownmere;

/// <summary>
/// The player's own lord: his figure, name and power, what he wears, how far he is to his next level, and the ways to all that is his.
/// </summary>
public sealed partial class UILordInfo : XUI
{
    const float FirstCount = 0.5f, CountSeconds = 1;

    static readonly Vector3 s_turn = new(0, -30, 0);

    /// <summary>
    /// The state that was last acted on, by which OnStateChanged tells a real change from a
    /// repeated event.
    /// </summary>
    LordState m_last_state;
    /// <summary>
    /// Figure and mount now in the preview, joined; empty makes the next pass load them again.
    /// </summary>
    string m_figure = "";

    public UILordInfo() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>The lord's record as the server told it last.</summary>
    static JsonTree m_lordData => Lord.lord;

    static bool IsAbsent => Lord.state is LordState.LORD_STATE_DIED or LordState.LORD_STATE_PRISON;

    public static void Show() => Lord.ViewLordInfo(static _ => UIMgr.instance.ShowUI("LordInfoUI"));

    public override void OnStart()
    {
        WireButtons();
        RefreshOn("lord", "lord.sex", "lord.country_code", "lord.name", "lord.nickName", "lord.sword", "lord.exp",
            "stamina", "a_power", "bagView", "maincity.building_list.1.build_lv");
        // Kept out of the list above because a new state needs a new record, with its jail data,
        // and not just a redraw.
        Player.SetPropertyChangeEventListener("lord.lordState", this, OnStateChanged);
        Guide.SetEventListener("lord", this, OnDots);
        PlayerEvents.SetEventListener("update_ride_resPath", this, OnDots);
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Cal_Energy_Event, this, OnEnergy);
        xWidget<XCounter>("powerValue").StartCount(0, Lord.sword, FirstCount);
    }

    public override void OnShow(XEvent e)
    {
        (m_last_state, m_figure) = (Lord.state, "");
        UpdateUI();
    }

    /// <summary>Shows everything anew from what is known. Others call this by its name.</summary>
    public void UpdateViewByLord() => UpdateUI();

    /// <summary>Asks the server for the lord anew.</summary>
    public void UpdateLordData() => NextFrameOnce(nameof(UpdateLordData), _ => Lord.ViewLordInfo(WhileOpen(_ => UpdateUI())));

    protected override void Refresh() => UpdateUI();

    void UpdateUI()
    {
        UpdateName();
        UpdatePower();
        // Goes before the tabs and equipment, and settles whether the lord or what stands for him
        // is shown.
        UpdateLordState();
        UpdateTabs();
        UpdateEquipment();
        // The alliance's title is added for the display alone, so it goes into a clone and not
        // into the player's record.
        var titles = m_lordData.Clone();
        titles["unionTitle"] = Alliance.group_title_id;
        LordTitles.Show(xSubObject("titles"), titles);
        UpdateTitle();
        // Laid out last, since UpdateName may have hidden the sign of the sex.
        xSubObject("signs").LayRow(Pivot.Left);
    }

    void UpdateName()
    {
        xWidget<XPlayerName>("lordName").SetSelfName();
        // Escaped so that signs of markup in a nickname show as plain text.
        xLabel("lordNickName").SetText(Markup.Escape(Lord.lordNickName));
        var sex = m_lordData.GetInt("sex");
        xSubObject("signs/sex").SetActive(sex != 0);
        if (sex != 0)
            xWidget<Sprite>("signs/sex").SetSpriteName(sex == 1 ? "icon_nanfuhao" : "icon_nvfuhao");
        var flag = Lord.CountryCode;
        xSubObject("nationalFlag").SetActive(flag != "");
        xSubObject("setFlag").SetActive(flag == "");
        if (flag != "")
            xButton("nationalFlag").SetButtonSpriteName("flag_" + flag);
    }

    void UpdatePower()
    {
        var counter = xWidget<XCounter>("powerValue");
        // Refreshes come for many reasons; without this test each would start the count again.
        if (counter.Target != Lord.sword)
            counter.CountOn(Lord.sword, CountSeconds);
    }

    void UpdateLordState()
    {
        xSubObject("LordMain").SetActive(!IsAbsent);
        xSubObject("LordExist").SetActive(!IsAbsent);
        xSubObject("LordNoExist").SetActive(IsAbsent);
        xSubObject("fate").SetActive(IsAbsent);
        // Set on each pass, because UpdateLordNoExistInfo may have hidden it for a ransom.
        xSubObject("powerG").SetActive(true);
        xSubObject("lordState").SetActive(Lord.stateIcon != "");
        if (Lord.stateIcon != "")
            xButton("lordState").SetButtonSpriteName(Lord.stateIcon);
        if (IsAbsent)
        {
            // Forgotten so that the figure is loaded again when the lord is back.
            m_figure = "";
            UpdateLordNoExistInfo(xSubObject("LordNoExist"));
            return;
        }
        UpdateLordExp();
        UpdateLordStamina();
        var (figure, mount) = (MainActorController.lordResPath, ZemMountController.mountResPath);
        // Stamina and experience also cause refreshes, and the model needn't be loaded anew for
        // them.
        if (figure + mount == m_figure)
            return;
        m_figure = figure + mount;
        xWidget<XModelPreviewer>("LordMain/modelPreview").PreviewModel(figure, 1.15f, s_turn, mount);
    }

    void UpdateLordExp()
    {
        var isFull = Lord.lordLv >= Lord.maxLv;
        var books = Bag.GetBagItemsByType(enItemType.LORD_EXP).Count;
        // If level 5 begins at 1000 and level 6 at 1500, 1200 points give 200 of 500. Math.Clamp
        // throws when its upper bound is below the lower, so a negative span counts as 0 there.
        var (span, done) = (Lord.maxExp, Math.Clamp(Lord.LevelExp, 0, Math.Max(0, Lord.maxExp)));
        xLabel("LordLvValue").SetText(BuildingStars.Level(Lord.lordLv));
        // At the highest level the button stays while there are books; without any, the surplus
        // below may show.
        xSubObject("LordExp/add").SetActive(!isFull || books > 0);
        xSubObject("LordExp/add").SetGuidePoint(Bag.HasBooksForLord);
        xLabel("ExpValue").SetText(isFull ? "Max" : XUtil.OutOf(done, span));
        // The divisor is at least 1, so a span of zero can't spoil the bar.
        xWidget<Slider>("ProgressExpBar").Value = isFull ? 1 : (float)done / Math.Max(1, span);
        xSubObject("OverExp").SetActive(isFull && books == 0 && Lord.Over_exp > 0);
        xLabel("OverExp").SetText("+" + Amount.Text(Lord.Over_exp));
    }

    void UpdateLordStamina()
    {
        xWidget<Slider>("LordEnergy").Value = (float)Lord.energy / Math.Max(1, Lord.maxEnergy);
        xLabel("EnergyValue").SetText(XUtil.OutOf(Lord.energy, Lord.maxEnergy));
    }

    void UpdateTitle()
    {
        // The title can be pressed only when ShowWorn reports that there is one.
        if (LordTitles.ShowWorn(xWidget<Sprite>("LordTitle"), m_lordData.GetString("lord_title")))
            xSubObject("LordTitle").SetListener(static _ =>
                UIMgr.instance.ShowMessage(Localization.Get("title_got_chance", m_lordData.GetInt("lord_title_num"))));
    }

    void OnStateChanged(XEvent e)
    {
        // UpdateLordData renews the whole record, so an event with the same state must not ask the
        // server again.
        if (Lord.state == m_last_state)
            return;
        m_last_state = Lord.state;
        UpdateLordData();
    }

    /// <summary>
    /// Waits for the next frame under one name, so that a burst of dots needn't redraw the page for
    /// each.
    /// </summary>
    void OnDots(XEvent e) => NextFrameOnce(nameof(UpdateUI), _ => UpdateUI());

    void OnEnergy(XEvent e) => UpdateLordStamina();
}
