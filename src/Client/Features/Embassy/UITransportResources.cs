/*
 * Lets the player set an amount for each good and sends them to an ally's city as a transport
 * march. The list rows hold the state: Rows reads names and amounts back from the widgets, and the
 * total, Refresh, KeepLimit and Send all work from it. Fill sets each row's maximum and amount,
 * and a later change of a bar runs KeepLimit, which trims that bar if needed and then shows the
 * totals. Limit and Rate are worked out anew at each use, so a changed building or bonus counts
 * from the next redraw.
 */
namespace Crownmere;

/// <summary>Chooses the goods that a cart brings to an ally. The embassy says how many may arrive, and takes its tax.</summary>
public sealed class UITransportResources : XUI
{
    public UITransportResources() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    JsonTree Target => viewData!.GetSubJsonTree("data")!;

    /// <summary>
    /// Without a configuration row an empty tree stands in, which Show recognises by IsEmpty and
    /// answers with a message instead of the screen.
    /// </summary>
    static JsonTree Embassy => City.GetCurBuildingCfg(EnumBuildName.Embassy) ?? JsonTree.Empty;

    static float Rate => Embassy.GetFloat("effect.tax_rate");

    /// <summary>How much may arrive.</summary>
    static int Limit => TransportRules.Limit(Embassy, Buffs.GetTotalBuffValue("10_transport_limit"));

    /// <summary>
    /// The name of a row's object is the good's id, as Fill sets it. Renaming the rows would break
    /// Refresh and Send, which look goods up by it.
    /// </summary>
    List<(string Good, XNumSelectProcessBar Amount)> Rows =>
        [.. xWidget<XList>("list").Select(static row => (row.gameObject.Name, row.gameObject.GetWidget<XNumSelectProcessBar>("amount")))];

    /// <summary>
    /// Summed as long, because one bar alone may reach int.MaxValue and a sum of ints would throw
    /// on overflow.
    /// </summary>
    long selectTotal => Rows.Sum(static row => (long)row.Amount.curNum);

    /// <param name="data">What the server says of the ally's cell.</param>
    public static void Show(JsonTree data)
    {
        if (!City.CheckMarch())
            UIMgr.instance.ShowMessage("Maincity_86");
        else if (Embassy.IsEmpty())
            UIMgr.instance.ShowMessage("transport_embassy");
        else
            UIMgr.instance.ShowUI("TransportResourcesUI", JsonTree.Create("data", data));
    }

    public override void OnStart()
    {
        RefreshOn("user_info.score", "update_buff", "maincity.building_list");
        xButton("TransportBtn").SetListener(_ => Send());
        xButton("TipsBtn").SetTip(static () => UIRule.Show(0, Localization.Get("transport_tips2"), "word_ruleDescription"));
    }

    public override void OnShow(XEvent e) => Fill(static _ => 0);

    /// <summary>What the player has chosen stays, as far as he still has so much.</summary>
    protected override void Refresh()
    {
        // The amounts are read before Fill runs, since Fill writes to the same rows.
        var chosen = Rows.ToDictionary(static row => row.Good, static row => row.Amount.curNum);
        Fill(good => chosen[good]);
    }

    void Fill(Func<string, int> chosen)
    {
        UpdateTransferResInfo();
        xWidget<XList>("list").Fill(PurseRules.Goods, (row, good) =>
        {
            row.Name = good;
            row.GetWidget<Sprite>("ResIcon").SetSpriteName(good);
            row.GetWidget<Label>("ResName").SetText(ZemItemController.GetItemName(good));
            var amount = row.GetWidget<XNumSelectProcessBar>("amount");
            var kept = TransportRules.Kept(good,
                City.GetCurBuildingCfg(EnumBuildName.Warehouse), Buffs.GetTotalBuffValue("10_cy_cellar"), City.castleLevel);
            // Only what exceeds the kept amount can be sent. With 5000 in stock and 1500 kept the
            // maximum is 3500; with 1000 in stock it is 0, not -500. The upper bound keeps the
            // cast to int from overflowing.
            amount.SetNum((int)Math.Clamp(City.SelfRes.GetInt64(good) - kept, 0, int.MaxValue),
                XNumSelectProcessBar.NumDisplayFormat.Num_MaxNum, () => KeepLimit(amount));
            amount.SetNum(chosen(good), false);
        });
        ShowTotals();
    }

