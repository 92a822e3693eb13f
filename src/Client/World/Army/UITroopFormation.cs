/*
 * Lists the formations and reports the one that the player taps. Show packs the present formation
 * and the callback into the view data, OnShow takes the number out, and Refresh draws a place for
 * each entry of TroopFormation.All. A tap on a known formation that isn't chosen yet goes to
 * Choose, which redraws the list and calls back. Choosing doesn't close the screen, so the
 * callback may run several times.
 */
namespace Crownmere;

/// <summary>Chooses how the soldiers of an army stand in battle.</summary>
public sealed class UITroopFormation : XUI
{
    /// <summary>
    /// The id that Refresh compares each formation with; set it before redrawing, or the tick stays
    /// on the former one.
    /// </summary>
    int soldier_formation;

    public UITroopFormation() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="soldier_formation">The present one.</param>
    /// <param name="cb">Gets each one that the player chooses.</param>
    public static void Show(int soldier_formation, Action<int> cb) =>
        UIMgr.instance.ShowUI("TroopFormationUI", JsonTree.Create("soldier_formation", soldier_formation, "cb", cb));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        soldier_formation = e.ps.GetInt("soldier_formation");
        Refresh();
    }

    protected override void Refresh() => xWidget<XList>("marchList").Fill(TroopFormation.All, (place, formation) =>
    {
        var (name, isChosen) = (ZemCityController.GetFormationName(formation.Id), formation.Id == soldier_formation);
        // Worked out anew at each redraw from the technology table and the city's techView;
        // without the table an empty tree is passed instead.
        var isKnown = formation.IsKnown(ConfigManager.GetConfig("tolvar_technology") ?? JsonTree.Empty, City.techView);
        place.Name = $"{formation.Id}";
        place.GetWidget<Sprite>("soldierIcon").SetSpriteName($"MiniS{formation.Kinds[0]}");
        place.GetWidget<Label>("soldierName").SetText(name);
        place.GetWidget<Label>("detail").SetTextKey($"queue_Advantage_tips{formation.Id}");
        place.GetWidget<Label>("unlockDes").SetText(isKnown ? "" : Localization.Get("unlock_need_tec", name));
        // Each mark is set both ways, so a redraw also clears old ones: when the choice goes from
        // 1 to 2, place 1 loses its tick and shine.
        foreach (var (mark, isShown) in new[] { ("tick", isChosen), ("shine", isChosen), ("lock", !isKnown), ("soldierFlags", isKnown) })
            place.GetElement(mark).SetActive(isShown);
        if (isKnown)
            place.GetWidget<XList>("soldierFlags").Fill(formation.Kinds, static (flag, kind) =>
                flag.GetComponent<Sprite>().SetSpriteName(ZemCityController.GetSoldierTypeSpriteName($"S{kind}")));
        // The tap uses isKnown and isChosen as they were at this drawing. A locked formation only
        // brings a message, and a tap on the chosen one does nothing, so the callback isn't run
        // for it.
        place.SetListener(_ =>
        {
            if (!isKnown)
                UIMgr.instance.ShowMessage(Localization.Get("unlock_need_tec", name));
            else if (!isChosen)
                Choose(formation.Id);
        });
    });

    void Choose(int formation)
    {
        // Stored before Refresh, which reads it; the callback comes last, when the list already
        // shows the new choice, and is skipped if the view data holds no Action<int>.
        soldier_formation = formation;
        Refresh();
        (viewData!.GetObject("cb") as Action<int>)?.Invoke(formation);
    }
}
