namespace Crownmere;

/// <summary>Chooses a talent for a lover.</summary>
public sealed class UILoverTalentSelect : TalentSelection
{
    protected override TalentController Owner => LoverTalents;

    public static void Show(string loverId, string slot) => Show(LoverTalents, loverId, slot);
}
