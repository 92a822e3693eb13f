namespace Crownmere;

/// <summary>Where an item for heroes comes from: it is made of others, or levels of the campaign yield it.</summary>
static class MilitaryItem
{
    public static JsonTree Recipe(string id) => ConfigManager.GetRow("hero_mr", id);

    public static JsonTree Materials(string id) => Recipe(id).GetTree("need_item");

    /// <summary>Ways are numbers or levels; who makes something himself needs no level.</summary>
    public static bool IsMade(string id) => int.TryParse(Ways(id).GetString("0"), out _);

    public static void ShowHead(GameObject screen, string id)
    {
        screen.GetWidget<XZemViewBox>("vb").SetItem(id, 0);
        screen.GetWidget<Label>("Name").SetText(ZemItemController.GetItemName(id));
        screen.GetWidget<Label>("Num").SetText($"{Localization.Get("castle_have")}: {XUtil.ToFormatString(Bag.GetItemCount(id), 1)}");
    }

    /// <summary>Fills a part of the name "item_source".</summary>
    public static void ShowSource(GameObject view, string id)
    {
        var isMade = IsMade(id);
        view.GetElement("CommpoundContent").SetActive(isMade);
        view.GetElement("Levels").SetActive(!isMade);
        if (isMade)
            view.GetWidget<XList>("CommpoundContent").Fill(Chain(id, 1),
                static (box, part) => box.GetComponent<XZemViewBox>()!.SetSuitPart(part.Id, part.Count, Bag.GetItemCount(part.Id)));
        else
            view.GetWidget<XList>("SourceContent").Fill(Ways(id).GetKeys().Select(Ways(id).GetString), ShowLevel);
    }

    /// <summary>The item, and those of its materials that are made too.</summary>
    static IEnumerable<(string Id, int Count)> Chain(string id, int count) =>
        Materials(id).GetKeys().Where(static part => !Materials(part).IsEmpty())
        .SelectMany(part => Chain(part, Materials(id).GetInt(part))).Prepend((id, count));

    /// <summary>The number of a level. Those for veterans have numbers of their own.</summary>
    public static string NameLevel(string id)
    {
        var mode = Localization.Get(MainlineController.IsElite(id) ? "copy_eliteMode" : "copy_normalMode");
        return $"{Localization.Get("chapter_index", MainlineController.GetLevelCfg(id)?.GetInt("sort"))}  {Tints.Better}{mode}[-]";
    }

    static void ShowLevel(GameObject row, string id)
    {
        var isOpen = Campaign.IsLevelActive(id);
        row.GetWidget<Label>("ChapterTip").SetText(NameLevel(id));
        row.GetWidget<Label>("ChapterName").SetTextKey("barrier_name_" + id);
        row.GetElement("LockBtn").SetActive(!isOpen);
        row.SetListener(_ =>
        {
            if (isOpen)
                UILevelInfo.Show(MainlineController.GetLevelCfg(id)!.GetString("chapter"), id);
            else
                UIMgr.instance.ShowMessage("copy_tips1");
        });
    }

    static JsonTree Ways(string id) => ZemItemController.GetItemCfg(id)?.GetSubJsonTree("get_way") ?? JsonTree.Empty;
}
