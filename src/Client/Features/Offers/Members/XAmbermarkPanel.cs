namespace Crownmere;

/// <summary>
/// What members of the Ambermark are offered: one thing, or all that a year brings them. Its layout is the part "ambermark_panel".
/// </summary>
public sealed class XAmbermarkPanel : XUIBehaviour
{
    /// <summary>What a year of membership brings, as "rewards": things, each followed by how many.</summary>
    public JsonTree yearInfo { get; set; } = new();

    /// <summary>The player is a member.</summary>
    public bool vip { get; set; }

    /// <summary>Where one becomes a member. Without it there is no button.</summary>
    public string payPage { get; set; } = ResourceManager.serverConfig.GetString("membership_page");

    public override void OnStart() => xButton("btn").SetListener(_ => WebPages.Open(payPage));

    public void SetSubscripts(int page) => xLabel("Subscripts").SetInt(page);

    /// <returns>What the things are worth in diamonds.</returns>
    public int SetItem(string id, int count)
    {
        Show("common", isLocked: !vip);
        xWidget<XZemViewBox>("vb").SetItem(id, count);
        xLabel("Count").SetText($"X {count}");
        xLabel("Price").SetText(XUtil.ToFormatString(ZemCityController.ItemIdGetItemSell(id), 1));
        xSubObject("cost").LayRow(gap: 6);
        return ZemCityController.ItemIdGetItemSell(id) * count;
    }

    /// <param name="openYear">The player is a member for a year.</param>
    /// <returns>What all the things are worth in diamonds.</returns>
    public int SetYearItem(bool openYear)
    {
        Show("year", isLocked: !vip || !openYear);
        var rewards = Pairs(yearInfo.GetStringList("rewards"));
        xWidget<XList>("list").Fill(rewards, static (cell, reward) => cell.GetComponent<XZemViewBox>()!.SetItem(reward.Item, reward.Count));
        var total = rewards.Sum(static reward => ZemCityController.ItemIdGetItemSell(reward.Item) * reward.Count);
        xLabel("price").SetText(Localization.Get("s_total_price_diamond", XUtil.ToFormatString(total, 1)));
        xSubObject("btn").SetActive(!openYear && payPage != "");
        return total;
    }

    /// <summary>Things that are each followed by how many.</summary>
    internal static List<(string Item, int Count)> Pairs(List<string> list) =>
        [.. list.Chunk(2).Where(static pair => pair.Length == 2).Select(static pair => (pair[0], int.Parse(pair[1])))];

    void Show(string part, bool isLocked)
    {
        foreach (var name in (ReadOnlySpan<string>)["common", "year"])
            xSubObject(name).SetActive(name == part);
        xSubObject("lock").SetActive(isLocked);
    }
}
