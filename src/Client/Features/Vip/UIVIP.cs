/*
 * Shows the VIP page from the player's properties, the level tables and the page number in
 * m_currentPage. OnStart wires the buttons and the properties that lead to Refresh, OnShow picks
 * the first page, and Refresh redraws progress, box and privileges together, while turning a page
 * redraws the privileges alone. Taking the box of the day needs two requests in order:
 * VIPController first gives the reward, then Reload fetches "vipView" anew, and that decides
 * whether the box looks open or closed.
 */
namespace Crownmere;

/// <summary>The player's VIP level, how far the next one is, the box of the day, and what each level brings.</summary>
public sealed class UIVIP : XUI
{
    /// <summary>The server's clock may be so much behind when it gives a new box.</summary>
    const int ClockError = 3;

    /// <summary>Effects whose names have a place for their value.</summary>
    static readonly string[] s_named = ["unlock_eq", "lord_eq_lv"];

    /// <summary>
    /// The level whose privileges are shown. It starts at the player's own level and then moves
    /// with the arrow buttons, so the two must not be mixed up: the box follows Lord.vip_level, the
    /// pack follows this.
    /// </summary>
    int m_currentPage;

    public UIVIP() => m_modal = MODAL_TYPE.MODAL;

    static JsonTree Levels => ConfigManager.GetTable("payment_vip_effect");

    /// <summary>
    /// Says nothing of the player's level: at level 0 the box may be untaken and yet not to be had,
    /// which CheckReceiveVipReward tests as well.
    /// </summary>
    static bool IsTaken => Player.GetInt("vipView.reward_dayOff") != 0;

    public static void Show() => UIMgr.instance.ShowUI("VIPUI");

    public override void OnStart()
    {
        // "vipView" is not among these, which is why Reload calls Refresh itself.
        RefreshOn("user_info.vip_score", "user_info.vip_lv", "user_info.vip_time");
        xButton("BoxIcon").SetListener(_ => OpenBox());
        xButton("PreVIP").SetListener(_ => Turn(-1));
        xButton("NextVIP").SetListener(_ => Turn(1));
        xButton("GetScore").SetListener(static _ => UIStoredValueNew.Show());
        xButton("giftBtn").SetListener(_ =>
        {
            CloseUI();
            UIWelfareActivity.Show("VipGift", force: true);
        });
    }

    public override void OnShow(XEvent e)
    {
        // A player at level 0 begins at page 1, the lowest that Turn allows.
        m_currentPage = Math.Max(1, Lord.vip_level);
        Refresh();
    }

    /// <summary>A new level may have brought gifts in the hub below.</summary>
    public override void OnClose(XEvent e) => UIMgr.instance.OnEvent("WelfareActivityUI", nameof(UIWelfareActivity.RefreshView));

    protected override void Refresh()
    {
        VipProgress.Show(gameObject);
        ShowBox();
        ShowPrivileges();
    }

    /// <summary>The highest level.</summary>
    static int GroupNum() => Levels.Keys.Select(static level => int.Parse(level)).DefaultIfEmpty().Max();

    /// <summary>The levels with the bonuses that they bring among their effects.</summary>
    static JsonTree Merge(JsonTree vip_effect, JsonTree vip_buff)
    {
        // The bonuses are added to the rows in place, so this works on a clone. On the shared
        // table they would pile up with each turn of a page.
        var levels = vip_effect.Clone();
        foreach (var (level, row) in levels.Rows)
            if (level != "0")
                row.GetSubJsonTree("vip_effect")?.AddNumberic(Effects.Sum(vip_buff.GetSubJsonTree(level)), true);
        return levels;
    }

    void ShowBox()
    {
        xButton("BoxIcon").SetButtonSpriteName(IsTaken ? "icon_meiribaoxiangkai" : "icon_meiribaoxiangguan");
        xSubObject("RedPoint").SetActive(VIPController.CheckReceiveVipReward());
        xLabel("BoxState").SetTextKey(IsTaken ? "vip_next_box" : "vip_box");
        var countdown = xWidget<XCountdown>("BoxDownTime");
        // With next_time 100 seconds ahead the countdown runs for 103, and with next_time already
        // past for 3. So Reload is not called at once, again and again, while the server still
        // reports the old box.
        if (IsTaken)
            countdown.StartCountdown(Math.Max(0, Player.GetInt("vipView.next_time") - Now) + ClockError, Reload);
        else
        {
            // The countdown of an earlier box is stopped before its text is cleared, or it could
            // still end in a needless Reload.
            countdown.StopCountDown();
            xLabel("BoxDownTime").SetText("");
        }
    }

    /// <summary>
    /// The answer may come after the page was closed. The data is stored in either case, but the
    /// widgets are redrawn just while the page is active.
    /// </summary>
    void Reload() => VIPController.GetVipView(view =>
    {
        Player.UpdatePropertySet(new() { ["vipView"] = view });
        if (IsActive())
            Refresh();
    });

