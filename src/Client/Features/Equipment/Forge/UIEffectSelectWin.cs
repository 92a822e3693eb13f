/*
 * Lists the given effects below an extra first row that stands for no filter. A tap on a row
 * changes m_curSelect and fills the list again to move the check mark. The caller hears the choice
 * when Enter is pressed, after CloseUI has been called.
 */
namespace Crownmere;

/// <summary>Lets the player choose one effect that equipment shall have, or none in particular.</summary>
public sealed class UIEffectSelectWin : XUI
{
    string m_curSelect = "";

    public UIEffectSelectWin() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="cb">Hears the choice as "select"; empty for none.</param>
    public static void Show(List<string> effects, string cur_select, UIEventCallback cb) =>
        UIMgr.instance.ShowUI("EffectSelectWinUI", JsonTree.Create("effects", effects, "cur_select", cur_select, "cb", cb));

    public override void OnShow(XEvent e)
    {
        List<string> effects = ["", .. e.ps.GetStringList("effects")];
        // A selection that is not on offer falls back to "", which is always present as the first
        // row, so the list never opens without a check mark.
        m_curSelect = effects.Contains(e.ps.GetString("cur_select")) ? e.ps.GetString("cur_select") : "";
        UpdateList(effects);
        var cb = e.ps["cb"] as UIEventCallback;
        xButton("Enter").SetListener(_ =>
        {
            CloseUI();
            cb?.Invoke(JsonTree.Create("select", m_curSelect));
        });
    }

    void UpdateList(List<string> effects) => xWidget<XList>("rows").Fill(effects, (row, effect) =>
    {
        row.GetWidget<Label>("name").SetText(Localization.Get(effect == "" ? "word_notfilter" : "buff_name_" + effect));
        row.GetElement("check").SetActive(effect == m_curSelect);
        row.SetListener(_ =>
        {
            m_curSelect = effect;
            UpdateList(effects);
        });
    });
}
