namespace Crownmere;

/// <summary>A wonder on the map of the ancient realm.</summary>
public sealed class UIAncientWonder : UIWonderCell
{
    /// <summary>Here no bridge is open for the lords of one kingdom alone.</summary>
    protected override WonderState State => Wonder.GetInt("state") == 0 ? new(WonderState.Phase.Peace, Until("nextOpenTime"))
        : new(WonderState.Phase.Contest, Until("pkEndTime"));

    protected override string Details => !IsQuiet && Type is >= WonderType.TypeAncientCamp and <= WonderType.TypeAncientCity
        ? "Maincity_101" : base.Details;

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
        else if (Type == WonderType.CheckPoint)
            Heroes.ReqHeroMarchList(Place, MARCH_TP.MARCH_TP_ATK_PLAYER, WhileOpen(_ => Confirm(go)));
        else
            Confirm(go);
    }

    int Until(string time) => (int)Math.Max(0, Wonder.GetInt64(time) - Now);

    void Confirm(Action<JsonTree> go) => UIWarFever.Check(x, y, () => IfUnshielded(() => Leave(go)));
}
