/*
 * Shows the price of a reset and the items that come back, then sends the request. Show stores the
 * kind and the skill in viewData, and IsStar, SkillId and Price read them from there each time.
 * OnShow takes the returns from ResetStarItems or ResetLvItems; the OK button hands Reset to
 * Shop.UseDiamond as its callback.
 */
namespace Crownmere;

/// <summary>Asks before a skill of the dragon loses its levels or its stars, and shows what comes back for them.</summary>
public sealed class UIDragonResetSkill : XUI
{
    public UIDragonResetSkill() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public enum resetType { resetLv = 1, resetStar = 2 }

    bool IsStar => viewData!.GetInt("type") == (int)resetType.resetStar;

    string SkillId => viewData!.GetString("skillId");

    int Price => ConfigManager.rules.GetInt(IsStar ? "lair_skill_star_reset" : "lair_skill_lv_reset");

    public static void Show(resetType tp, string skillId) =>
        UIMgr.instance.ShowUI("DragonResetSkillUI", JsonTree.Create("type", (int)tp, "skillId", skillId));

    public override void OnStart()
    {
        // This screen is already the question, so the shop's own message box is turned off.
        xButton("btnOk").SetListener(_ => Shop.UseDiamond(Price, Reset, show_message_box: false));
        xButton("btnCancel").SetListener(_ => CloseUI());
    }

    public override void OnShow(XEvent e)
    {
        // A skill the dragon doesn't have counts as one with no stars, level or experience.
        var skill = Dragon.SkillInfo(SkillId) ?? JsonTree.Empty;
        xLabel("message").SetText(Localization.Get(IsStar ? "dragonSkillReset" : "dragonResetDesc",
            $"{Tints.Worse}{skill.GetInt(IsStar ? "star" : "lv")}[-]", Localization.Get(DragonController.SkillName(SkillId))));
        xWidget<PriceTag>("btnOk").Show("D", Price);
        var back = IsStar ? ResetStarItems(SkillId, skill.GetInt("star")) : ResetLvItems(skill.GetInt("exp"));
        xWidget<XList>("items").Fill(back.FindAll(static item => item.Value > 0), static (cell, item) =>
        {
            var box = cell.GetComponent<XZemViewBox>()!;
            box.showCount = true;
            box.SetItem(item.Key, item.Value);
        });
    }

    /// <summary>All experience in as large items as it takes; the smallest stands first. What is less than that is lost.</summary>
    public static List<KeyValuePair<string, int>> ResetLvItems(int expCount)
    {
        List<KeyValuePair<string, int>> items = [];
        foreach (var item in Bag.GetItemsByType(enItemType.DragonSkillExp).OrderByDescending(static item => item.GetInt("effect.LS_EXP")))
        {
            // With items worth 1000, 100 and 20, 1250 experience gives one, two and two of them,
            // and 10 is lost. An item worth 0 gets a count of 0 instead of a division by zero;
            // OnShow leaves such entries out.
            var each = item.GetInt("effect.LS_EXP");
            items.Insert(0, new(item.GetString("id"), each > 0 ? expCount / each : 0));
            expCount = each > 0 ? expCount % each : expCount;
        }
        return items;
    }

    /// <summary>What the stars have cost.</summary>
    public static List<KeyValuePair<string, int>> ResetStarItems(string id, int star)
    {
        var sum = new JsonTree();
        // Two stars add up rows 2, 1 and 0. Of each row only the first item of its need counts,
        // and a missing row is skipped.
        for (; star >= 0; star--)
            if (ConfigManager.GetConfig("lair_skill_effect", $"{id}.{star}")?.GetSubJsonTree("need") is { } need
                && need.GetKeys() is [var item, ..])
                sum.AddInt(item, need.GetInt(item));
        return sum.GetKeys().ConvertAll(item => new KeyValuePair<string, int>(item, sum.GetInt(item)));
    }

    void Reset()
    {
        // CloseUI goes along as the callback, so the screen isn't closed here.
        if (IsStar)
            Dragon.RequestDragonResetSkillStar(SkillId, CloseUI);
        else
            Dragon.RequestDragonResetSkillLv(SkillId, CloseUI);
    }
}
