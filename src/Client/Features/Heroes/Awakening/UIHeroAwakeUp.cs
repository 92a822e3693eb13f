/*
 * Compares a hero's present awakening with the next level, in strength and buff by buff. UpdateUI
 * settles whether there is a next level and passes that on: ShowTop draws the icons and the gain
 * in strength, ShowBuff one line per buff of the level shown. At Highest the same screen shows the
 * present state alone, without arrows, second values or button.
 */
namespace Crownmere;

/// <summary>The next level of a hero's awakening, beside what he has now.</summary>
public sealed class UIHeroAwakeUp : AwakeningScreen
{
    const float BesideTheNext = -105;

    protected override string Question => "word_Exclusive_awakening6";

    public static void Show(string heroId) => UIMgr.instance.ShowUI("HeroAwakeUpUI", JsonTree.Create("heroId", heroId));

    public override void UpdateUI(bool maxLvPreview)
    {
        base.UpdateUI(maxLvPreview);
        xLabel("label_title").SetTextKey("word_Exclusive_awakening8");
        var hasNext = m_awake_lv < Highest;
        ShowTop(hasNext);
        // At level 2 the list holds the buffs of level 3, so one that only begins there is listed
        // too. At Highest it holds what he has.
        var shown = hasNext ? m_awake_lv + 1 : Highest;
        xWidget<XList>("awakeList").Fill(AwakeningTable.BuffsOf(m_awakeId, shown).GetKeys(), (line, id) => ShowBuff(line, id, shown));

        var button = xSubObject("intensifyBtn");
        button.SetActive(hasNext);
        button.GetWidget<Label>("Label").SetTextKey(m_awake_lv == 0 ? "word_awaken" : "word_strengthen");
        ShowPrice(button);
    }

    void ShowTop(bool hasNext)
    {
        var (first, second) = (xSubObject("awake1"), xSubObject("awake2"));
        // Both get the same icon, by the present level but at least 1; only their level labels
        // differ.
        foreach (var crystal in (ReadOnlySpan<GameObject>)[first, second])
            crystal.GetWidget<Sprite>("Icon").SetSpriteName(AwakeningTable.Level(m_awakeId, Math.Max(m_awake_lv, 1)).GetString("icon_AWK"));
        xSubObject("Top/arrow").SetActive(hasNext);
        second.SetActive(hasNext);
        // Alone, the first icon stands at 0; it moves aside only when the second one shows.
        first.LocalPosition = first.LocalPosition with { X = hasNext ? BesideTheNext : 0 };
        first.GetWidget<Label>("Lv").SetText(m_awake_lv > 0 ? $"+{m_awake_lv}" : "");
        second.GetWidget<Label>("Lv").SetText($"+{m_awake_lv + 1}");

        var strength = AwakeningTable.Level(m_awakeId, m_awake_lv).GetInt("strength");
        // Rows hold whole strengths, not steps: 1200 now and 1500 next give +300. The text below
        // leaves the gain out when there is no next level.
        var gain = AwakeningTable.Level(m_awakeId, m_awake_lv + 1).GetInt("strength") - strength;
        xLabel("zhanliNum").SetText($"{Tints.Plain}{XUtil.ToFormatString(strength, 1)}[-]" + (hasNext
            ? $"{Tints.Better} +{XUtil.ToFormatString(gain, 1)}[-]"
            : ""));
    }

    void ShowBuff(GameObject line, string id, int level)
    {
        var (now, row) = (AwakeningTable.BuffsOf(m_awakeId, m_awake_lv), AwakeningTable.Buff(id));
        // The id under which he has this buff now, which may differ from the listed one; empty
        // when he has nothing like it.
        var before = AwakeningTable.GetSimilarityBuffId(now, id);
        var after = AwakeningTable.BuffsOf(m_awakeId, level).GetDouble(id);
        var hasNext = level > m_awake_lv;
        line.GetWidget<Sprite>("Icon").SetSpriteName(row.GetString("icon"));
        line.GetWidget<Label>("buffTitle")
            .SetText($"{Localization.Get(row.GetString("name"))} {Localization.Get("mail_function_376", m_awake_lv)}");
        // Only a buff that the next level brings for the first time is called missing; otherwise
        // the present level stands here.
        line.GetWidget<Label>("buffLv1").SetText(hasNext && before == ""
            ? Localization.Get("word_notHaveing")
            : BuildingStars.Level(m_awake_lv));
        line.GetWidget<Label>("buffLv2").SetText(hasNext ? BuildingStars.Level(level) : "");
        line.GetElement("arrow").SetActive(hasNext);
        // Without a next level the value stands alone. Otherwise the present value comes first,
        // and the next one follows in brackets. A new buff starts from factor 0 under its own id,
        // while an old one needs both the id and the factor it has now. The inner [-] ends only
        // the tint of the better value, the last one the plain tint.
        line.GetWidget<Label>("buffVal").SetText(Tints.Plain + AwakeningTable.Describe(id, key => !hasNext ? Percent(id, key, after)
            : (before == "" ? Percent(id, key, 0) : Percent(before, key, now.GetDouble(before)))
                + $" ({Tints.Better}{Percent(id, key, after)}[-])") + "[-]");
    }

    static string Percent(string buff, string key, double factor) =>
        XUtil.ToPercent(AwakeningTable.Value(buff, key, factor));
}
