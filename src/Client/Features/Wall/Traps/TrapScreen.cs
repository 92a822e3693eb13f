namespace Crownmere;

/// <summary>A screen about the traps of a wall, where one piece of work goes on at a time.</summary>
public abstract class TrapScreen : XUI
{
    string m_wall = "";
    int m_level;

    protected TrapScreen() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>All levels of the wall, by their numbers.</summary>
    protected JsonTree Wall => ConfigManager.GetRow("building", m_wall);

    /// <summary>"effect" of the wall as it stands: "trap_num" is its room, "trap_id" lists the kinds that it knows.</summary>
    protected JsonTree Effect => ZemCityController.GetBuildingCfg(m_wall, m_level)?.GetSubJsonTree("effect") ?? JsonTree.Empty;

    public override void OnStart()
    {
        xButton("UseItem").SetListener(_ => SpeedUp());
        RefreshOn("wall_data");
    }

    public override void OnShow(XEvent e)
    {
        (m_wall, m_level) = (e.ps.GetString("build_id"), e.ps.GetInt("build_lv"));
        UpdateUI();
    }

    /// <summary>Shows everything anew. Others call this by its name.</summary>
    public abstract void UpdateUI();

    protected override void Refresh()
    {
        if (IsActive())
            UpdateUI();
    }

    protected abstract void SpeedUp();

    protected void ShowWork(string bar, string clock, int end, int total)
    {
        var left = Math.Max(0, end - Now);
        xWidget<XProgressSlideBar>(bar).StartProgress(left, Math.Max(1, total), false);
        xWidget<XCountdown>(clock).StartCountdown(left, XCountdown.GetModeBySeconds(left), Refresh);
    }

    /// <summary>Offers what makes the work end sooner.</summary>
    /// <param name="work">How the server calls the work.</param>
    protected static void SpeedUp(enItemType kind, string work, int end, int total, Action<int> then) =>
        Supplies.Open((int)kind, end, total, work, choice => Bag.UseSpeedItems(choice.GetString("itemId"), choice.GetInt("use_num"), work,
            info => then(info.GetInt("extra.endTime")), (int)kind));
}