    void UpdateTransferResInfo()
    {
        var (lord, (k, x, y)) = (Target.GetTree("mapCityDetail"), (Target.GetInt("k"), Target.GetInt("x"), Target.GetInt("y")));
        xWidget<XLordHeadIcon>("LordHeadNew").SetHead2(lord.GetString("head"), lord.GetString("uid"), lord.GetInt("pHead"),
            lord.GetString("headBox"), lord.GetString("lordShow"));
        xWidget<Sprite>("PlayerGuildOrderIcon").SetSpriteName(ZemUnionController.GetUnionDutyIcon(lord.GetInt("guildOrder")));
        xLabel("PlayerName").SetText(Markup.Escape(lord.GetString("name")));
        xLabel("ResTransportRatio").SetText(Localization.Get("transport_function_2", Embassy.GetString("effect_show.tax_rate")));
        var seconds = WorldMap.GetMarchTime(Target.GetInt("distance"), WorldController.GetMarchSpeed(MARCH_TP.MARCH_TP_TRANSPORT),
            MARCH_TP.MARCH_TP_TRANSPORT, k, x, y);
        xLabel("TransportTime").SetText(XCountdown.GetTimeString(XCountdown.MODE.H_M_S, seconds));
        xLabel("TransportSpeed").SetText(Localization.Get("teleport_function_60",
            XUtil.ToPercent(Buffs.GetTotalBuffValue(BuffKeys.SPD_TRANSPORT))));
    }

    /// <summary>The good that was changed last gives way when the cart is full.</summary>
    void KeepLimit(XNumSelectProcessBar last)
    {
        // The excess comes off the bar that was just moved, and the others stay. If 1000 may be
        // loaded, the others hold 700 and this one is set to 500, then 200 is too much and it
        // falls to 300.
        if (selectTotal - TransportRules.Most(Limit, Rate) is > 0 and var tooMuch)
        {
            last.SetNum((int)(last.curNum - tooMuch), false);
            // A bar can report many changes in a row, so no second message is opened while one is
            // still visible.
            if (!UIMgr.instance.IsUIActive("AutoHiddenMessageUI"))
                UIMgr.instance.ShowMessage("msg_code_109");
        }
        ShowTotals();
    }

    void ShowTotals()
    {
        // The tax is part of the chosen total. If it is 100 of 1000, the label shows 900 arriving,
        // and that is what is compared with Limit.
        var tax = TransportRules.Tax((int)selectTotal, Rate);
        xLabel("ResChange").SetText(XUtil.OutOf(selectTotal - tax, Limit));
        xLabel("TransportRate").SetText(XUtil.ToFormatString(tax, 1));
    }

    void Send()
    {
        var least = ConfigManager.rules.GetInt("union_carry_limit");
        var goods = Rows;
        // A good may be left at 0, but one that is sent must reach the least amount, and something
        // must be sent. With a least amount of 100, the amounts 0 and 100 pass together, while 0
        // and 50 are refused.
        if (selectTotal == 0 || goods.Exists(row => row.Amount.curNum > 0 && row.Amount.curNum < least))
        {
            UIMgr.instance.ShowMessage(Localization.Get("reCanntLowerThan", least));
            return;
        }
        // Goods left at 0 are listed too. Each good in TransportRules.Goods needs a row built from
        // PurseRules.Goods; otherwise Find gives a default tuple whose Amount is null.
        WorldMap.ReqMarchOut(new(Target.GetInt("k"), Target.GetInt("x"), Target.GetInt("y"), MARCH_TP.MARCH_TP_TRANSPORT)
        {
            Shown = WorldMap.HolderOf(Target, MAP_TP.CITY),
            Resources = [.. TransportRules.Goods.Select(good =>
                JsonTree.Create("k", good, "v", goods.Find(row => row.Good == good).Amount.curNum))],
        });
        // The screen closes as soon as the request is made, without waiting for the march to be
        // accepted.
        CloseUI();
    }
}
