namespace Crownmere;

/// <summary>Opens the dialogs that bring the player what he is short of: goods, items and time.</summary>
static class Supplies
{
    /// <summary>Offers what a price asks for and the player lacks, the tapped thing first. False when he has it all.</summary>
    /// <param name="then">Runs when the player comes back.</param>
    public static bool AddGoods(IEnumerable<(string Id, long Amount)> price, string tapped, Action? then = null)
    {
        var missing = price.Where(static good => Cost.Owned(good.Id) < good.Amount).OrderByDescending(good => good.Id == tapped).ToList();
        if (missing.Count == 0)
            return false;
        var (id, amount) = missing[0];
        if (ZemItemController.ComesInPacks(id))
            UIUseResourceItems.ShowResMultipleType(missing.Where(static good => ZemItemController.ComesInPacks(good.Id))
                .Select(static good => UIUseResourceItems.Need(good.Id, good.Amount)).ToList(), then);
        else if (id == "D")
            Shop.OfferDiamonds();
        else
            UIGetItem.Show("Item", id, null, (int)amount);
        return true;
    }

    /// <summary>Whether the speed-up items of the bag, those of a kind and those for any work, cover a time.</summary>
    public static bool SpeedUpsCover(enItemType kind, long seconds) =>
        !ItemController.PlanSpeedUps(kind, seconds, out var left).IsEmpty() && left == 0;

    /// <summary>The best way to be done sooner with a build: the text key of its button, and what that does.</summary>
    public static (string Button, Action Act) HurryBuild(Component screen, string idu, UIEventCallback then)
    {
        return City.GetUpgradeBuildBtnState(idu) switch
        {
            ZemCityController.BuildButton.FinishFree => ("word_freeofcharge", () => City.FreeBuildBuilding(idu, then)),
            ZemCityController.BuildButton.AskForHelp => ("word_help", () => City.HelpBuildingRequest(idu, "1", then)),
            ZemCityController.BuildButton.JoinAlliance => ("word_help", ZemUnionController.SuggestUnion),
            _ => ("Maincity_157", () => SpeedUpBuild(screen, idu, then)),
        };
    }

    /// <summary>Offers speed-up items for a build, and the free end when it is near.</summary>
    public static void SpeedUpBuild(Component screen, string idu, UIEventCallback? then = null)
    {
        if (City.GetBuildQueueData(idu) is not { } queue)
            return;
        const int kind = (int)enItemType.BUILD_SPEED_UP;
        Open(kind, queue.GetInt("time"), WorkTime.OfBuild(queue).Total, idu,
            choice => City.AccelBuildingUpgrade(choice.GetString("itemId"), choice.GetInt("use_num"), idu, kind,
                then is null ? null : new(screen, then)),
            () => City.FreeBuildBuilding(idu, then));
    }

    /// <summary>Offers speed-up items for any work; the caller uses what the player chooses.</summary>
    /// <param name="free">What ends the work within the free time; none for work that has no such time.</param>
    /// <param name="effect">"soldierTraining" or "soldierUpgrade" for the barracks.</param>
    /// <param name="forAnyWork">Offers the items that speed up any work, too.</param>
    public static void Open(
        int kind, int end, int seconds, string idu, UIEventCallback use, Action? free = null, string effect = "", bool forAnyWork = true) =>
        UIUseSpeedItem.Show(kind, end, seconds, idu, use, free, free is not null, can_use_all_speed_item: forAnyWork, effect);
}
