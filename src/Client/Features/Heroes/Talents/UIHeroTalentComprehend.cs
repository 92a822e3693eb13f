namespace Crownmere;

/// <summary>What a study has brought, with the way to the next one.</summary>
public sealed class UIHeroTalentComprehend : TalentStudy
{
    protected override string Again => "btn_one";

    protected override int Kind => 1;

    public static void Show(string heroId, string slot, List<float> list_add_value) => Show("HeroTalentComprehendUI", heroId, slot, list_add_value);

    protected override void ShowGains(string talent, float value, float gain)
    {
        TalentCell.ShowValue(xSubObject("tablen_1"), talent, m_hero_id, m_slot, value - gain);
        TalentCell.ShowValue(xSubObject("tablen_2"), talent, m_hero_id, m_slot, value, gain: gain);
    }

    protected override float GainOf(List<float> gains) => gains.FirstOrDefault();

    protected override int Price => HeroTalentController.ComprehendOneTimeNeedStoneNums(m_hero_id, m_slot);
}
