namespace Crownmere;

/// <summary>Sells attacks in an arena. Whoever opens it buys them.</summary>
public sealed class UIConfirmUseDiamond : XUI
{
    UIEventCallback? cb;
    int curBuyNum;

    public UIConfirmUseDiamond() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>Whose prices are asked.</summary>
    public enum enBuyType { Arena, AdvancedArena }

    XNumSelectProcessBar Number => xWidget<XNumSelectProcessBar>("NumSelectBar");

    int Price => Enumerable.Range(curBuyNum + 1, Number.curNum).Sum(PriceOf);

    /// <param name="title">A text key, like the next.</param>
    /// <param name="curBuyNum">How many were bought today; prices rise.</param>
    /// <param name="maxNum">How many more may be.</param>
    /// <param name="cb">Gets the chosen number as "num".</param>
    public static void Show(string title, string tip, int curBuyNum, int maxNum, UIEventCallback cb, enBuyType buyType = enBuyType.Arena) =>
        UIMgr.instance.ShowUI("ConfirmUseDiamondUI",
            JsonTree.Create("cb", cb, "curBuyNum", curBuyNum, "maxNum", maxNum, "tip", tip, "title", title, "buyType", (int)buyType));

    public override void OnStart()
    {
        xButton("btn").SetListener(_ =>
        {
            var number = Number.curNum;
            Shop.UseDiamond(Price, () =>
            {
                CloseUI();
                cb?.Invoke(JsonTree.Create("num", number));
            }, show_message_box: false);
        });
    }

    public override void OnShow(XEvent e)
    {
        (cb, curBuyNum) = (e.ps.GetUIEventCallback("cb"), e.ps.GetInt("curBuyNum"));
        xLabel("TitleName").SetTextKey(e.ps.GetString("title"));
        xLabel("Tip").SetTextKey(e.ps.GetString("tip"));
        // What has no price can't be bought.
        var priced = Enumerable.Range(1, e.ps.GetInt("maxNum")).TakeWhile(number => PriceOf(curBuyNum + number) >= 0).Count();
        Number.SetNum(priced, XNumSelectProcessBar.NumDisplayFormat.Num_MaxNum, ShowPrice);
        Number.SetNum();
        ShowPrice();
    }

    int PriceOf(int number) => viewData!.GetInt("buyType") == (int)enBuyType.Arena
        ? ArenaController.GetBuyTimesPrice(number) : AdvancedArenaController.GetBuyTimesPrice();

    void ShowPrice() => xWidget<PriceTag>("btn").Show("D", Price);
}
