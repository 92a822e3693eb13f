namespace Crownmere;

/// <summary>A talent that was found for a lover.</summary>
public sealed class UILoverTalentRefresh : TalentFound
{
    protected override TalentController Owner => LoverTalents;

    public static void Show(string loverId, string slot, string oldTalentId, string newTalentId, float oldValue, float newValue) =>
        Show(LoverTalents, loverId, slot, oldTalentId, newTalentId, oldValue, newValue);
}
