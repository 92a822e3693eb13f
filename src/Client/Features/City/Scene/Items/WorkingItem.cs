namespace Crownmere;

/// <summary>A building in which work goes on that takes time. Its bar shows how much of it is left.</summary>
public abstract class WorkingItem : SceneItem
{
    /// <summary>When the work ends, how long it takes in all, its icon, and what follows it.</summary>
    protected sealed record Work(int End, int Total, string Icon, StdCallbackFunc? Then = null);

    protected virtual Work? OwnWork => null;

    protected virtual bool HasLevelSign => true;

    /// <summary>The work that the bar tells of.</summary>
    protected virtual Work? ShownWork => OwnWork;

    protected override void Refresh()
    {
        ShowProgress();
        base.Refresh();
    }

    /// <summary>
    /// Shows the level on a sign, with an arrow when the next one can be built: a yellow one while only goods are missing.
    /// </summary>
    protected void ResourcesCondition()
    {
        var isShown = HasLevelSign && IsOpen && Row(m_build_lv)?.GetInt("upgrade") > 0;
        var sign = xSubObject("level_tip");
        sign.SetActive(isShown);
        if (!isShown)
            return;
        var tip = m_data?.GetInt("tips") ?? 0;
        var (plate, level) = m_build_lv <= LevelRules.LastLevel ? ("image_diaopai", m_build_lv)
            : ("image_diaopaixing", LevelRules.Stars(tip > 0 ? tip - 1 : m_build_lv).Stars);
        sign.GetWidget<Sprite>("level_bg").SpriteName = plate;
        sign.GetElement("level").GetComponent<Label>().SetInt(level);

        var next = Row(m_build_lv + 1);
        var canRise = next is not null && City.CheckLordLvCondition(next, out _) && City.CheckBuildCondition(next, out _);
        var arrow = sign.GetElement("level_up");
        arrow.SetActive(canRise);
        if (!canRise)
            return;
        var canPay = City.CheckItemConditon(next!, out _) && City.CheckResConditon(next!, out _);
        arrow.GetComponent<Sprite>()!.SpriteName = canPay ? "diaopaijiantou" : "diaopaijiantou_huang";
    }

    protected JsonTree? Row(int level) => ZemCityController.GetBuildingCfg(m_build_id, level);

    void ShowProgress()
    {
        var work = ShownWork;
        var seconds = (work?.End ?? 0) - Now;
        var progress = xSubObject("Progress");
        progress.SetActive(seconds > 0);
        if (work is null || seconds <= 0)
            return;
        progress.GetWidget<Sprite>("icon").SpriteName = work.Icon;
        progress.GetWidget<XCountdown>("xcountDown").StartCountdown(seconds, work.Then);
        progress.GetWidget<XCountdown>("xcountDown").KeepStep();
        progress.GetWidget<XProgressSlideBar>("timeProgress").StartProgress(seconds, Math.Max(work.Total, seconds), false);
    }
}
