namespace Crownmere;

/// <summary>The lord in one line: his face, name and power, his diamonds, and how far he is to his next level.</summary>
public sealed class XLordMainInfo : XUIBehaviour
{
    public override void OnStart()
    {
        RefreshOn("lord.lv", "lord.head", "lord.exp", "lord.sword", "user_info.score.D");
        UpdateUI();
    }

    public void UpdateUI()
    {
        xWidget<XLordHead>("LordIcon").UpdateLordIcon();
        xLabel("label_name").SetText(Markup.Escape(Lord.name));
        xLabel("diamond/combatPower").SetText(XUtil.ToFormatString(Lord.diamond, 1));
        xLabel("icon_power/combatPower").SetText(XUtil.ToFormatString(Lord.sword, 1));
        // After the last level the bar stays full.
        xWidget<Slider>("progress").Value = Lord.maxExp > 0 ? Math.Clamp(Lord.LevelExp / (float)Lord.maxExp, 0, 1) : 1;
    }

    protected override void Refresh() => UpdateUI();
}
