namespace Crownmere;

/// <remarks>Which items the dialog offers, and which one it suggests.</remarks>
public sealed partial class UIUseSpeedItem
{
    /// <summary>Items up to this size are always offered; larger ones only as far as the rest of the work is worth them.</summary>
    const int AlwaysOffered = Span.Hour;

    /// <summary>Minutes: an item may be as large as the first of these that is longer than the rest of the work.</summary>
    static readonly int[] effType = [1, 3, 5, 15, 30, 60, 180, 480, 900, 1440, 4320, 10080, 43200];

    /// <summary>Work in the barracks can be ended with all glasses at once, from a certain castle on.</summary>
    bool CanUseAll => viewData!.GetString("effect") is Training or Promotion && Kind == enItemType.TRAIN_SPEED_UP
        && City.castleLevel >= ConfigManager.rules.GetInt("accelerate_castle_unlock")
        && Bag.GetBagItemIdsByType(enItemType.TRAIN_SPEED_UP).Count > 0;

    void UpdateList()
    {
        var items = Offers();
        var suggested = SelectItem(items);
        if (suggested is null && Tasks.m_curTask?.m_id == SuggestTask)
            suggested = items.FirstOrDefault();

        List<Action<GameObject>> rows = [.. items.Select(item => (Action<GameObject>)(row => ShowItem(row, item, item == suggested)))];
        if (CanUseAll)
            rows.Insert(0, row =>
                ItemRow.Show(row, "SPDT5", Localization.Get("speed_use_all"), Localization.Get("speed_use_all_note"), "word_use", UseAll));
        if (HasFreeTime && FreeTime > 0)
            rows.Insert(0, ShowFreeTime);
        xWidget<XList>("list").Fill(rows, static (row, show) => show(row));
    }

    void ShowItem(GameObject row, JsonTree item, bool isSuggested)
    {
        var id = item.GetString("id");
        ItemRow.Show(row, id, () => Choose(id, buys: false), () => Choose(id, buys: true));
        row.GetElement("Select").SetActive(isSuggested);
        if (isSuggested)
            GuideActionManager.ForceAddClickRect("btn_use_item", row.GetElement("UseBtn"));
    }

    /// <summary>The end of the work is free. Until then this row says how long it takes to get there.</summary>
    void ShowFreeTime(GameObject row)
    {
        ItemRow.Show(row, "icon_Gift@Leaf", Localization.Get("castle_cImmediately"), Localization.Get("Maincity_256"),
            "word_freeofcharge", () =>
            {
                CloseUI();
                (viewData!["free_cb"] as Action)?.Invoke();
            });
        if (NetTimeLeft <= 0)
            return;
        row.GetWidget<Button>("UseBtn").IsEnabled = false;
        var text = row.GetWidget<XCountdown>("Desc");
        text.before_string = Localization.Get("Maincity_257") + " ";
        text.StartCountdown(NetTimeLeft, () => ShowFreeTime(row));
    }

    /// <summary>Items made for the work, then those for any work; no larger than the work is worth.</summary>
    List<JsonTree> Offers()
    {
        IEnumerable<JsonTree> items = Bag.GetItemsByTypeForUse(Kind).OrderBy(static item => item.GetInt("sort"));
        if (Kind == enItemType.ALL_SPEED_UP)
            items = General();
        else if (viewData!.GetBool("can_use_all_speed_item"))
            items = items.Concat(General());
        var left = NetTimeLeft;
        var largest = 60 * effType.FirstOrDefault(minutes => minutes * 60 > left, effType[^1]);
        var free = Bag.FreeItem?.Item;
        return [.. items.Where(item => item.GetString("id") == free
            || SecondsOf(item) <= Math.Max(AlwaysOffered, largest) && CanBeHad(item.GetString("id")))];

        static bool CanBeHad(string item) => Bag.GetItemCount(item) > 0 || ZemItemController.GetItemPrice(item) > 0;

        static IEnumerable<JsonTree> General() => Bag.GetItemsByType(enItemType.ALL_SPEED_UP).OrderBy(static item => item.GetInt("sort"));
    }

    /// <summary>
    /// The largest item that isn't too large for the rest and of which the player has enough; rather one made for the work.
    /// </summary>
    JsonTree? SelectItem(List<JsonTree> items)
    {
        if (Bag.FreeItem is { } free && items.Exists(item => item.GetString("id") == free.Item))
            return null;
        var needed = Kind is enItemType.BUILD_SPEED_UP or enItemType.RESEARCHER_SPEED_UP ? TimeLeft - FreeTime : TimeLeft;
        return items.AsEnumerable().Reverse().OrderBy(static item => item.GetInt("type") == (int)enItemType.ALL_SPEED_UP)
            .FirstOrDefault(item => SecondsOf(item) <= needed
                && Bag.GetItemCount(item.GetString("id")) >= ItemController.getNeedItemCount(item, needed));
    }

    void UseAll()
    {
        const int withItems = 2;
        City.CheckShowUseTrainSpeedUpItemTip(TimeLeft, new(this, _ =>
        {
            if (viewData!.GetString("effect") == Promotion)
                City.FinishSoldierUp(Work, withItems, reply =>
                    OnAllUsed(reply, "SoldierUpgradeUI", $"{Localization.Get("msg_soldier_upgraded")} +{reply.GetInt("num"):N0}"));
            else
                City.TrainSoldierBuildingEnd(withItems, Work, reply => OnAllUsed(reply, "TrainingSoldierUI", "queue_complete_4"));
        }));
    }

    void OnAllUsed(JsonTree reply, string screen, string done)
    {
        if (reply.GetInt("end_time") > Now)
        {
            SetEnd(reply.GetInt("end_time"));
            UIMgr.instance.OnEvent(screen, "UpdateUI");
        }
        else
        {
            UIMgr.instance.ShowMessage(done, true);
            CloseUI();
            if (screen == "SoldierUpgradeUI")
                UIMgr.instance.CloseUI(screen);
        }
        UIMgr.instance.OnEvent("TrainingSoldierUI", "RefreshSelectSoldier");
    }

    static float SecondsOf(JsonTree item) => ItemController.getEffectByType(item);
}
