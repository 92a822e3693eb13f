/*
 * Fills two tabs of the hub. The growth plan is drawn from the player's data at once, while the
 * funds are drawn from the answer that the hub asked for. Both build a list whose cells work out
 * their state first and then choose text, colour and click from it, so these three must be changed
 * together. A claim ends in RefreshView, which draws the open tab anew.
 */
namespace Crownmere;

/// <remarks>The growth plan, and the funds.</remarks>
public sealed partial class UIWelfareActivity
{
    /// <summary>
    /// OnPayNotice compares the paid pack with this id to mark the plan as bought.
    /// </summary>
    public const string GrowthPlanId = PackIds.GrowthPlan;

    void WireFunds() => xButton("fundRule").SetListener(static _ =>
        UIRule.Show(-1, Localization.Get("FUNDS_play_event1"), "word_ruleDescription"));

    /// <summary>What is left of the plan: at each step a gift for everybody, in the newer plan, and those that must be bought.</summary>
    void UpdateGrowthPlanInfo()
    {
        var plan = Player.GetTree(ZemActivityController.GrowthPlan);
        var (hasFree, isBought, left) =
            (plan.GetInt("canGetFree") == 1, ZemActivityController.IsGrowthPlanBought, ZemActivityController.GrowthPlanTimeLeft);
        // A plan that was bought is no longer offered, even if sale time is left.
        ShowGrowthOffer(!isBought && left > 0, left);
        var steps = ZemActivityController.GrowthStepsLeft();
        var list = xWidget<XList>("growthList");
        list.Fill(steps, (cell, step) =>
        {
            var isFreeLeft = hasFree && plan.GetInt("freeStatus.list." + step.Id) != 1;
            // The separate box for the free gift is shown only beside the gifts of the plan. When
            // the plan can't be had any more, the list of gifts holds the free one instead.
            cell.GetElement("free").SetActive(hasFree && (isBought || left > 0));
            cell.GetElement("freeTaken").SetActive(hasFree && !isFreeLeft);
            UpdateGrowthCell(cell, step.Row, step.Id, isBought, isFreeLeft, hasFree);
        });
        list.Layout(false);
        xWidget<EmptyState>("growthDone").Show(steps.Count == 0);
    }

    void ShowGrowthOffer(bool isOnSale, int left)
    {
        xSubObject("growthOffer").SetActive(isOnSale);
        xSubObject("growthScene").ShowFoot(isOnSale);
        // The pack's row, its worth and the clock are needed only during the sale.
        if (!isOnSale)
            return;
        var row = ConfigManager.GetRow("payment_pc_h5", GrowthPlanId);
        var diamonds = $"{row.GetInt("diamond"):N0} + {row.GetInt("usual_giving_diamond"):N0}";
        xLabel("growthWorth").SetText(PackOffer.Worth(GrowthPlanId));
        xLabel("growthDiamonds").SetText($"{Localization.Get("word_D")} {diamonds} ({Localization.Get("mail_function_187")})");
        xSubObject("growthOffer").GetComponent<PackOffer>()!.Show(GrowthPlanId);
        var clock = xWidget<XCountdown>("growthTime");
        // Each redraw comes through here, so the former countdown is stopped before a new one
        // starts. At its end RefreshView finds no time left and hides the offer.
        clock.StopCountDown();
        clock.StartCountdown(left, RefreshView);
    }

