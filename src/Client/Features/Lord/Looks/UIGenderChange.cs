namespace Crownmere;

/// <summary>Says whether the lord is a man or a woman. A second tap takes the choice back.</summary>
public sealed class UIGenderChange : XUI
{
    const int Present = -1;

    static readonly (string Side, int Sex)[] s_sides = [("ManInfo", 1), ("WomanInfo", 2)];

    int curSex, lastSex;

    public UIGenderChange() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="sex">1 for a man, 2 for a woman, 0 for neither; -1 as the lord is now.</param>
    public static void Show(int sex) =>
        UIMgr.instance.ShowUI("GenderChangeUI", JsonTree.Create("sex", sex == Present ? Player.GetInt("lord.sex") : sex));

    public override void OnStart()
    {
        foreach (var (side, sex) in s_sides)
            xSubObject(side).SetListener(_ => OnSelectSex(sex));
        xButton("HelpBtn").SetListener(static _ => UITip.ShowTextTip(Localization.Get("gender_change_tips")));
        xButton("ConfirmBtn").SetListener(_ => Confirm());
    }

    public override void OnShow(XEvent e)
    {
        lastSex = e.ps.GetInt("sex");
        UpdateSex(lastSex);
    }

    void OnSelectSex(int clickSex) => UpdateSex(curSex == clickSex ? 0 : clickSex);

    void UpdateSex(int sex)
    {
        curSex = sex;
        foreach (var (side, own) in s_sides)
            foreach (var mark in (ReadOnlySpan<string>)["Light", "Sure"])
                xSubObject($"{side}/{mark}").SetActive(own == sex);
    }

    void Confirm()
    {
        if (curSex == lastSex)
        {
            CloseUI();
            return;
        }
        City.SetSex(curSex, WhileOpen(_ =>
        {
            UIMgr.instance.ShowMessage("msg_changed_succes", true);
            CloseUI();
        }));
    }
}
