namespace Crownmere;

/// <summary>A wonder on the map of the ancient realm.</summary>
public sealed class UIAncientWonder : UIWonderCell
{
    /// <param name="data">The cell: "k", "x" and "y".</param>
    public static void Show(JsonTree? data)
    {
        if (data is not null && !WorldController.isUnionBuildingWantBuild)
            Open("AncientWonderUI", data);
    }

    protected override void IfAllowed(MARCH_TP march, Action<JsonTree> go)
    {
        if (march == MARCH_TP.MARCH_TP_SCOUT)
            Confirm(go);
        else if (!WorldMap.CheckCanMarch(x, y))
            CloseUI();
        else if (march == MARCH_TP.MARCH_TP_ATK_PLAYER && Type == WonderType.CheckPoint)
            Heroes.ReqHeroMarchList(Place, march, WhileOpen(_ => Confirm(go)));
        else
            Confirm(go);
    }

    void Confirm(Action<JsonTree> go) => UIWarFever.Check(x, y, () => IfUnshielded(() => Leave(go)));
}
