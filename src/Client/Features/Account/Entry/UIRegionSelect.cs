/*
 * Lists the regions, pings them and hands control back through a callback once one is confirmed.
 * OnShow looks up the last choice by its stored name, starts the pings and draws the rows;
 * SmartUpdate then redraws them as "ping_val" changes in the region's own data. Select stores a
 * choice at once, while Confirm takes over the map toggle and calls the callback.
 */
namespace Crownmere;

/// <summary>Chooses the region to play in, before the log-in, and shows how fast each one answers.</summary>
public sealed class UIRegionSelect : XUI
{
    public const string Name = "RegionSelectUI";

    const string Last = "cur_region_server";

    /// <summary>Up to how many milliseconds an answer counts as fast or fair; a region that doesn't answer is slow.</summary>
    const int Fast = 2000, Fair = 5000;

    List<JsonTree> m_region_list = [];
    Action m_cb = static () => { };

    public UIRegionSelect() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>What the player chose last.</summary>
    public static JsonTree? selected { get; private set; }

    public static void Show(List<JsonTree> region_list, Action cb) =>
        UIMgr.instance.ShowUI(Name, JsonTree.Create("region_list", region_list, "cb", cb));

    public override void OnStart()
    {
        xButton("select").SetListener(_ => Confirm());
        m_waitInterval = 0.5f;
        StartSmartUpdate();
    }

    public override void OnShow(XEvent e)
    {
        xWidget<Toggle>("newmap").Value = true;
        (m_region_list, m_cb) = (e.ps.GetSubJsonTreeList("region_list"), (Action)e.ps["cb"]!);
        // The stored name is matched against the list just received. If that region is gone,
        // selected becomes null and the player has to choose again.
        selected = m_region_list.Find(static region => region.GetString("name") == PlayerPrefs.GetString(Last));
        foreach (var region in m_region_list)
            Measure(region);
        ShowRegions();
        RewardItems.Fit(this, "region_list");
    }

    /// <summary>The answers of the regions come in one by one.</summary>
    public override void SmartUpdate() => ShowRegions();

    // Without a region there is no game.
    public override void OnEscape() { }

    static void Measure(JsonTree region)
    {
        // "server_url" may be one address or a list, of which the first is measured. An empty list
        // gives "", and no ping is sent.
        var address = region.GetObject("server_url") is string only ? only : region.GetStringList("server_url").FirstOrDefault("");
        if (address != "")
            ResourceManager.StartPing(address + "/ping", region);
    }

    void ShowRegions() => xWidget<XList>("region_list").Fill(m_region_list, (row, region) =>
    {
        var ping = region.GetInt("ping_val");
        // The upper bounds are exclusive: 1999 is fast, 2000 to 4999 is fair, 5000 is slow. A
        // negative value falls through to slow as well and is written as "---".
        var (word, color, icon) = ping switch
        {
            >= 0 and < Fast => ("s_ping_fast", Palette.Leaf, 1),
            >= 0 and < Fair => ("s_ping_normal", Palette.Amber, 2),
            _ => ("s_ping_slow", Palette.Crimson, 3),
        };
        row.GetWidget<Label>("name").SetTextKey(region.GetString("name"));
        row.GetWidget<Label>("ping_val").SetText(ping < 0 ? "---" : $" {ping:N0} ms");
        row.GetWidget<Label>("ping_grade").SetTextKey(word);
        row.GetWidget<Label>("ping_grade").Color = color.Tone(-0.3f);
        row.GetWidget<Sprite>("icon_latency").SpriteName = $"icon_latency_{icon}";
        // The mark follows the entry itself, which is why selected has to come from this list.
        row.GetElement("selected").SetActive(region == selected);
        row.SetListener(_ => Select(region));
    });

    void Select(JsonTree region)
    {
        selected = region;
        PlayerPrefs.SetString(Last, region.GetString("name"));
        ShowRegions();
    }

    void Confirm()
    {
        // The toggle is taken over before the callback, so that what the callback starts finds it
        // set.
        GlobalManager.IS_NEW_MAP = xWidget<Toggle>("newmap").Value;
        // Without a choice the window stays open with a message. With one it isn't closed here
        // either; that is left to the callback.
        if (selected is null)
            UIMgr.instance.ShowMessage("s_select_region_first");
        else
            m_cb();
    }
}
