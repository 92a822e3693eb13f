namespace Crownmere;

/// <summary>What a hero has learned in a study.</summary>
public sealed class UIHeroTalentComprehend : TalentOneStudy
{
    protected override TalentController Owner => Talents;

    public static void Show(string heroId, string slot, List<float> list_add_value) =>
        Show(Talents, isOne: true, heroId, slot, list_add_value);
}
