namespace Crownmere;

/// <remarks>A free place: a plot on which the player may build, or one that is still locked.</remarks>
public abstract partial class SceneItem
{
    /// <summary>What kinds of buildings a free place offers; an empty name for none.</summary>
    protected virtual string PlotChoice => "";

    protected JsonTree PlaceRow => ConfigManager.GetRow("building_pos", idu);

    /// <summary>What keeps the place closed: what its sign says, and what the player is told on a tap. Null for a free one.</summary>
    protected virtual (string Sign, string Reason)? PlotLock
    {
        get
        {
            var level = PlaceRow.GetInt("unlock_b1_lv");
            return City.castleLevel >= level ? null
                : ($"{level}", $"{Localization.Get("lord_talents_9")}: {Localization.Get("build_name_B1")} {BuildingStars.Level(level)}");
        }
    }

    protected void B0Build()
    {
        foreach (var part in (ReadOnlySpan<string>)["level_tip", "worker"])
            gameObject.Find(part)?.SetActive(false);
        if (PlotLock is var (sign, reason))
        {
            ShowPicture("plot_locked", () => UIMgr.instance.ShowMessage(reason));
            ShowLock("caodisuo", sign);
            return;
        }
        ShowPicture(NoBuilding, OnB0Click);
        ShowLock(null, "");
    }

    /// <summary>Brings the plot into view and offers what can be built there.</summary>
    protected void OnB0Click()
    {
        if (PlotChoice != "")
            UIMainCity.MoveToBuildIdu(idu, () => UICityFunctionBuilding.Show(PlotChoice, idu));
    }
}
