/*
 * Runs the journey's dice ring, with its clock and the way to the feats. Show fetches the state
 * before the window opens, OnShow lays out the ring and starts the clock, and Throw lets the
 * figure walk the dice from the reply before the finds appear.
 */
namespace Crownmere;

/// <summary>The strange journey: dice lead round a land of finds, and feats on the way are rewarded.</summary>
public sealed class UIFantasticAdventuret : XUI // sic
{
    const int CommonDie = 1;

    public UIFantasticAdventuret() => (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, ZemActivityController.Journey);

    static JsonTree m_data => ZemActivityController.Journey.View;

    DiceRing Ring => xWidget<DiceRing>("ring");

    public static void Show() =>
        Activities.FantasticAdventuretExploreView(static _ => UIMgr.instance.ShowUI("FantasticAdventuretUI"));

    public override void OnStart()
    {
        xButton("once").SetListener(_ => Throw(1));
        xButton("ten").SetListener(_ => Throw(EventSizes.Many));
        xButton("feats").SetListener(static _ => UIFantasticAdventuretTask.Show());
        xButton("rule").SetListener(static _ => UIRule.Show(-1, Localization.Get("explore_rule"), "word_ruleDescription"));
        xWidget<XItemValueAdd>("dice").setItemId(ItemIds.Die);
    }

    public override void OnShow(XEvent e)
    {
        // Laying out the ring stops a walk, so it is done on opening and not on each Refresh.
        Ring.Show(ConfigManager.GetTable("explore_map"), m_data.GetInt("pos"));
        Phase.Count(xWidget<XCountdown>("clock"), null, ("personal_activity_3", m_data.GetInt("end_time")));
        Refresh();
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
        // A single throw with "free" at 1 needs no die. Any other needs as many as it throws, or
        // the player is told what is missing.
        if ((times > 1 || m_data.GetInt("free") != 1) && Bag.GetItemCount(ItemIds.Die) < times)
            UIBuyItems.ShowMissing(ItemIds.Die, times);
        else
        {
            // The starting field is kept from before the request, as the reply's dice are to be
            // walked from there.
            var place = m_data.GetInt("pos");
            Activities.FantasticAdventuretDiceExplore(CommonDie, times, WhileOpen(view =>
                Ring.Walk(place, view.GetIntList("dice_list"), () =>
                    UITaskReward.ShowGetRewardsFlowToTopLeft(view.GetSubJsonTree("found")))));
        }
    }
}
