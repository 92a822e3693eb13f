/*
 * Lets the player put one prize of a colour's pool into a cell of the ring. OnShow marks the
 * earlier choice, a tap in the list changes only m_selectItemName, and Choose sends it. The reply
 * goes into the view, and the expedition's screen redraws its cells before this one closes.
 */
namespace Crownmere;

/// <summary>The prizes of a colour, of which the player puts one into a cell of the heroes' expedition.</summary>
public sealed class UIHeroExpeditionOptional : XUI
{
    JsonTree m_data = JsonTree.Empty;
    string m_selectItemName = "";
    int m_quality, m_pos;

    public UIHeroExpeditionOptional() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="data">The expedition's view.</param>
    /// <param name="pos">The cell, from 1.</param>
    public static void Show(JsonTree data, int quality, int pos) =>
        UIMgr.instance.ShowUI("HeroExpeditionOptionalUI", JsonTree.Create("data", data, "quality", quality, "pos", pos));

    public override void OnStart() => xButton("SureBtn").SetListener(_ => Choose());

    public override void OnShow(XEvent e)
    {
        (m_data, m_quality, m_pos) = (e.ps.GetTree("data"), e.ps.GetInt("quality"), e.ps.GetInt("pos"));
        var pool = ConfigManager.GetRow("lottery_heroevent_item", $"{m_quality}");
        var chosen = m_data.GetSubJsonTree($"user_change.{m_pos}")?.GetKeys().FirstOrDefault() ?? "";
        // A prize chosen at another colour may not be in this pool; then nothing is selected, and
        // the button waits for a new choice.
        m_selectItemName = pool.ContainsKey(chosen) ? chosen : "";
        UpdateUI(pool);
    }

    void UpdateUI(JsonTree pool)
    {
        xWidget<XList>("List").Fill(pool.GetKeys(), (cell, item) =>
        {
            cell.GetWidget<XZemViewBox2>("vb").SetItem(item, pool.GetInt64(item));
            cell.GetWidget<Label>("name").SetText(ZemItemController.GetItemName(item));
            cell.GetElement("select").SetActive(item == m_selectItemName);
            cell.GetElement("touch").SetListener(_ =>
            {
                m_selectItemName = item;
                // The whole list is filled again, so that the mark leaves the former prize.
                UpdateUI(pool);
            });
        });
        xSubObject("SureBtn").SetPossible(m_selectItemName != "");
    }

    void Choose()
    {
        if (m_selectItemName == "")
            UIMgr.instance.ShowMessage("expedition_choose");
        else
            Calendar.HeroicExpeditionUser(WhileOpen(reply =>
            {
                // UpdateMiddle draws from the expedition's own m_data, so this relies on Show
                // having been given that same tree, and must come before the call.
                m_data["user_change"] = reply["user_change"];
                UIMgr.instance.GetUI(UIHeroExpedition.Screen)?.GetComponent<UIHeroExpedition>()?.UpdateMiddle();
                CloseUI();
            }), m_selectItemName, m_pos);
    }
}
