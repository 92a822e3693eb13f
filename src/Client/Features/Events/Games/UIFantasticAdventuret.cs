namespace Crownmere;

/// <summary>The strange journey: dice lead round a land of finds, and feats on the way are rewarded.</summary>
public sealed class UIFantasticAdventuret : XUI // sic
{
    const string Die = "DICE";
    const int CommonDie = 1, ManyThrows = 10;

    JsonTree m_data = JsonTree.Empty;

    public UIFantasticAdventuret() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    DiceRing Ring => xWidget<DiceRing>("ring");

    public static void Show() =>
        Activities.FantasticAdventuretExploreView(static view => UIMgr.instance.ShowUI("FantasticAdventuretUI", view));

    public override void OnStart()
    {
        base.OnStart();
        xButton("once").SetListener(_ => Throw(1));
        xButton("ten").SetListener(_ => Throw(ManyThrows));
        xButton("feats").SetListener(_ => UIFantasticAdventuretTask.Show(m_data, view =>
        {
            m_data = view;
            Refresh();
        }));
        xButton("rule").SetListener(static _ => UIRule.Show(-1, Localization.Get("explore_rule"), "word_ruleDescription"));
        xWidget<XItemValueAdd>("dice").setItemId(Die);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_data = e.ps;
        Ring.Show(ConfigManager.GetTable("explore_map"), m_data.GetInt("pos"));
        Phase.Count(xWidget<XCountdown>("clock"), CloseAsOver, ("personal_activity_3", m_data.GetInt("end_time")));
        Refresh();
        // The first throw of a day is free.
        AtMidnight(() => Activities.FantasticAdventuretExploreView(WhileOpen(view =>
        {
            m_data = view;
            Refresh();
        })));
    }

    protected override void Refresh()
    {
        xLabel("once/Label").SetTextKey(m_data.GetInt("free") == 1 ? "dice_free" : "dice_once");
        xSubObject("feats/point").SetActive(ZemActivityController.CheckFantasticAdventuretRewardRedPoint(m_data));
    }

    void Throw(int times)
    {
        if (Ring.IsWalking)
            return;
        if ((times > 1 || m_data.GetInt("free") != 1) && Bag.GetItemCount(Die) < times)
            UIBuyItems.ShowMissing(Die, times);
        else
            Activities.FantasticAdventuretDiceExplore(CommonDie, times, WhileOpen(view =>
            {
                var place = m_data.GetInt("pos");
                m_data = view;
                Ring.Walk(place, view.GetIntList("dice_list"), () =>
                {
                    Refresh();
                    UITaskReward.ShowGetRewardsFlowToTopLeft(view.GetSubJsonTree("found"));
                });
            }));
    }
}
