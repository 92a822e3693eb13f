namespace Crownmere;

/// <summary>Chooses a talent for a lover.</summary>
public sealed class UILoverTalentSelect : TalentSelection
{
    protected override TalentController Owner => LoverTalents;

    public static void Show(string loverId, string slot) =>
        UIMgr.instance.ShowUI("LoverTalentSelectUI", JsonTree.Create("heroId", loverId, "slot", slot));
}
