namespace Crownmere;

/// <summary>Chooses a talent for a hero.</summary>
public sealed class UIHeroTalentSelect : TalentSelection
{
    protected override TalentController Owner => Talents;

    public static void Show(string heroId, string slot) => Show(Talents, heroId, slot);
}
