/*
 * Offers the two packs of the season and hands the chosen one to the shop once the player has
 * agreed. The ids of the packs come from the season's tree, their prices and contents from
 * "payment_pc_h5". OnShow fills both halves through ShowTier; the payment itself is noticed by
 * UIBattleSeason.
 */
namespace Crownmere;

/// <summary>Sells the pass of the season, plain or with more.</summary>
public sealed class UIBattleSeasonBuySeason : XUI
{
    internal const string Screen = "BattleSeasonBuySeasonUI";

    public UIBattleSeasonBuySeason() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static JsonTree m_data => ZemActivityController.SeasonView;

    static string m_highPaymentId => m_data.GetString("times.pack");

    static string m_luxuryPaymentId => m_data.GetString("times.s_pack");

    public static void Show() => UIMgr.instance.ShowUI(Screen);

    public override void OnStart()
    {
        // The id is read at the click, so it belongs to the season held at that moment.
        xButton("HighBtn").SetListener(static _ => Buy(m_highPaymentId));
        xButton("LuxuryBtn").SetListener(static _ => Buy(m_luxuryPaymentId));
    }

    public override void OnShow(XEvent e)
    {
        xLabel("TitleBG/title").SetTextKey("battleSeason_title_" + ZemActivityController.GetBattleSeasonId());
        ShowTier("High", "h_reward_", m_highPaymentId);
        ShowTier("Luxury", "l_reward_", m_luxuryPaymentId);
        // Takes the first head frame in the pack for the picture. Items without a config are
        // passed over, and a pack without a frame gets the common picture.
        var frame = ConfigManager.GetRow("payment_pc_h5", m_luxuryPaymentId).GetTree("item").GetKeys()
            .Find(static item => ZemItemController.GetItemCfg(item)?.GetInt("type") == (int)enItemType.LORD_HEAD_FRAME) ?? "";
        xWidget<Sprite>("Luxury/Info/2/Icon").SetSpriteName(frame == "" ? "COMMONITEM" : ZemItemController.GetItemIcon(frame));
    }

    static void Buy(string pack)
    {
        // Asked again here, because the buttons are set only when the window is shown and the pass
        // may have been paid for since.
        if (m_data.GetInt("pay") < 1)
            UIMgr.instance.ShowOKCancelCloseMessageBox(Localization.Get("gamePassBuyConfirm"), () => Shop.BuyPassCard(pack));
    }

    void ShowTier(string tier, string label, string pack)
    {
        var row = ConfigManager.GetRow("payment_pc_h5", pack);
        xButton(tier + "Btn").SetText(PayController.GetPrice(PaymentPriceType.price, row));
        // The last second counts: with an end_time of 500 the button works at 500 and is off at
        // 501.
        xButton(tier + "Btn").IsEnabled = m_data.GetInt("times.end_time") >= Now && m_data.GetInt("pay") < 1;
        XListEx.UpdateReward(xWidget<XList>(tier + "/contents"), ZemShopController.GetRewardItems(row, null, true, false));
        var core = JsonTree.ToID_CountArray(SeasonRewards.Core);
        // There are two labels. A single core reward fills the first and hides the second; a third
        // one would not be listed.
        for (var i = 0; i < 2; i++)
        {
            xSubObject($"{tier}/Info/{label}{i + 1}").SetActive(i < core.Count);
            if (i < core.Count)
                xLabel($"{tier}/Info/{label}{i + 1}")
                    .SetText($"{ZemItemController.GetItemName(core[i].id)} x{XUtil.ToFormatString(core[i].count, 1)}");
        }
    }
}
