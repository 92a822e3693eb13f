namespace Crownmere;

/// <summary>What the screen of skins shows of one kind of things to wear.</summary>
interface ISkinPanel
{
    /// <param name="data">What the player has of the kind.</param>
    /// <param name="resetSelect">Chooses what he wears.</param>
    /// <param name="select">What to choose instead; "" for nothing certain.</param>
    void UpdateUI(JsonTree data, bool resetSelect, string select);

    /// <summary>The screen is opened anew.</summary>
    void Clear() { }

    /// <summary>Runs with every frame while the kind shows.</summary>
    void OnUpdate() { }
}

/// <summary>
/// The skins of a kind: all of them in a list, and of the chosen one a picture, what it gives, and the next step to it. The kinds share the
/// elements of their screen, and differ in the picture.
/// </summary>
/// <remarks>This part makes the list.</remarks>
abstract partial class BaseWorldSkin(GameObject root, SkinKind kind) : ISkinPanel
{
    public const int perpetualTime = SkinKind.ForEver;

    static readonly string[] s_noBoosts = [];

    JsonTree m_data = JsonTree.Empty;
    List<Item> itemList = [];
    HashSet<string>? universalCateIds;
    int m_useId, allBoostsCount;
    bool isInitFx;

    public enum ItemState { activated, canActive, fragment, exchange }

    /// <summary>A skin in the list.</summary>
    /// <param name="cate_id">Its number.</param>
    /// <param name="e_t">When it runs out; 0 while the player doesn't have it.</param>
    /// <param name="lv">How far it has risen.</param>
    public sealed record Item(int cate_id, ItemState state, int e_t = 0, int lv = 0)
    {
        /// <summary>The items in the bag that bring it, or more of it, and how many of each.</summary>
        public IReadOnlyList<(string Id, int Count)> bagInfo { get; init; } = [];

        /// <summary>Where it can be had, and the text that tells of an event.</summary>
        public (int Jump, string Event) Way { get; init; }

        public bool IsForGood => state == ItemState.activated && e_t == perpetualTime;

        public bool IsAtHand => state is ItemState.activated or ItemState.canActive;
    }

    public enItemType ItemType => (enItemType)kind.Type;

    /// <summary>What skins must give to be listed, and what the player must have of them.</summary>
    public List<string> boostsFx { get; set; } = [];

    public List<SkinTimeFx> timeFx { get; set; } = [];

    protected GameObject Root => root;

    protected int m_selectId { get; private set; }

    Item? Selected => itemList.Find(item => item.cate_id == m_selectId);

    /// <summary>The next showing lists all skins again.</summary>
    public void Clear() => isInitFx = false;

    public virtual void UpdateUI(JsonTree data, bool resetSelect, string select)
    {
        InitFx();
        m_data = data;
        m_useId = data.GetInt(kind.Worn);
        if (int.TryParse(select, out var wanted))
            m_selectId = wanted;
        else if (resetSelect)
            m_selectId = m_useId;
        InitItemList();
        UpdateView();
        UpdateTransmogrificationBtn();
    }

    public virtual void OnUpdate() { }

    /// <summary>Shows the chosen skin where it will be seen.</summary>
    protected abstract void ShowPreview();

    void InitFx()
    {
        if (isInitFx)
            return;
        MarchSkinController.SetBoostsFxList(ItemType, boostsFx);
        MarchSkinController.SetTimeFxList(timeFx);
        (allBoostsCount, isInitFx) = (boostsFx.Count, true);
    }

    void InitItemList()
    {
        List<Item> all = [new(MarchSkinController.defaultCateId, ItemState.activated, perpetualTime)];
        foreach (var (id, own) in m_data.GetTree(kind.Owned).Rows)
        {
            var end = own.GetInt("e_t");
            if (int.TryParse(id, out var skin) && (end == perpetualTime || end > Now))
                all.Add(new(skin, ItemState.activated, end, own.GetInt("lv")) { bagInfo = end == perpetualTime ? [] : InBag(skin) });
        }
        all.AddRange((MarchSkinController.GetSkinCfg(ItemType) ?? JsonTree.Empty).Where(static row => row.Value is JsonTree)
            .GroupBy(static row => ((JsonTree)row.Value!).GetInt("cate_id")).Where(skin => !all.Exists(item => item.cate_id == skin.Key))
            .Select(Missing).ToList());
        itemList = [.. all.Where(CheckIsUnlock).OrderBy(static item => item.state).ThenBy(static item => item.cate_id)];
        if (Selected is null && itemList.Count > 0)
            m_selectId = itemList[0].cate_id;
    }

