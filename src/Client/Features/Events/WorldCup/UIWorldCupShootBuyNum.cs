/*
 * Lets the player pick a number of shots and pay for them in diamonds. The figures come from the
 * shot record in the player's data: Show draws them, the number bar calls UpdateNeedDiamond for
 * limit and price, and Buy sends the order and passes the reply to the callback given to ShowUI.
 */
namespace Crownmere;

/// <summary>Sells shots at the cup's goal. Each costs more than the one before.</summary>
public sealed class UIWorldCupShootBuyNum : XUI
{
    UIEventCallback? m_cb;

    public UIWorldCupShootBuyNum() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static JsonTree Shots => Player.GetTree(WorldCupActivityController.Shots);

    XNumSelectProcessBar Bar => xWidget<XNumSelectProcessBar>("NumSelectBar");

    public static void ShowUI(UIEventCallback? cb) => UIMgr.instance.ShowUI("WorldCupShootBuyNumUI", JsonTree.Create("cb", cb));

    /// <summary>What some more shots cost, by the number of those that were bought before.</summary>
    internal static int PriceOf(JsonTree prices, int bought, int count) => Enumerable.Range(bought + 1, count)
        .Sum(ordinal => prices.GetInt($"{ordinal}"));

    public override void OnStart() => xButton("BuyBtn").SetListener(_ => Buy());

    public override void OnShow(XEvent e)
    {
        m_cb = e.ps.GetUIEventCallback("cb");
        Show(1);
    }

    /// <param name="chosen">So many more the player wants.</param>
    void Show(int chosen)
    {
        xLabel("Desc").SetText(Localization.Get("World_Cup_predictions_21", Shots.GetInt("remain")));
        var (clock, next) = (xWidget<XCountdown>("Desc2"), Shots.GetInt("next_recover_time"));
        // Show runs again after a recovery, and the new record may have no next time, so the old
        // clock and its text go first.
        clock.StopCountDown();
        xLabel("Desc2").SetText("");
        if (next > 0)
        {
            clock.stringFormatStr = Localization.Get("World_Cup_predictions_22");
            // At zero the record is fetched again and drawn with the player's choice kept, or with
            // 1 if the bar stood at 0.
            clock.StartCountdown(next - Now, () => WorldCup.WorldCupShootView(WhileOpen(_ => Show(Math.Max(1, Bar.curNum)))));
        }
        Bar.SetNum(Shots.GetInt("can_buy_num"), XNumSelectProcessBar.NumDisplayFormat.Num_MaxNum, UpdateNeedDiamond);
        Bar.SetNum(chosen);
        UpdateNeedDiamond();
    }

    void UpdateNeedDiamond()
    {
        var most = Shots.GetInt("can_buy_num");
        xSubObject("BuyLimitTip").SetActive(most < 1);
        xSubObject("BuyBtn").SetActive(most > 0);
        // Prices are keyed by the ordinal of the shot: with 2 bought and 3 chosen, the prices "3",
        // "4" and "5" are added up.
        var price = PriceOf(Shots.GetTree("pay_prices"), Shots.GetInt("buy_num"), Bar.curNum);
        xWidget<PriceTag>("BuyBtn").Show("D", price);
    }

    void Buy()
    {
        if (Bar.curNum < 1)
            return;
        if (Lord.diamond < Shots.GetInt("next_buy_price"))
            UIMgr.instance.ShowMessage("msg_code_2");
        else
            WorldCup.WorldCupShootBuy(Bar.curNum, reply =>
            {
                CloseUI();
                m_cb?.Invoke(reply);
            });
    }
}
