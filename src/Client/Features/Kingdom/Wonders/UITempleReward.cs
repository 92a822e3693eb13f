namespace Crownmere;

/// <summary>The gifts of a temple, of which each ally takes one a day.</summary>
public sealed class UITempleReward : XUI
{
    string m_wonder_id = "";

    /// <summary>1 as long as today's gift waits.</summary>
    int temple_reward_get;

    UIEventCallback? m_cb;

    public UITempleReward() => (m_modal, m_audience) = (MODAL_TYPE.MODAL_WITH_DARK, AUDIENCE.MEMBERS);

    /// <param name="wonder_id">The temple.</param>
    /// <param name="temple_reward_get">1 as long as today's gift waits.</param>
    /// <param name="status">0 in times of peace.</param>
    /// <param name="cb">Hears that the gift was taken.</param>
    public static void Show(string wonder_id, int temple_reward_get, int status, UIEventCallback? cb) =>
        UIMgr.instance.ShowUI("TempleRewardUI",
            JsonTree.Create("wonder_id", wonder_id, "temple_reward_get", temple_reward_get, "status", status, "cb", cb));

    public override void OnStart() => EndOn(LeaveIfLost, "group.wonder");

    public override void OnShow(XEvent e)
    {
        m_wonder_id = e.ps.GetString("wonder_id");
        temple_reward_get = e.ps.GetInt("temple_reward_get");
        m_cb = e.ps.GetObject("cb") as UIEventCallback;
        UpdateUI();
    }

    public override void OnClose(XEvent e) => m_cb = null;

    void UpdateUI()
    {
        xWidget<XCountdown>("count_down").StartCountdown(TimeMgr.instance.GetNextDayStartTimeStamp() - Now, XCountdown.MODE.H_M_S,
            OnNewDay, isResetLabelColor: false);
        var gifts = WorldController.GetAncientCfg(m_wonder_id)?.GetSubJsonTree("daily_reward") ?? JsonTree.Empty;
        xWidget<XList>("list").Fill(gifts.GetKeys(), (row, choice) =>
        {
            XListEx.UpdateReward(row.GetWidget<XList>("items"), gifts.GetSubJsonTree(choice));
            row.GetWidget<Label>("itemName").SetText(string.Join(", ", gifts.GetSubJsonTree(choice)!.GetKeys()
                .Select(static item => ZemItemController.GetItemName(item))));
            row.GetElement("btn").SetListener(_ => Take(choice));
        });
        this.FitToList();
    }

    /// <summary>A temple has gifts for those who hold it.</summary>
    void LeaveIfLost()
    {
        if (WorldMap.TempleState(m_wonder_id) >= 0)
            return;
        UIMgr.instance.ShowMessage("wonder_others");
        CloseUI();
    }

    /// <summary>There is a new gift.</summary>
    void OnNewDay()
    {
        temple_reward_get = 1;
        UpdateUI();
    }

    void Take(string choice)
    {
        // A contest may have begun since the page was opened.
        var state = WorldMap.TempleState(m_wonder_id) is >= 0 and var now ? now : viewData!.GetInt("status", 1);
        var why = state != 0 ? "HolyWarGetReward"
            : Now - Alliance.JoinUnionTime < ConfigManager.rules.GetInt("temple_reward_time") ? "HolyWarAfterTwCanGet"
            : temple_reward_get != 1 ? "HolyWarGot" : "";
        if (why != "")
            UIMgr.instance.ShowMessage(why);
        else
            WorldMap.RewardTemple(m_wonder_id, choice, WhileOpen(_ =>
            {
                temple_reward_get = 0;
                if (m_cb is not { } opener)
                    return;
                opener(JsonTree.Create("temple_reward_get", 0));
                CloseUI();
            }));
    }
}
