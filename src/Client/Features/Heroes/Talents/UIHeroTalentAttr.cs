namespace Crownmere;

/// <summary>What ten studies have brought, one by one and in all.</summary>
public sealed class UIHeroTalentAttr : TalentStudy
{
    protected override string Again => "btn_ten";

    protected override int Kind => 2;

    public static void Show(string heroId, string slot, List<float> list_add_value) => Show("HeroTalentAttrUI", heroId, slot, list_add_value);

    protected override void ShowGains(string talent, float value, float gain)
    {
        var row = xSubObject("tablen_1");
        TalentCell.ShowValue(row, talent, m_hero_id, m_slot, value, gain: gain);
        row.GetWidget<Label>("label_buff_name").SetText(
            $"{Localization.Get(HeroTalentController.GetTalentCfg(talent, m_hero_id)?.GetString("name") ?? "")} +{TalentCell.Percent(value - gain)}");
        xLabel("label_buff_total").SetText($"[FFE5C4]{Localization.Get("heroTaTotal")}[-][09AC01]+{TalentCell.Percent(gain)}[-]");
        xWidget<XList>("list").Fill(Gains.Index(), static (line, study) =>
        {
            line.GetWidget<Label>("label_times").SetText($"{study.Index + 1}");
            line.GetWidget<Label>("label_value").SetText(TalentCell.Percent(study.Item));
        });
    }

    protected override float GainOf(List<float> gains) => gains.Sum();

    protected override int Price => HeroTalentController.ComprehendTenTimesNeedStoneNums(m_hero_id, m_slot);
}
