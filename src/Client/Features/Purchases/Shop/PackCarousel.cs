namespace Crownmere;

/// <summary>Packs as pages that turn, with the price of the middle one below them. Its layout is the part "pack_pages".</summary>
public sealed class PackCarousel : XUIBehaviour
{
    List<JsonTree> m_packs = [];

    /// <summary>The page in the middle; -1 when there are none.</summary>
    public int Page { get; private set; }

    UICenterXListOnScrollView Pager => xWidget<UICenterXListOnScrollView>("pages");

    public override void OnStart()
    {
        xButton("btn_pre").SetListener(_ => Pager.CenterPre());
        xButton("btn_next").SetListener(_ => Pager.CenterNext());
        Pager.SetListener((_, _, page) => ShowPrice(page));
    }

    /// <param name="packs">Each with its "id", and with "last_time" when it is sold for so many seconds only.</param>
    /// <param name="page">The one to begin with; by default the player stays at his pack, also when others are gone.</param>
    /// <param name="over">Runs when the time of a pack is over.</param>
    public void Show(IReadOnlyList<JsonTree> packs, Action over, int? page = null)
    {
        var seen = m_packs.ElementAtOrDefault(Page)?.GetString("id");
        m_packs = [.. packs.Where(static pack => ConfigManager.GetConfig("payment_pc_h5", pack.GetString("id")) is not null)];
        foreach (var pack in packs.Except(m_packs))
            GlobalManager.Log("warning no activityId in Cfg " + pack.GetString("id"));
        xWidget<XList>("ActivityList").Fill(m_packs,
            (cell, pack) => cell.GetComponent<PackPage>()!.Show(pack.GetString("id"), pack.GetInt("last_time"), over));
        xSubObject("ButtomInfo").SetActive(m_packs.Count > 0);
        page ??= m_packs.FindIndex(pack => pack.GetString("id") == seen) is >= 0 and var same ? same : Page;
        Page = Math.Min(Math.Max(page.Value, 0), m_packs.Count - 1);
        if (Page < 0)
            return;
        Pager.BeginAt(Page);
        ShowPrice(Page);
    }

    void ShowPrice(int page)
    {
        Page = page;
        var (before, after) = (page, m_packs.Count - 1 - page);
        xLabel("label_pre").SetText(before > 0 ? $"{before}" : "");
        xLabel("label_next").SetText(after > 0 ? $"{after}" : "");
        xButton("btn_pre").IsEnabled = before > 0;
        xButton("btn_next").IsEnabled = after > 0;
        xSubObject("ButtomInfo").GetComponent<PackOffer>()!.Show(m_packs[page].GetString("id"));
    }
}
