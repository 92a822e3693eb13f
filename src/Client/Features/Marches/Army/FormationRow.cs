namespace Crownmere;

/// <summary>One way in which soldiers can stand, to be chosen when it is known. Its layout is the part "formation_row".</summary>
public sealed class FormationRow : XUIBehaviour
{
    /// <param name="choose">Runs when the player wants it and doesn't have it yet.</param>
    public void Show(TroopFormation formation, bool isChosen, Action choose)
    {
        var name = ZemCityController.GetFormationName(formation.Id);
        var isKnown = formation.IsKnown(ConfigManager.GetTable("tolvar_technology"), City.techView);
        gameObject.Name = $"{formation.Id}";
        xWidget<Sprite>("soldierIcon").SetSpriteName($"MiniS{formation.Kinds[0]}");
        xLabel("soldierName").SetText(name);
        xLabel("detail").SetTextKey($"queue_Advantage_tips{formation.Id}");
        xLabel("unlockDes").SetText(isKnown ? "" : Localization.Get("unlock_need_tec", name));
        foreach (var (mark, isShown) in new[] { ("tick", isChosen), ("shine", isChosen), ("lock", !isKnown), ("soldierFlags", isKnown) })
            xSubObject(mark).SetActive(isShown);
        if (isKnown)
            xWidget<XList>("soldierFlags").Fill(formation.Kinds, static (flag, kind) =>
                flag.GetComponent<Sprite>().SetSpriteName(ZemCityController.GetSoldierTypeSpriteName($"S{kind}")));
        gameObject.SetListener(_ =>
        {
            if (!isKnown)
                UIMgr.instance.ShowMessage(Localization.Get("unlock_need_tec", name), true);
            else if (!isChosen)
                choose();
        });
    }
}
