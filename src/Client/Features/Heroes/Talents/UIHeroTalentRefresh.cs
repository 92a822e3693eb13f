namespace Crownmere;

/// <summary>A talent that was found for a hero.</summary>
public sealed class UIHeroTalentRefresh : TalentFound
{
    protected override TalentController Owner => Talents;

    public static void Show(string heroId, string slot, string oldTalentId, string newTalentId, float oldValue, float newValue) =>
        Show(Talents, heroId, slot, oldTalentId, newTalentId, oldValue, newValue);
}
