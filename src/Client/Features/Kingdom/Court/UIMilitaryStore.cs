namespace Crownmere;

/// <summary>Sells for the merit that lords win in the ancient realm. Some things are for the lord of the holy city alone.</summary>
public sealed class UIMilitaryStore() : AncientCoinStore("EXPLOIT")
{
    const string OnlyForLord = "HolyWarOnlyForLord";

    protected override long Owned => WorldMap.MilitaryScore;

    protected override string Rules => "HolyWarRule";

    protected override IEnumerable<CoinGood> Goods => ConfigManager.GetTable("ancient_holy_store").Rows
        .Select(static good => CoinGood.Of(good.Id, good.Row, WorldMap.GetMilitaryStoreData().GetInt(good.Id)) with
        {
            IsLocked = IsForLord(good.Id) && !WorldController.IsHoly(),
        });

    public static void Show() => UIMgr.instance.ShowUI("MilitaryStoreUI");

    public override void OnStart()
    {
        base.OnStart();
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(0, WorldController.MilitaryTip(), "word_ruleDescription"));
        RefreshOn("ancientView.EXPLOIT");
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        GlobalManager.Log($"military_store : {WorldMap.GetMilitaryStoreData()}");
        GlobalManager.Log($"ancient_data : {Player.GetSubJsonTree("ancientView")?.ToString() ?? "null"}");
        Renew();
    }

    protected override void Renew() => WorldMap.MilitaryStoreView(WhileOpen(_ => Refresh()));

    protected override void ShowGood(GameObject cell, CoinGood good)
    {
        base.ShowGood(cell, good);
        cell.GetElement("lock").SetActive(false);
        cell.GetElement("isHoly").SetActive(IsForLord(good.Id));
        cell.GetElement("isHoly").SetTip(static () => UITip.ShowTextTip(Localization.Get(OnlyForLord)));
    }

    protected override IEnumerable<string?> Obstacles(CoinGood good)
    {
        yield return good.IsLocked ? OnlyForLord : null;
        yield return Missing(good);
    }

    /// <summary>Who takes what is for the ruler alone stays the ruler, and hears so while he could still leave his place to a friend.</summary>
    protected override void Buy(CoinGood good, int count, UIEventCallback then)
    {
        if (IsForLord(good.Id) && Lord.holyCanTransfer)
            UIMgr.instance.ShowOKCancelMessageBox("holy_store_binds", () => WorldMap.BuyMilitaryStoreItem(good.Id, count, then));
        else
            WorldMap.BuyMilitaryStoreItem(good.Id, count, then);
    }

    static bool IsForLord(string good) => ConfigManager.GetConfig("ancient_holy_store", good)?.GetInt("type") == 1;
}
