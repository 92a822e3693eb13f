/*
 * Shows a counter, a running text, three countdowns, flying loot and a layout built in code.
 * OnStart sets up what stays, and OnShow starts the countdowns anew each time. Plunder answers the
 * loot button, and Describe fills the layout row by row.
 */
namespace Crownmere;

/// <summary>Clocks, numbers, texts and flights at work, and a styled layout.</summary>
public sealed class UIGalleryTime : XUI
{
    const int Step = 12_500;

    long m_power = 1_250_000;

    public override void OnStart()
    {
        var power = xWidget<XCounter>("power");
        power.SetTarget(m_power);
        xButton("more").SetListener(_ =>
        {
            // Arguments are worked out from left to right, so the first is the old value and the
            // second the raised one: 1,250,000 to 1,262,500 on the first click. m_power keeps the
            // new value for the next.
            power.StartCount(m_power, m_power += Step, 0.8f);
            power.StartTween();
        });
        xWidget<ScrollingText>("news").StartScrolling(
            "The caravan from the south has arrived with salt, silk and three very unhappy camels. Traders wait at the gate until dusk.");
        xButton("loot").SetListener(Plunder);
        Describe(xWidget<XLayout>("layout"));
    }

    public override void OnShow(XEvent e)
    {
        // Taken as seconds, 93,784 is 26:03:04 and 754 is 12:34, so one clock needs hours and the
        // other does not.
        xWidget<XCountdown>("long").StartCountdown(93_784, null);
        xWidget<XCountdown>("short").StartCountdown(754, null);
        Repeat();
    }

    /// <summary>
    /// Passes itself on as the callback, so the clock starts again from 9 whenever it has run out.
    /// </summary>
    void Repeat() => xWidget<XCountdown>("last").StartCountdown(9, Repeat);

    void Plunder(GameObject button)
    {
        HudMgr.instance.LootWidget(UIMgr.UIWorldPosToWorldPos(button.Position), xSubObject("chest").Position, HudMgr.LOOT_MONEY_RES,
            xSubObject("flights"), out var coins);
        // Without any coins there is no label to write to.
        coins?.GetComponentInChildren<Label>().SetText("+250");
    }

    /// <summary>
    /// Rows appear in the order in which they are added, and Layout comes last, when all of them
    /// are there.
    /// </summary>
    static void Describe(XLayout layout)
    {
        layout.AddHorizontal().AddText($"Reward for the {Tints.Worse}siege[-]");
        layout.AddRewards(JsonTree.Create("money", 500, "diamond", 20, "stamina", 3));
        layout.AddSeperateBar("line", 300, 10);
        layout.AddHorizontal().AddText("Costs ").AddText(Tints.Better + "40[-] / 25");
        layout.AddItemList(["SPDA1", "3", "SPDB1", "12"], 2);
        layout.Layout();
    }
}
