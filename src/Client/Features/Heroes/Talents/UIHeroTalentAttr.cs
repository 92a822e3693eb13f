namespace Crownmere;

/// <summary>What a hero has learned in ten studies.</summary>
public sealed class UIHeroTalentAttr : TalentTenStudies
{
    protected override TalentController Owner => Talents;

    public static void Show(string heroId, string slot, List<float> list_add_value) =>
        Show(Talents, isOne: false, heroId, slot, list_add_value);
}
