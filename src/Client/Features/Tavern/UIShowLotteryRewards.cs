namespace Crownmere;

/// <summary>
/// What a draw has brought, as cards that come face down and are turned one after another. A hero stops the turning until the player has
/// met him. Then the same lots can be drawn again.
/// </summary>
public sealed partial class UIShowLotteryRewards : XUI
{
    const int FriendSingle = 1, Single = 3;

    int m_type;

    public UIShowLotteryRewards() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="type">The kind of draw, a row of the table "f_hero_call".</param>
    /// <param name="rewards">What it has brought, as the server tells it.</param>
    public static void Show(int type, JsonTree rewards) =>
        UIMgr.instance.ShowUI("ShowLotteryRewardsUI", JsonTree.Create("type", type, "rewards", rewards));

    public override void OnStart()
    {
        xButton("Close").SetListener(_ => Leave());
        xButton("AgainBtn").SetListener(_ => DrawAgain());
        RefreshOn("bagView.item_list", "user_info.score", "lottery");
    }

    public override void OnShow(XEvent e)
    {
        m_type = e.ps.GetInt("type");
        var rewards = e.ps.GetSubJsonTree("rewards") ?? new();
        BtnInfo.SetActive(false);
        NextFrame(_ => ShowResults(rewards));
    }

    public override void OnClose(XEvent e) => ClearCards();

    /// <summary>What the player has left, and the price of the next draw.</summary>
    protected override void Refresh()
    {
        TavernPurse.Show(xWidget<XTopResInfo>("TopResInfo"),
            new MythicCallView(Player.GetSubJsonTree("lottery")).CheckMythicHeroState(out _));
        var (item, count) = TavernPurse.CostOf(m_type);
        xWidget<PriceTag>("AgainBtn").Show(item, IsFree ? 0 : count);
        xLabel("AgainDesc").SetText(Localization.Get("pub_tenTimes",
            ConfigManager.GetRow("f_hero_call", $"{m_type}").GetInt("draws")));
    }

    /// <summary>Who reads his cards over midnight has a free draw again.</summary>
    bool IsFree => TavernPurse.IsFree(m_type, Player.GetSubJsonTree("lottery"));

    GameObject BtnInfo => xSubObject("BtnInfo");

    void ShowResults(JsonTree rewards)
    {
        BtnInfo.SetActive(false);
        Refresh();
        ShowCards([.. rewards.Values.OfType<JsonTree>()]);
    }

    void DrawAgain()
    {
        var (item, count) = TavernPurse.CostOf(m_type);
        var missing = count - Bag.GetItemCount(item);
        if (missing <= 0 || IsFree)
        {
            Tavern.Lottery(m_type, reply =>
            {
                ShowResults(reply.GetSubJsonTree("reward") ?? new());
                Tavern.ViewLottery(null);
            });
            return;
        }
        if (ConfigManager.GetConfig("item_sell", item) is not null)
            UIBuyItems.ShowUI(item, missing);
        UIMgr.instance.ShowMessage($"{Localization.Get("msg_code_9")}{Tints.Strong}{ZemItemController.GetItemName(item)}[-]");
    }

    void Leave()
    {
        UIMgr.instance.OnEvent("PubLotteryUI", "UpdateUI");
        CloseUI();
    }
}
