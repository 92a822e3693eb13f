namespace Crownmere;

/// <summary>Chooses how the soldiers of an army stand in battle.</summary>
public sealed class UITroopFormation : XUI
{
    int soldier_formation;

    public UITroopFormation() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="soldier_formation">The present one.</param>
    /// <param name="cb">Gets each one that the player chooses.</param>
    public static void Show(int soldier_formation, Action<int> cb) =>
        UIMgr.instance.ShowUI("TroopFormationUI", JsonTree.Create("soldier_formation", soldier_formation, "cb", cb));

    public override void OnShow(XEvent e)
    {
        soldier_formation = e.ps.GetInt("soldier_formation");
        Refresh();
    }

    protected override void Refresh() => xWidget<XList>("marchList").Fill(TroopFormation.All, (row, formation) =>
        row.GetComponent<FormationRow>()!.Show(formation, formation.Id == soldier_formation, () => Choose(formation.Id)));

    void Choose(int formation)
    {
        soldier_formation = formation;
        Refresh();
        (viewData!.GetObject("cb") as Action<int>)?.Invoke(formation);
    }
}
