namespace Crownmere;

/// <summary>Where an item comes from, as whoever opens it says.</summary>
public sealed class UIBuyNormal : SourceDialog
{
    const int Series = 4;

    List<BuyNormalItem> m_items = [];

    protected override enItemType Lead => enItemType.STAMINA;

    /// <param name="items">They are sorted here.</param>
    /// <param name="needNum">How many are needed; 0 when that isn't certain.</param>
    /// <param name="title">A text key.</param>
    public static void Show(string itemId, List<BuyNormalItem> items, int needNum = 0, string? title = null) =>
        UIMgr.instance.ShowUI("BuyNormalUI",
            JsonTree.Create("itemId", itemId, "items", items, "title", title ?? "word_get", "needNum", needNum));

    public override void OnStart()
    {
        base.OnStart();
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, OnPayNotice);
    }

    public override void OnShow(XEvent e)
    {
        m_items = [.. (e.ps["items"] as List<BuyNormalItem> ?? []).OrderBy(static item => item.sort)];
        base.OnShow(e);
    }

    /// <summary>The source that sells a pack.</summary>
    public BuyNormalItem? GetNormalItem(string id) => id == "" ? null
        : m_items.Find(item => item.type == 1 && item.param as string == id || PacksOf(item).Contains(id));

    protected override void AddSources()
    {
        foreach (var item in m_items)
        {
            var id = item.param as string ?? "";
            switch (item.type)
            {
                case 1:
                    AddPack(id);
                    break;
                case 2:
                    AddExchange(id);
                    break;
                case 3:
                    AddWays(id);
                    break;
                case Series when PacksOf(item).Find(pack => ((JsonTree)item.param!).GetInt("pay." + pack) == 0) is { } next:
                    AddPack(next);
                    break;
            }
        }
    }

    static List<string> PacksOf(BuyNormalItem item) => item.type == Series
        && item.param is JsonTree series ? series.GetStringList("list") : [];

    /// <summary>The next pack of a series takes the place of the one that is bought.</summary>
    void OnPayNotice(XEvent e)
    {
        var pack = e.ps.GetString("data.info.id");
        if (GetNormalItem(pack) is not { } item)
            return;
        if (item.type == Series)
            ((JsonTree)item.param!).SetString("pay." + pack, "1");
        Refresh();
    }
}