    /// <summary>A skin that the player doesn't have yet: its items may be in the bag, or it can be made, or had elsewhere.</summary>
    Item Missing(IGrouping<int, KeyValuePair<string, object?>> rows)
    {
        var bag = InBag(rows.Key);
        var (first, last) = ((JsonTree)rows.First().Value!, (JsonTree)rows.Last().Value!);
        var state = bag.Count > 0 ? ItemState.canActive : first.GetSubJsonTree("exchange") is { Count: > 0 } ? ItemState.fragment
            : ItemState.exchange;
        return new(rows.Key, state) { bagInfo = bag, Way = (last.GetInt("jump"), last.GetString("actvt_id")) };
    }

    List<(string Id, int Count)> InBag(int skin) => [.. MarchSkinController.GetSkinCfg(ItemType, $"{skin}")
        .Select(static one => (one.Item, Bag.GetItemCount(one.Item))).Where(static one => one.Item2 > 0)];

    /// <summary>Whether the filters let a skin through. The plain one gives nothing, and stays while nothing is left out.</summary>
    bool CheckIsUnlock(Item item)
    {
        var gives = (MarchSkinController.GetSkinFxCfg(ItemType)?.GetSubJsonTree($"{item.cate_id}") ?? JsonTree.Empty)
            .Values.OfType<JsonTree>()
            .SelectMany(MarchSkinController.Boosts);
        var isWanted = item.cate_id == MarchSkinController.defaultCateId
            ? boostsFx.Count == 0 || boostsFx.Count == allBoostsCount : gives.Any(boostsFx.Contains);
        return isWanted && timeFx.Contains(item.state != ItemState.activated ? SkinTimeFx.notHave : item.IsForGood ? SkinTimeFx.permanent
            : SkinTimeFx.limitTime);
    }

    void UpdateView()
    {
        root.GetWidget<Label>("CurNum")
            .SetText($"{Localization.Get("word_CurrentOwned")}: {itemList.Count(static item => item.IsAtHand)}/{itemList.Count}");
        UpdateList();
        UpdateSelect();
    }

    void UpdateList() => root.GetWidget<XList>("list").Fill(itemList, (cell, item) =>
    {
        cell.Name = $"{item.cate_id}";
        cell.GetComponent<Sprite>().SetSpriteName(item.IsAtHand ? "btn_di_2" : "btn_di_1");
        var icon = cell.GetWidget<Sprite>("icon");
        icon.SetSpriteName(MarchSkinController.GetSkinIcon(ItemType, item.cate_id));
        icon.SetGrey(!item.IsAtHand);

        var isTimed = item.state == ItemState.activated && !item.IsForGood;
        cell.GetWidget<Label>("name").SetText(MarchSkinController.GetMarchSkinName(ItemType, $"{item.cate_id}"));
        cell.GetWidget<Label>("inBag").SetText(item.state == ItemState.canActive
            ? $"{Localization.Get("castle_number")}: {item.bagInfo.Sum(static one => one.Count)}" : "");
        var clock = cell.GetWidget<XCountdown>("countDown");
        clock.gameObject.SetActive(isTimed);
        clock.StopCountDown();
        if (isTimed)
            clock.StartCountdown(item.e_t - Now, static () =>
                UIMgr.instance.OnEvent("MarchSkinUI", nameof(UIMarchSkin.RefreshData)), false);
        cell.GetElement("fragmentInfo").SetActive(item.state == ItemState.fragment);
        if (item.state == ItemState.fragment)
            ShowPieces(cell, item.cate_id);

        cell.GetElement("select").SetActive(item.cate_id == m_selectId);
        cell.GetElement("btn_curUse").SetActive(item.cate_id == m_useId);
        cell.GetElement("stars").SetActive(CheckSkinItemUpgrade(item));
        cell.GetWidget<XList>("stars").Fill(Enumerable.Range(0, GetMaxSkinLv(item.cate_id)), (star, i) =>
            star.GetComponent<Sprite>().SetSpriteName(i < item.lv ? "star_on" : "star_off"));
        cell.SetGuidePoint(CheckSkinUpgradeRed(item) || item.state == ItemState.fragment && CanFusionItem(item.cate_id));
        cell.SetListener(_ => SelectOnClick(item.cate_id));
    });

