/*
 * Lists a lover's skills and the hearts and talents at hand. Each row is a UILoverSkillItem that
 * gets this screen, asks it for the hearts with GetD4 and counts them down on its label with
 * SetD4Label while the button is held. Refresh writes the true values back when her record, her
 * skills or the bag change.
 */
namespace Crownmere;

/// <summary>What a lover can learn for her lord: hearts train her, and talents raise her to the next level.</summary>
public sealed class UILoverSkill : XUI
{
    string id = "";

    public UILoverSkill() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string id) => UIMgr.instance.ShowUI("LoverSkillUI", JsonTree.Create("id", id));

    public override void OnStart()
    {
        xSubObject(LoverController.TALENT).SetTip(static () => UITip.ShowZemItemTip(LoverController.TALENT));
        xSubObject("D4").SetTip(static () => UITip.ShowZemItemTip(LoverController.HEART));
        RefreshOn("ladyInfo.SkillList", "ladyInfo.resetSkillLog", "ladyInfo.PYList", "bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        id = e.ps.GetString("id");
        xWidget<Toggle>("checkBox").Value = LoverController.IsSkillRedOn(id);
        Refresh();
    }

    public override void CloseUI()
    {
        // The choice for the red dot is stored first, because the screens told below look at their
        // dots again.
        LoverController.NeedSkillRed(id, xWidget<Toggle>("checkBox").Value);
        base.CloseUI();
        foreach (var screen in (ReadOnlySpan<string>)["LoverHomeUI", "LoverDetailsUI", "LoverUI"])
            UIMgr.instance.OnEvent(screen, nameof(UILover.CheckRed));
        // Whoever watches the dot looks again.
        Guide.SetHandleState("loveRedUpdate", !Guide.IsNeedHandle("loveRedUpdate"));
    }

    /// <summary>
    /// Changes the label alone; the record and GetD4 keep the true number, so a preview can be
    /// undone by Refresh.
    /// </summary>
    public void SetD4Label(int val) => xLabel("D4/Label").SetText(XUtil.ToFormatString(val, 1));

    public int GetD4() => Lovers.GetGirlInfo(id)?.GetInt("D4") ?? 0;

    /// <summary>Shows what is true, also after a preview that came to nothing.</summary>
    protected override void Refresh()
    {
        xLabel("TALENT/Label").SetText(XUtil.ToFormatString(Bag.GetItemCount(LoverController.TALENT), 1));
        SetD4Label(GetD4());
        xLabel("lab_sword").SetText(XUtil.ToFormatString(Lovers.skill_sword(id), 1));
        xWidget<XList>("list").Fill(LoverController.GetGirlSkillId(id), (row, skill) =>
            row.GetComponent<UILoverSkillItem>()!.SetInfo(id, skill, this));
    }
}
