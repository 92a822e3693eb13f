/*
 * Lets the player pick the great prize, which ends the current round and deals a new deck. OnShow
 * starts from the prize in force, a click on a cell moves m_selectId, and Confirm checks it and
 * sends it through Finish. Closing the window, with or without a choice, runs the callback from
 * Show once, and so the main window redraws itself.
 */
namespace Crownmere;

/// <summary>The choice of the great prize of the divination. It ends a round and brings new cards.</summary>
public sealed class UIDivinationNewSelectReward : XUI
{
    UIEventCallback? m_cb;
    string m_selectId = "";

    public UIDivinationNewSelectReward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static JsonTree View => Player.GetTree(ZemActivityController.Divination);

    /// <summary>Nothing is lost when no prize was chosen before, or when all cards were turned.</summary>
    static bool NeedsNoQuestion => View.GetInt("set_first") == 0
        || ZemActivityController.GetDivineRecord(View.GetSubJsonTree("divine_data"))?.Count
            == View.GetStringList("divine_data.poker").Count;

    /// <param name="cb">Runs when the window closes.</param>
    public static void Show(UIEventCallback? cb) => UIMgr.instance.ShowUI("DivinationNewSelectRewardUI", JsonTree.Create("cb", cb));

    public override void OnStart() => xButton("Confirm").SetListener(_ => Confirm());

    public override void OnShow(XEvent e)
    {
        m_cb = e.ps.GetUIEventCallback("cb");
        m_selectId = View.GetString("reward_id");
        var cost = ZemActivityController.GetDivineRefreshCost();
        // With nine cards, nine turned need no question and eight do. With none turned the record
        // is null, which equals no count, so the question comes too.
        xLabel("Hint").SetTextKey(NeedsNoQuestion ? "wold_Divination_4" : "wold_Divination_5");
        xWidget<PriceTag>("Confirm").Show("DIVINE3", cost);
        ShowPrizes();
    }

    public override void OnClose(XEvent e)
    {
        // Cleared before the call, so that it can't run twice, even if it leads back to this
        // window.
        var then = m_cb;
        m_cb = null;
        then?.Invoke(JsonTree.Empty);
    }

    void ShowPrizes()
    {
        var prizes = ZemActivityController.GetDivineLotteryGameBigPrizeCfg();
        xWidget<XList>("Prizes").Fill(prizes.GetKeys(), (cell, id) =>
        {
            var (item, count) = (prizes.GetString(id + ".item"), prizes.GetInt(id + ".num"));
            cell.GetWidget<XZemViewBox>("vb").SetItem(item, count);
            cell.GetWidget<Label>("Name").SetText(ZemItemController.GetItemName(item));
            cell.GetElement("Chosen").SetActive(id == m_selectId);
            foreach (var part in (ReadOnlySpan<GameObject>)[cell, cell.GetElement("vb")])
                part.SetListener(_ =>
                {
                    m_selectId = id;
                    ShowPrizes();
                    UITip.ShowZemItemTip(item);
                });
        });
    }

    void Confirm()
    {
        // Nothing chosen reads as "" or "0"; the empty id must not get past this check, as
        // TarotFinsh parses it as a number. The first choice costs 0, so a lack of stones doesn't
        // stop it.
        if (m_selectId is "" or "0")
            UIMgr.instance.ShowMessage("wold_Divination_8");
        else if (Bag.GetItemCount(ItemIds.StarStone) < ZemActivityController.GetDivineRefreshCost())
            UIMgr.instance.ShowMessage("no_enough_item");
        else if (NeedsNoQuestion)
            Finish();
        else
            UIMgr.instance.ShowMessageBox("Divine_play_event13", MessageBoxMode.CUSTOM_CLOSE, [Localization.Get("word_ok")],
                _ => Finish(), tip: "word_prompt");
    }

    /// <summary>
    /// The new deck and prize are stored before the callback closes the window, so whoever redraws
    /// on closing sees them.
    /// </summary>
    void Finish() => Activities.TarotFinsh(m_selectId, WhileOpen(_ => CloseUI()));
}
