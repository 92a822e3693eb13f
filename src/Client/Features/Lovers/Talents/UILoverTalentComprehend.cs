namespace Crownmere;

/// <summary>What a lover has learned in a study of a talent in its place.</summary>
public sealed class UILoverTalentComprehend : TalentOneStudy
{
    protected override TalentController Owner => LoverTalents;

    public static void Show(string loverId, string slot, List<float> list_add_value) =>
        Show(LoverTalents, isOne: true, loverId, slot, list_add_value);
}
