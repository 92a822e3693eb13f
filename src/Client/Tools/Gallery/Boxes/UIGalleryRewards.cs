/*
 * Fills a gallery page with older boxes, stars, reward bars and prices from fixed sample data.
 * OnStart builds the two reward bars once, then ShowRewards sets their progress. Claiming a reward
 * notes it in m_claimed and calls ShowRewards again, so both bars follow the same record.
 */
namespace Crownmere;

/// <summary>Shows the older boxes, reward bars and amounts with things to try.</summary>
public sealed class UIGalleryRewards : XUI
{
    /// <summary>
    /// One cell for each entry, in this order; a further entry gives a further box. OnStart sets
    /// showCount before it runs the entry.
    /// </summary>
    static readonly Action<XViewBox>[] s_boxes =
    [
        static box => box.SetItem("RW2", 5),
        static box => box.SetItem(JsonTree.Create("icon", "STONE1", "type", 4, "quality", 5, "count", 12)),
        static box => box.SetHero(JsonTree.Create("icon", "portrait_sylwen@4", "quality_level_show", 9, "level", 40, "star", 3)),
        static box => box.SetHeroCircle(JsonTree.Create("icon", "portrait_borrim@5", "quality", 4, "level", 12)),
        static box => box.SetSoulEquip(JsonTree.Create("icon", "item_ring", "enchant_level", 8, "star_level", 4), true),
        static box => box.SetMonster(JsonTree.Create("icon", "portrait_mokk@crimson", "monster_type", "boss")),
        static box => box.SetReward(JsonTree.Create("diamond", 10)),
        static box => box.SetSkill(JsonTree.Create("icon", "icon_Fire@Blood")),
        static box => box.SetUnknownHero(),
        static box => { box.SetItem("SPDB3"); box.StartCD(90, XCountdown.MODE.M_S); },
        static box => { box.SetItem("CHEST4"); box.SetLock(true); },
        static box => { box.SetItem("EXP2"); box.SetTick(true); },
        static box => { box.SetItem("RI3"); box.SetGray(true); },
        static box => { box.SetItem("CALL_STAR"); box.SetSelected(true); box.SetGuidePoint(true); },
    ];

    /// <summary>
    /// Claimed boxes by id, with 1 as the value. Both bars get this same object and number their
    /// boxes from "1", so claiming box 2 in one counts for box 2 in the other.
    /// </summary>
    readonly JsonTree m_claimed = new();

    public override void OnStart()
    {
        xWidget<XList>("boxes").Fill(s_boxes, static (at, show) =>
        {
            var box = at.GetComponent<XViewBox>()!;
            box.showCount = true;
            show(box);
        });
        xWidget<XStarLevel>("stars").SetStarLevel(6, "1");
        xWidget<XStarLevel>("few").SetStarLevel(2);
        xWidget<XBoxProgressBar>("bar").BoxType = 2;
        xWidget<XBoxProgressBar>("bar").InitBox(Boxes(5));
        xWidget<XBoxProgressBarScroll>("scroll").InitBox(Boxes(12));
        ShowRewards();

        xWidget<XItemCount>("count").SetItemCount("RR2", 40);
        xWidget<XItemPricePanel>("price").SetPrice(JsonTree.Create("sale_get_money", 250, "sale_get_diamond", 2,
            "random_box_item_list", new List<string> { "RW1", "1", "1", "RS2", "1", "1", "EN1", "1", "1" }), 3);
        // Without a living main actor the two widgets below stay unfilled; whatever needs no
        // player belongs above this line.
        if (!GlobalManager.main_actor.IsAlive())
            return;
        xWidget<XItemValueAdd>("wood").setItemId("W");
        xWidget<XResNeed>("need").SetNeedRes("S", 5000, XResNeed.ResDisplayFormat.OWNER_NEED, "");
    }

    /// <summary>
    /// Boxes at steps of 100 points, with ids from "1": Boxes(5) ends at 500, Boxes(12) at 1200.
    /// Box i rewards i of RW1.
    /// </summary>
    static BoxItem[] Boxes(int count) =>
    [
        .. Enumerable.Range(1, count)
            .Select(static i => new BoxItem { id = $"{i}", score = i * 100, reward = JsonTree.Create("RW1", i) }),
    ];

    void ShowRewards()
    {
        // At 340 points the boxes for 100, 200 and 300 are reached, and the one for 400 is not.
        xWidget<XBoxProgressBar>("bar").SetProgress(340, m_claimed, Claim);
        xWidget<XBoxProgressBarScroll>("scroll").SetProgress(340, m_claimed, Claim, false);
    }

    /// <summary>
    /// Records the claim before the bars are set again, since they get the claimed ids through
    /// SetProgress.
    /// </summary>
    void Claim(string id)
    {
        m_claimed[id] = 1;
        ShowRewards();
    }
}
