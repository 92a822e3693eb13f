/*
 * Shows three dice and the prizes they can bring, with the prize marked that today's throw has
 * earned. Show asks for the stored view first and opens the page on the answer. A click on "throw"
 * sends FateDiceThrow, and its answer starts Roll, which flashes random faces before Refresh reads
 * the stored dice.
 */
using System.Collections;

namespace Crownmere;

/// <summary>The dice of fate: three dice, thrown once a day, bring what they say together.</summary>
public sealed class UIFateDice() : HubPage("ThemeActivitiesUI")
{
    const string Name = "FateDiceUI";
    const int Dice = 3, Rolls = 14;
    const float Turn = 0.07f;

    Routine? m_roll;

    static JsonTree View => Player.GetTree(ZemActivityController.FateView);

    static bool CanThrow => TimeMgr.instance.IsBeforeToday(View.GetInt("last_time"));

    public static void Show()
    {
        if (!UIMgr.instance.IsUIActive(Name))
            Activities.FateDiceView(static _ => UIMgr.instance.ShowUI(Name));
    }

    public override void OnStart()
    {
        xButton("throw").SetListener(_ =>
        {
            // While the dice still roll, a click ends here, so the running animation is neither
            // doubled nor followed by another throw.
            if (m_roll is { Done: false } || !ZemActivityController.MayPlayTheme())
                return;
            if (CanThrow)
                Activities.FateDiceThrow(WhileOpen(reply => m_roll = StartRoutine(Roll(reply))));
            else
                UIMgr.instance.ShowMessage("fate_tomorrow");
        });
        RefreshOn(NewDay);
    }

    protected override void Refresh()
    {
        // Dice from an earlier day are passed over. Until today's throw three sixes lie there and
        // no result is read from them.
        var dice = CanThrow ? [] : View.GetIntList("dice");
        ShowDice(dice.Count == Dice ? dice : [6, 6, 6]);
        xLabel("throw/Label").SetTextKey(CanThrow ? "fate_throw" : "fate_done");
        xSubObject("throw").SetPossible(CanThrow && ZemActivityController.IsThemePlayed);
        var said = dice.Count == Dice ? FateDice.Read(dice) : "";
        var prizes = ConfigManager.GetTable("fate_dice");
        xWidget<XList>("prizes").Fill(prizes.GetKeys(), (row, id) =>
        {
            row.GetWidget<Label>("name").SetTextKey("fate_" + id);
            row.GetElement("said").SetActive(id == said);
            XListEx.UpdateReward(row.GetWidget<XList>("list"), prizes.GetSubJsonTree(id + ".reward"));
        });
    }

    /// <summary>
    /// Shows 14 random throws 0.07 seconds apart, just under a second in all. They have no bearing
    /// on the result: Refresh then lays the stored dice, and the rewards appear last so that they
    /// don't give it away.
    /// </summary>
    IEnumerator Roll(JsonTree reply)
    {
        for (var i = 0; i < Rolls; i++)
        {
            ShowDice([.. Enumerable.Range(0, Dice).Select(static _ => GlobalManager.random.Next(6) + 1)]);
            yield return new WaitSeconds(Turn);
        }
        Refresh();
        UITaskReward.ShowGetRewardsFlowToTopLeft(reply.GetSubJsonTreeList("syncItem"));
    }

    void ShowDice(List<int> dice)
    {
        foreach (var (i, die) in dice.Index())
            xWidget<Sprite>($"die{i + 1}").SetSpriteName($"icon_Dice{die}@Cream");
    }
}
