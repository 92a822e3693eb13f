namespace Crownmere;

/// <summary>What a lover has learned in ten studies of a talent in its place.</summary>
public sealed class UILoverTalentAttr : TalentTenStudies
{
    protected override TalentController Owner => LoverTalents;

    public static void Show(string girl_id, string slot, List<float> list_add_value) =>
        Show(LoverTalents, isOne: false, girl_id, slot, list_add_value);
}
