/*
 * Fills three pages of gifts in the hub. For the first days, UpdateNoviceInfo lists what wasn't
 * taken and picks the first; a click on another goes through the same Select, which has
 * UpdateShowNoobReward fill the details and set up the button. The page for many days is left to
 * LoginGifts, and UpdateVipBind handles the linked phone. What a button does is fixed when its
 * page is drawn, so a change of state needs a new drawing.
 */
namespace Crownmere;

/// <remarks>Gifts: for each of the first days, for many days, and for a linked phone.</remarks>
public sealed partial class UICelebration
{
    /// <summary>The gifts of the first days that weren't taken, and the first of them with all that is in it.</summary>
    void UpdateNoviceInfo()
    {
        // Entries that aren't trees are dropped here, which the casts to JsonTree further down
        // rely on.
        var gifts = ConfigManager.GetTable("payment_login_novice").Where(static gift =>
            gift.Value is JsonTree && Player.GetInt($"{ZemActivityController.NoobView}.state.{gift.Key}") != RewardState.Taken).ToList();
        var days = Player.GetInt(ZemActivityController.NoobView + ".login_days");
        xLabel("CumulativeLegionTip").SetText(Localization.Get("seven_task_46", $"{Tints.Better}{days}[-]"));
        var list = xWidget<XList>("RewardInfo/list");
        list.Fill(gifts, (cell, gift) =>
        {
            var row = (JsonTree)gift.Value!;
            cell.GetWidget<Label>("dayDesc").SetText(Localization.Get("Artword_tips3", row.GetInt("condition")));
            ShowItem(cell, JsonTree.ToID_CountArray(row.GetTree("reward.0")));
            cell.SetGuidePoint(row.GetInt("condition") <= days);
            cell.SetListener(_ => Select(cell, gift.Key, row));
        });
        // When each gift was taken the pattern doesn't match, and list[0] isn't touched on an
        // empty list.
        if (gifts is [var (first, best), ..])
            Select(list[0].gameObject, first, (JsonTree)best!);

        void Select(GameObject chosen, string id, JsonTree row)
        {
            // Goes over all cells, so the mark leaves the gift chosen before.
            foreach (var cell in list)
                cell.gameObject.GetElement("Select").SetActive(cell.gameObject == chosen);
            UpdateShowNoobReward(id, row, days);
        }
    }

    void UpdateShowNoobReward(string id, JsonTree row, int days)
    {
        // Days still to come. With condition 3 and 2 days counted it is 1: the button is off, its
        // label empty, and the clock runs in its place. At 0 or less the gift can be taken; from 2
        // on the label names the days.
        var missing = row.GetInt("condition") - days;
        var rewards = LoginGifts.GiftsOf(row);
        xLabel("ShowRewardInfo/Tip").SetText(Localization.Get("returnQuestDesc3", row.GetInt("condition")));
        XListEx.UpdateReward(xWidget<XList>("ShowRewardInfo/list"), rewards);
        LoginGifts.ShowHero(xWidget<XModelPreviewer>("host"), rewards);

        var take = xButton("ShowRewardInfo/TakeBtn");
        var clock = xWidget<XCountdown>("ShowRewardInfo/TakeBtn/time");
        take.IsEnabled = missing <= 0;
        xLabel("ShowRewardInfo/TakeBtn/Label").SetText(missing switch
        {
            <= 0 => Localization.Get("word_receive"),
            1 => "",
            _ => Localization.Get("word_CountdownDay", missing),
        });
        clock.gameObject.SetActive(missing == 1);
        // The same clock serves each gift, so it has to stop when the choice moves from tomorrow's
        // gift to another.
        clock.StopCountDown();
        if (missing == 1)
        {
            clock.before_string = Localization.Get("welcome_next") + " ";
            // Counts to the start of the next day. Nothing is called at zero.
            clock.StartCountdown(TimeMgr.instance.GetNextDayStartTimeStamp() - Now, null);
        }
        take.SetListener(_ =>
        {
            UIMgr.instance.PlaySound("sound/click_finish");
            Activities.GetNoobReward(int.Parse(id), WhileOpen(_ =>
            {
                // The screen closes only if the novice gifts are no longer open after this one.
                if (!Activities.NoobViewIsOpen())
                    CloseUI();
            }));
        });
    }

    /// <summary>The gifts for a week, two weeks and a month. The first one that wasn't taken shows.</summary>
    void UpdateLoginIns() =>
        xWidget<LoginGifts>("LoginInsInfo").Show(LoginGifts.First(static state => state != RewardState.Taken, LoginGifts.Milestones),
            CloseUI);

    void UpdateVipBind()
    {
        // Without a config for the feature the texts name level 0.
        var level = Features.GetFeatureCfg("VIP_BINDING")?.GetInt("vip_level") ?? 0;
        xLabel("label_bind_vip_tip").SetText(Localization.Get("onlyForVIPLevelLimit", level));
        xLabel("label_rule").SetText(Localization.Get("onlyForVIPRule", level));
        XListEx.UpdateReward(xWidget<XList>("PhoneInfo/list"), ConfigManager.GetConfig("vip_binding_reward", "1"));
        var button = xButton("PhoneInfo/TakeBtn");
        var state = Account.BindPhoneState;
        button.SetTextKey(state switch
        {
            RewardState.Ready => "word_reclaim",
            RewardState.Taken => "word_aReceive",
            _ => "onlyForVIPBundPhone",
        });
        button.SetListener(_ =>
        {
            // Acts on the state read when the page was drawn. That is why the page is drawn again
            // once the reward has come.
            if (state == RewardState.Ready)
                Account.BindPhoneReward(WhileOpen(_ => UpdateVipBind()));
            else if (state == RewardState.Taken)
                UIMgr.instance.ShowMessage("word_aReceive");
            else
                UIVipBindPhone.Show();
        });
    }

    static void ShowItem(GameObject cell, IReadOnlyList<ID_Count> items)
    {
        var box = cell.GetWidget<XZemViewBox>("vb");
        box.showCount = true;
        // Shows only the first item of a gift; for an empty list the box gets no item.
        if (items is [var (id, count), ..])
            box.SetItem(id, count);
    }
}