    void ShowPieces(GameObject cell, int skin)
    {
        var cheapest = GetMinSkinData(skin);
        cell.GetWidget<Sprite>("fragmentIcon").SetSpriteName(kind.Fragment + skin, "MSIT_common");
        cell.GetWidget<Label>("fragmentNum").SetText(cheapest is null ? "0/∞"
            : XUtil.OutOf(Bag.GetItemCount(cheapest.Value.Item), cheapest.Value.Count));
    }

    void SelectOnClick(int cate_id)
    {
        if (cate_id == m_selectId)
            return;
        m_selectId = cate_id;
        root.GetWidget<ScrollView>("TextScrollView").Begin();
        foreach (var cell in root.GetWidget<XList>("list"))
            cell.gameObject.GetElement("select").SetActive(cell.gameObject.Name == $"{cate_id}");
        UpdateSelect();
    }

    /// <summary>How often a skin can rise.</summary>
    int GetMaxSkinLv(int cate_id) =>
        Math.Max(0, (MarchSkinController.GetSkinLvCfg(ItemType)?.GetSubJsonTree($"{cate_id}.1")?.Count ?? 0) - 1);

    /// <summary>Whether a skin rises once it is the player's for good.</summary>
    bool CheckSkinItemUpgrade(Item item) => (item.state != ItemState.activated || item.IsForGood)
        && MarchSkinController.GetSkinCfg(ItemType, $"{item.cate_id}")
        .Find(static skin => skin.Row.GetInt("time_limit") <= 0).Row?.GetInt("lv_up") is not (null or 0);

    bool CheckSkinUpgrade(Item item) => item.IsForGood && CheckSkinItemUpgrade(item) && item.lv < GetMaxSkinLv(item.cate_id);

    bool CheckSkinUpgradeRed(Item item) => CheckSkinUpgrade(item)
        && MarchSkinController.GetSkinLvCfg(ItemType)?.GetSubJsonTree($"{item.cate_id}.1.{item.lv + 1}.exchange") is { Count: > 0 } price
        && Bag.HasAll(price);

    /// <summary>Whether there are pieces enough for one of the items that bring a skin.</summary>
    bool CanFusionItem(int cate_id) => MarchSkinController.GetSkinCfg(ItemType, $"{cate_id}")
        .Exists(static skin => skin.Row.GetSubJsonTree("exchange") is { Count: > 0 } pieces && Bag.HasAll(pieces));

    /// <summary>The pieces that suffice for a skin, be it for a while.</summary>
    (string Item, int Count, JsonTree Row)? GetMinSkinData(int cate_id) => MarchSkinController.GetSkinCfg(ItemType, $"{cate_id}")
        .Select(static skin => (Pieces: skin.Row.GetSubJsonTree("exchange"), skin.Row)).Where(static skin => skin.Pieces is { Count: > 0 })
        .Select(static skin => ((string Item, int Count, JsonTree Row)?)(skin.Pieces!.GetKeys()[0],
            skin.Pieces.GetInt(skin.Pieces.GetKeys()[0]), skin.Row))
        .MinBy(static skin => skin!.Value.Count);

    /// <summary>Whether a box from which the player chooses has the pieces of a skin.</summary>
    bool CanExchangeByUniversalItem(int cate_id)
    {
        universalCateIds ??= [.. Bag.GetItemsByType(enItemType.OPTIONAL_BOX)
            .Where(box => box.GetString("id").StartsWith(kind.Fragment, StringComparison.Ordinal))
            .SelectMany(static box => ConfigManager.GetRow("f_lottery_list", box.GetString("funct_id"))
                .Values.OfType<JsonTree>())
            .SelectMany(static choice => choice.GetSubJsonTree("item")?.GetKeysArray() ?? s_noBoosts)];
        return universalCateIds.Contains($"{kind.Fragment}{cate_id}");
    }
}
