/*
 * Shows what the next star of a skill adds and costs, and asks the server for it. Refresh looks up
 * the row for the star after the present one and leaves its price in m_need, which Upgrade and
 * ShowWays read later. A sent request changes nothing here itself; the screen follows when the
 * dragon's skills or the bag change.
 */
using System.Globalization;

namespace Crownmere;

/// <summary>Gives a skill of the dragon its next star, which adds a part to all that it does.</summary>
public sealed class UIDragonSkillUpStar : XUI
{
    (string Id, int Count) m_need = ("", 0);

    public UIDragonSkillUpStar() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string SkillId => viewData!.GetString("skillId");

    /// <summary>
    /// An unlearned skill counts as having no stars.
    /// </summary>
    int Star => Dragon.SkillInfo(SkillId)?.GetInt("star") ?? 0;

    public static void Show(string id) => UIMgr.instance.ShowUI("DragonSkillUpStarUI", JsonTree.Create("skillId", id));

    public override void OnStart()
    {
        xButton("btnUpStar").SetListener(_ => Upgrade());
        xButton("btnReset").SetListener(_ =>
        {
            if (Star > 0)
                UIDragonResetSkill.Show(UIDragonResetSkill.resetType.resetStar, SkillId);
        });
        xButton("btnHelp").SetListener(static _ => UIRule.Show(-1, Localization.Get("dragonSkillFormula"), "word_ruleDescription"));
        RefreshOn("dragon.sk", "bagView.item_list");
    }

    protected override void Refresh()
    {
        // Null after the last star, which then swaps the upgrade part for the one that says so.
        var next = ConfigManager.GetConfig("lair_skill_effect", $"{SkillId}.{Star + 1}");
        xWidget<DragonSkillHead>("head").Show(SkillId);
        xSubObject("btnReset").SetPossible(Star > 0);
        xSubObject("upStar").SetActive(next is not null);
        xSubObject("maxStar").SetActive(next is null);
        var now = BonusOf(Star);
        // At the last star the present bonus takes the place of the new one, with nothing before
        // it.
        xWidget<Change>("bonus").Show(Localization.Get("dragonSkillBuff"), next is null ? "" : now,
            next is null ? now : BonusOf(Star + 1), next is null ? 0 : 1);
        // Only the first key of the price counts.
        if (next?.GetSubJsonTree("need") is not { } need || need.GetKeys() is not [var item, ..])
            return;
        m_need = (item, need.GetInt(item));
        xWidget<Cost>("cost").Show(item, m_need.Count, ShowWays);
    }

    string BonusOf(int star) => $"+{XUtil.ToPercent(DragonController.SkillAddByStar(SkillId, star))}";

    void Upgrade()
    {
        // Compares with the price from the last Refresh, not with one read afresh.
        if (Bag.GetItemCount(m_need.Id) >= m_need.Count)
        {
            Dragon.RequestDragonSkillUpStar(SkillId);
            return;
        }
        UIMgr.instance.ShowMessage("msg_code_202");
        ShowWays();
    }

    void ShowWays() => UIGetItem.Show("Item", m_need.Id, null, m_need.Count);
}