    void UpdateGrowthCell(GameObject cell, JsonTree row, string index, bool isBought, bool isFreeLeft, bool hasFree)
    {
        var isReached = City.castleLevel >= row.GetInt("maincity");
        // True if the plan is bought or can still be bought, so its gifts are worth showing.
        var hasPlan = isBought || ZemActivityController.GrowthPlanTimeLeft > 0;
        foreach (var (item, count) in row.GetTree("free_reward"))
            cell.GetWidget<XZemViewBox>("freeItem").SetItem(item, Convert.ToInt64(count));
        cell.GetWidget<Label>("need").SetText(Localization.Get("NewKingdom_Tasks_3", row.GetInt("maincity")));
        RewardRow.Wrap(cell, "gifts", row.GetSubJsonTree(hasPlan ? "reward" : "free_reward"));

        var button = cell.GetWidget<Button>("take");
        // For a step that is reached: free gift left, or plan bought, gives a teal "word_receive";
        // free gift taken and plan not bought gives an amber "growth_get_plan". Without free gifts
        // and without the plan it reads "word_receive", but amber and disabled. A step that isn't
        // reached reads "word_goTo".
        var canTake = isReached && (isBought || isFreeLeft);
        button.SetButtonSpriteName(canTake ? "button_teal" : "button_amber");
        button.SetTextKey(canTake || isReached && !hasFree ? "word_receive" : isReached ? "growth_get_plan" : "word_goTo");
        button.IsEnabled = isBought || hasFree;
        button.SetListener(_ =>
        {
            // The castle's level comes first, then a claim. While the plan is on sale but not
            // bought, the click opens the window of the step instead, where the free gift is
            // taken.
            if (!isReached)
            {
                CloseUI();
                City.ShowBuildUpgradePanel(City.GetBuildIduById(EnumBuildName.Castle));
            }
            else if (isBought || !hasPlan)
            {
                UIMgr.instance.PlayClaim();
                // The two flags say which gifts are asked for: after the sale, without the plan,
                // an untaken free gift gives true and false.
                ZemActivityController.GetGrowthPlanReward(index, isFreeLeft, isBought, WhileOpen(_ => RefreshView()));
            }
            else
                UIGrowthPlanRewards.Show(int.Parse(index));
        });
    }

    void UpdateInvestmentsInfo(JsonTree view)
    {
        var (fund, mayUseAll) = (view.GetSubJsonTree("fund"), view.GetInt("unlock") == 1);
        var funds = ConfigManager.GetTable("founds");
        xWidget<XList>("fundList").Fill(funds.GetKeys(), (cell, id) =>
            UpdateInvestmentsItem(cell, funds.GetSubJsonTree(id)!, fund, mayUseAll, int.Parse(id)));
    }

    void UpdateInvestmentsItem(GameObject cell, JsonTree row, JsonTree? fund, bool mayUse, int index)
    {
        cell.GetWidget<Label>("fundName").SetTextKey($"FUNDS_play_event{index + 1}");
        cell.GetWidget<Sprite>("purse").SetSpriteName(row.GetInt("day") + "rilicai");
        cell.GetWidget<Label>("days").SetText(row.GetInt("day") + Localization.Get("day_tips"));
        cell.GetWidget<Label>("rate").SetText($"+{FundRules.Percent(row)}%");
        // The cells need no filling; only their number counts, so star 3 shows three of them.
        cell.GetWidget<XList>("stars").Fill(Enumerable.Range(0, row.GetInt("star")), static (_, _) => { });

        var isClosed = row.GetInt("payment") == 1 && !mayUse;
        // False without a running fund, since null equals no index. It is also false for a closed
        // fund, so being closed wins over the other states.
        var isThis = !isClosed && fund?.GetInt("id") == index;
        // The fund can't be null here, because isThis already requires it.
        var isDue = isThis && fund!.GetInt("expire") <= Now;
        cell.GetElement("running").SetActive(isThis);
        var button = cell.GetWidget<Button>("lend");
        button.SetTextKey(isClosed ? "funds_unlock" : isDue ? "word_receive" : isThis ? "FUNDS_play_event19" : "FUNDS_play_event25");
        button.SetButtonSpriteName(isDue ? "button_teal" : isThis ? "button_amber" : "button_sky");
        button.SetListener(_ =>
        {
            // The order matters: a closed fund leads to the shop, a due one is paid out, and any
            // other is refused while a different fund runs. What remains, no fund at all or this
            // one still running, opens the window.
            if (isClosed)
                UIMgr.instance.ShowMessageBox("FUNDS_play_event9", MessageBoxMode.CUSTOM_CLOSE, ["funds_unlock"],
                    static _ => UIStoredValue.Show());
            else if (isDue)
            {
                UIMgr.instance.PlayClaim();
                ZemActivityController.GetInvestmentsReward(WhileOpen(_ => RefreshView()));
            }
            else if (fund is not null && !isThis)
                UIMgr.instance.ShowMessage("FUNDS_play_event10");
            else
            {
                // The index is put into a copy, so that the row in the config table isn't changed.
                var chosen = row.Clone();
                chosen["index"] = index;
                UIInvestmentsInfo.Show(chosen);
            }
        });
    }
}
