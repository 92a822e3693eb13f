/*
 * Shows the buffs that a hero's awakening holds at its highest level, whether he has them yet or
 * not. Show does nothing for a hero the player doesn't own. UpdateUI lets the base class do its
 * part first, then draws title, icon, strength and price by the inherited m_awake_lv and hands
 * each buff id to ShowBuff. A further level isn't bought here: that button leads on to
 * UIHeroAwakeUp.
 */
namespace Crownmere;

/// <summary>All that can ever awaken in a hero, and at which level.</summary>
public sealed class UIHeroAwake : AwakeningScreen
{
    protected override string Question => "word_Exclusive_awakening5";

    public static void Show(string heroId)
    {
        if (Heroes.IsOwnHero(heroId))
            UIMgr.instance.ShowUI("HeroAwakeUI", JsonTree.Create("heroId", heroId));
    }

    public override void UpdateUI(bool maxLvPreview)
    {
        base.UpdateUI(maxLvPreview);
        xLabel("label_title").SetTextKey(m_maxLvPreview ? "word_Exclusive_awakening10"
            : m_awake_lv > 0 ? "word_Exclusive_awakening12" : "word_Exclusive_awakening1");
        // A hero at level 0 borrows the row of level 1, so his icon can show; his strength is
        // still written as 0 below.
        var row = AwakeningTable.Level(m_awakeId, Math.Max(m_awake_lv, 1));
        xWidget<Sprite>("Top/Icon").SetSpriteName(row.GetString("icon_AWK"));
        xLabel("zhanliNum").SetText(m_awake_lv > 0 ? XUtil.ToFormatString(row.GetInt("strength"), 1) : "0");
        xLabel("Top/Lv").SetText(m_awake_lv > 0 ? $"+{m_awake_lv}" : "");
        xWidget<XList>("awakeList").Fill(AwakeningTable.BuffsOf(m_awakeId, Highest).GetKeys(), ShowBuff);

        var (start, more) = (xSubObject("startBtn"), xSubObject("intensifyBtn"));
        start.SetActive(m_awake_lv == 0);
        // At level 0 only the first button shows, from 1 to Highest - 1 only this one, and at
        // Highest neither.
        more.SetActive(m_awake_lv > 0 && m_awake_lv < Highest);
        ShowPrice(start);
        ShowTip(more);
        more.SetListener(_ =>
        {
            if (Heroes.CheckHeroAwakeUp(m_heroId, true, true))
                UIHeroAwakeUp.Show(m_heroId);
        });
    }

    void ShowBuff(GameObject line, string id)
    {
        var opens = AwakeningTable.GetBuffAwakeLv(m_awakeId, id);
        // A buff that opens at 3 is locked for a hero at level 2 and shows its values of level 3;
        // from level 3 on it shows those of his own level.
        var isLocked = m_awake_lv < opens;
        // What is still locked shows what it will begin with.
        var buffs = AwakeningTable.BuffsOf(m_awakeId, isLocked ? opens : m_awake_lv);
        // The ids listed are those of Highest, and a lower level may hold a similar one in their
        // place. Values are read under that id, name and icon under the listed one.
        var now = AwakeningTable.GetSimilarityBuffId(buffs, id);
        var row = AwakeningTable.Buff(id);
        line.GetWidget<Sprite>("Icon").SetSpriteName(row.GetString("icon"));
        line.GetWidget<Label>("buffTitle").SetText(Localization.Get(row.GetString("name")) + " "
            + (isLocked ? Localization.Get("word_Exclusive_awakening3", opens) : Localization.Get("mail_function_376", m_awake_lv)));
        line.GetElement("Lock").SetActive(isLocked);
        line.GetWidget<Label>("buffVal").SetText(AwakeningTable.Describe(now,
            key => XUtil.ToPercent(AwakeningTable.Value(now, key, buffs.GetDouble(now)))));
    }
}