    void OpenBox()
    {
        if (Lord.vip_level < 1)
        {
            UIMgr.instance.ShowMessage(Localization.Get("vipUnlock", 1));
            return;
        }
        // The contents belong to the player's own level, whatever page is open. For a box already
        // taken a message goes along as the last argument; the reward is asked for when the
        // answer's "state" is 1.
        UISpecialReward.ShowUI(Levels.GetTree($"{Lord.vip_level}.daily_reward"), answer =>
        {
            if (answer.GetInt("state") == 1)
                VIPController.GetVipDayOffReward(info =>
                {
                    UITaskReward.ShowGetRewardsFlowToTopLeft(info.GetSubJsonTreeList("syncItem"));
                    Reload();
                });
        }, IsTaken ? Localization.Get("msg_code_609") : "");
    }

    void Turn(int pages)
    {
        // At the last page another step forward changes nothing. The inner Max matters when the
        // table is empty: GroupNum then gives 0, and Math.Clamp throws if its upper bound is below
        // the lower.
        m_currentPage = Math.Clamp(m_currentPage + pages, 1, Math.Max(1, GroupNum()));
        ShowPrivileges();
    }

    void ShowPrivileges()
    {
        xButton("PreVIP").IsEnabled = m_currentPage > 1;
        xButton("NextVIP").IsEnabled = m_currentPage < GroupNum();
        xLabel("VIPTitle1").SetText($"VIP {m_currentPage}");
        xLabel("reached").SetTextKey(m_currentPage <= Lord.vip_level ? "vip_yours" : "vip_not_yet");
        var levels = Merge(Levels, ConfigManager.GetTable("payment_vip_buff"));
        // The group holds a single level, so GetVIPEffects returns one value for each effect, with
        // no "/" between levels.
        xWidget<XList>("rows").Fill(VIPController.GetVIPEffects([$"{m_currentPage}"], levels), static (row, effect) =>
        {
            var (name, info) = Describe(effect.Key, effect.Value);
            row.GetWidget<Sprite>("Icon").SetSpriteName("vip_icon_" + effect.Key);
            row.GetWidget<Label>("Name").SetText(name);
            row.GetWidget<Label>("Info").SetText(info);
        });
        ShowPack();
    }

    /// <summary>The pack that the shown level lets the player buy.</summary>
    void ShowPack()
    {
        var packs = ConfigManager.GetTable("payment_pc_h5");
        // Find takes the first match and gives null when the level has no pack, which hides the
        // whole gift area below.
        var pack = packs.GetKeys().Find(id => packs.GetString(id + ".type") == "vip" && packs.GetInt(id + ".sort") == m_currentPage);
        xSubObject("VIPGift").SetActive(pack is not null);
        if (pack is null)
            return;
        xWidget<PackOffer>("VIPGift").Show(pack);
        // A pack above the player's level is still shown, but without its button and with the
        // level that it needs.
        xSubObject("BuyVIPGift").SetActive(m_currentPage <= Lord.vip_level);
        xLabel("BuyState").SetText(m_currentPage <= Lord.vip_level ? "" : Localization.Get("vipUnlock", m_currentPage));
    }

    /// <summary>
    /// Pairs an effect with the texts of its row; value comes already formatted from GetValue. For
    /// "arena_free" and "30" the info is 30 followed by the word for seconds. The keys in s_named
    /// put the value into the name and leave the info empty, and they have to be tested before the
    /// last arm, which would take them too.
    /// </summary>
    static (string Name, string Info) Describe(string key, string value) => key switch
    {
        "search_a" or "call_a" => (Localization.Get("vip_" + key), ""),
        "arena_fight" or "arena_free" or "time_on" or "barrier_fight" =>
            (Localization.Get("vip_" + key), value + Localization.Get("word_second")),
        "produce_g" or "produce_h" or "produce_l" => (Localization.Get("vip_" + key), $"{value} {Localization.Get("word_minute")}"),
        "produce_crystal" => (Localization.Get(key), $"{value} {Localization.Get("word_minute")}"),
        "array_increase" => (Localization.Get("vip_array_increase"), Localization.Get("Maincity_230", value)),
        "free_time" => (Localization.Get("vip_free_time"), Localization.Get("company_free_time", value)),
        "power_time" => (Localization.Get("vip_power_time"), Localization.Get("company_power_time", value)),
        "add_elite_purchase_num" => (Localization.Get("vip_add_expedition_time"), Localization.Get("company_power_time", value)),
        "hero_preset" => (Localization.Get("buff_name_10_hero_preset"), value),
        "def_a" or "hp" or "atk_a" => (Localization.Get("buff_name_9_" + key), value),
        _ when s_named.Contains(key) => (Localization.Get("buff_name_" + key, value), ""),
        _ => (Localization.Get("buff_name_" + key), value),
    };
}
