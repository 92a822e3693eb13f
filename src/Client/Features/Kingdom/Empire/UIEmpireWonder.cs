namespace Crownmere;

/// <summary>The capital of the empire or one of its fortresses on the world map.</summary>
public sealed class UIEmpireWonder : UIWonderCell
{
    protected override string Details => Type == WonderType.EmpireCapital ? "imperialWarInfo" : "emperorGloryFortressInfo";

    /// <param name="data">The map's record of the cell.</param>
    public static void Show(JsonTree? data)
    {
        if (data is not null && !IsHidden(data))
            Open("EmpireWonderUI", data);
    }

    protected override void ShowDetails(int k, int id) => UIEmpireWonderDetail.Show(k, id);

    protected override void IfAllowed(MARCH_TP march, Action<JsonTree> go)
    {
        if (march != MARCH_TP.MARCH_TP_SCOUT && !WorldMap.CheckCanMarch(x, y))
            CloseUI();
        else
            UIWarFever.Check(x, y, () => IfUnshielded(() => Leave(go)));
    }
}
