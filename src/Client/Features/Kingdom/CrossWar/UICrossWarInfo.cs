/*
 * Runs the war's main screen with its two tabs, which get their data in different ways. Show asks
 * for the war first and opens the screen only when an answer with content has come. The war tab is
 * drawn by ShowWar from the player's stored "crossWarView", while the personal tab asks the server
 * each time it is chosen and hands the answer to ShowDeeds. m_tab holds the tab on display and
 * decides what Refresh and a renewal do.
 */
namespace Crownmere;

/// <summary>The war between kingdoms: who fights whom, the ways there and home, and what the player has done in it.</summary>
public sealed partial class UICrossWarInfo : XUI
{
    /// <summary>
    /// Names of the tab objects; with "View" added they are also the names of the parts that OnTab
    /// switches on and off.
    /// </summary>
    const string War = "CrossWar", Personal = "CrossPersonal";

    static readonly string[] s_tabs = [War, Personal];

    string m_tab = "";

    public UICrossWarInfo() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Tabs => xWidget<UIToggleEx>("Tabs");

    public static void Show() => CrossWar.RequestCrossWarInfo(static view => UIMgr.instance.ShowUI("CrossWarInfoUI", view));

    public override void OnStart()
    {
        Tabs.SetListener(OnTab);
        // A city that moves there or home changes what can be done.
        RefreshOn("crossWarView");
        RenewOn(() =>
        {
            if (m_tab == War)
                CrossWar.RequestCrossWarInfo();
            else
                CrossWarController.RequestCrossWarPersonalInfo(WhileOpen(ShowDeeds));
        }, FarDeeds, OthersDeeds);
        xButton("DetailBtn").SetListener(static _ => UICrossWarRule.Show());
        xButton("RewardPreviewBtn").SetListener(static _ => UICrossWarRewardPreview.Show());
        xButton("btn_rankDoor").SetListener(static _ => UIRankMain.Show("CrossWar"));
        xButton("btn_rank").SetListener(static _ => UICrossWarRankReward.Show("personal"));
        xButton("ReviveBtn").SetListener(static _ => UIThatGallantHouse.Show(UIThatGallantHouse.ActivityType.type_cross_war));
        xButton("BtnTexture").SetListener(static _ => OpenStore());
        for (var slot = 1; slot <= Slots; slot++)
        {
            // The loop has one variable for all its rounds, so without this copy every button
            // would call Go with 4.
            var number = slot;
            xButton($"k_info_{slot}/btn_enter").SetListener(_ => Go(number));
        }
    }

    public override void OnShow(XEvent e)
    {
        // OnTab ignores a tab that is already in m_tab. Without this, a screen shown again on the
        // war tab would not be redrawn.
        m_tab = "";
        Tabs.SetTab(War, true);
    }

    protected override void Refresh()
    {
        // The personal tab is left alone, as its numbers come with their own answer and not from
        // "crossWarView".
        if (m_tab == War)
            ShowWar();
    }

    void OnTab()
    {
        var tab = Tabs.currentTab?.gameObject.Name ?? "";
        if (tab == m_tab)
            return;
        m_tab = tab;
        foreach (var name in s_tabs)
            xSubObject(name + "View").SetActive(name == tab);
        if (tab == War)
            ShowWar();
        else
            CrossWarController.RequestCrossWarPersonalInfo(WhileOpen(ShowDeeds));
    }

    /// <summary>What the player has earned, and what waits for him if his kingdom wins or loses.</summary>
    void ShowDeeds(JsonTree deeds)
    {
        Phase.Tell(xSubObject("CrossPersonalRemain"), "activity_alreadyEnd",
            () => CrossWarController.RequestCrossWarPersonalInfo(WhileOpen(ShowDeeds)),
            CrossWarController.Course("word_StartSoon", "holycity_42"));
        var prizes = CrossWarController.PrizesOf("personal");
        xWidget<ScoreSteps>("Score").Show(deeds.GetInt("score"), prizes.GetSubJsonTree("target"));
        // One row for each aim: step "2" takes its points from target.2, the victor's prize from
        // reward_2 and the loser's from fail_reward_2. Without aims the list is empty.
        xWidget<XList>("reward_list").Fill(prizes.GetSubJsonTree("target")?.GetKeys() ?? [], (row, step) =>
        {
            ScoreSteps.NameAim(row, prizes.GetInt("target." + step));
            XListEx.UpdateReward(row.GetWidget<XList>("VictorList"), CrossWarController.PrizeOf("personal", "reward_" + step));
            XListEx.UpdateReward(row.GetWidget<XList>("LoserList"), CrossWarController.PrizeOf("personal", "fail_reward_" + step));
        });
    }

    static void OpenStore()
    {
        // Only the time before the opening is barred here, with a message that counts down to it.
        // After the war the store still opens, and its Obstacles stop the buying.
        var left = CrossWarController.GetOpenTime() - Now;
        if (left < 1)
            UICrossWarStore.Show();
        else
            UIMgr.instance.ShowMessage(Localization.Get("openCountdown") + ": "
                + XCountdown.GetTimeString(left));
    }
}
