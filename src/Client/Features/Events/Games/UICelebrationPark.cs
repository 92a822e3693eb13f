/*
 * Runs the fair's dice ring and its gifts for laps. Show fetches the state before the page opens,
 * OnShow lays out the ring, and Refresh draws the laps, the buttons and the gifts. Throw asks the
 * server for the dice, lets the ring walk them, and only then shows the finds.
 */
namespace Crownmere;

/// <summary>The fair of the season's theme: dice lead around it, and whoever comes round often enough gets gifts.</summary>
public sealed class UICelebrationPark() : HubPage("ThemeActivitiesUI")
{
    const string Name = "CelebrationParkUI";

    static JsonTree Fields => ConfigManager.GetTable("touzi");

    static JsonTree View => Player.GetTree(ZemActivityController.DicePark);

    DiceRing Ring => xWidget<DiceRing>("ring");

    /// <param name="title">What the fair is called this time.</param>
    public static void Show(string title)
    {
        if (!UIMgr.instance.IsUIActive(Name))
            Activities.DiceParkView(_ => UIMgr.instance.ShowUI(Name, JsonTree.Create("title", title)));
    }

    public override void OnStart()
    {
        xButton("once").SetListener(_ => Throw(1));
        xButton("ten").SetListener(_ => Throw(EventSizes.Many));
        xButton("rule").SetListener(static _ => UIRule.Show(-1, Localization.Get("dice_rule"), "word_ruleDescription"));
        xWidget<XItemValueAdd>("dice").setItemId(ItemIds.Die);
        // The free throw comes back with a new day, so a page left open has to change its label
        // then.
        RefreshOn(NewDay);
    }

    public override void OnShow(XEvent e)
    {
        xLabel("fair").SetText(e.ps.GetString("title"));
        // The ring is laid out here and not in Refresh, because its Show stops a walk and puts the
        // figure down at once.
        Ring.Show(Fields, View.GetInt("pos"));
        Refresh();
    }

    protected override void Refresh()
    {
        xLabel("lap").SetText(Localization.Get("dice_laps", View.GetInt("c")));
        xLabel("once/Label").SetTextKey(TimeMgr.instance.IsBeforeToday(View.GetInt("last_time")) ? "dice_free" : "dice_once");
        foreach (var button in (ReadOnlySpan<string>)["once", "ten"])
            xSubObject(button).SetPossible(ZemActivityController.IsThemePlayed);
        var gifts = ConfigManager.GetTable("touzi_circle");
        xWidget<XList>("gifts").Fill(gifts.GetKeys(), (cell, laps) =>
        {
            // A gift is out of reach, ready or taken. Only a ready one is collected by a click,
            // and the others show what is in them.
            var isTaken = View.GetInt("rewardFlag." + laps) == 1;
            var isReached = View.GetInt("c") >= int.Parse(laps);
            cell.GetWidget<Label>("laps").SetText(Localization.Get("dice_laps", laps));
            cell.GetElement("taken").SetActive(isTaken);
            cell.GetElement("point").SetActive(isReached && !isTaken);
            cell.GetElement("chest").SetPossible(isReached);
            cell.SetListener(_ =>
            {
                if (isReached && !isTaken)
                    Activities.DiceReward(laps, WhileOpen(_ => Refresh()));
                else
                    UIRewardPreview.Show(gifts.GetSubJsonTree(laps)!);
            });
        });
    }

    void Throw(int times)
    {
        // Walk doesn't stop an earlier walk, so a second one would move the same figure at the
        // same time.
        if (Ring.IsWalking || !ZemActivityController.MayPlayTheme())
            return;
        // Only a single throw can be free, and only if the last one was before today.
        var isFree = times == 1 && TimeMgr.instance.IsBeforeToday(View.GetInt("last_time"));
        // The place is read before the request, so the figure sets out from where it stands even
        // if "pos" has moved on when the reply comes.
        var place = View.GetInt("pos");
        // The request takes a kind, 1 for a single throw and 2 for many, while the dice needed are
        // counted by times.
        if (!isFree && Bag.GetItemCount(ItemIds.Die) < times)
            UIBuyItems.ShowMissing(ItemIds.Die, times);
        else
            Activities.DiceWalk(times == 1 ? 1 : 2, (reply, error) =>
            {
                // After an error, or once the page is closed, no walk starts and no finds are
                // shown.
                if (error == HttpController.Ok && IsActive())
                    Ring.Walk(place, reply.GetIntList("dice_list"), () => ShowFinds(reply.GetSubJsonTree("found")));
            });
    }

    void ShowFinds(JsonTree? found)
    {
        // The laps and gifts are drawn after the walk, so a throw doesn't reveal them before the
        // figure arrives.
        Refresh();
        if (found is { Count: > 0 })
            UITaskReward.ShowGetRewardsFlowToTopLeft(found);
    }
}
