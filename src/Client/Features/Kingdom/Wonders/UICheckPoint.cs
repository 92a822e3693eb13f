namespace Crownmere;

/// <summary>A check point on the world map. Nobody asks before armies go there.</summary>
public sealed class UICheckPoint : UIWonderCell
{
    /// <param name="data">The cell: "k", "x" and "y".</param>
    public static void Show(JsonTree data) => Open("CheckPointUI", data);

    protected override void IfAllowed(MARCH_TP march, Action<JsonTree> go)
    {
        if (march != MARCH_TP.MARCH_TP_SCOUT)
            Leave(go);
        else if (!City.CheckMarch())
            UIMgr.instance.ShowMessage("Maincity_86");
        else
            Leave(static place =>
                WorldMap.ReqMarchOut(new(place.GetInt("k"), place.GetInt("x"), place.GetInt("y"), MARCH_TP.MARCH_TP_SCOUT)));
    }
}
