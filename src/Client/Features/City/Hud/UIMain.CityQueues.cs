/*
 * Turns the city's data into rows of the work list. UpdateQueueList empties the list and then runs
 * these methods through s_rows; each adds its rows with AddRow, or none if its data is missing.
 * Remaining time is an end time minus Now: from 1 up a countdown runs, and its end makes the list
 * anew, while less shows the title alone. Wall repairs and traps share SpeedUp, which hands the
 * new end time from the reply back to the city.
 */
namespace Crownmere;

/// <remarks>Rows for soldiers, traps, the wall, the refuge, the hospital and the workshops.</remarks>
public sealed partial class UIMain
{
    const string Collect = "btn_lvdiduihao", Look = "btn_jishichakan", AskHelp = "btn_zidibangzhu";
    const string WallPlace = "2", WallBurns = "wall_fire_tips", HelpToHeal = "4";
    const int Burning = 2;

    static readonly string[] s_barracks = ["41", "42", "43", "44"];

    /// <summary>When the last fire ended after which the wall was looked at.</summary>
    int m_lastFire;

    /// <summary>The city tells of the wall itself just now.</summary>
    public static bool isWallTipOpening { get; set; }

    void UpdateRepairData(XList list)
    {
        if (City.Wall_data?.GetSubJsonTree("repair_data") is not { } repair)
            return;
        // A repair that is over gets no row, as there is nothing to collect. The tap reads the end
        // time again, so it doesn't rely on the value from when the row was made.
        var left = repair.GetInt("end_time") - Now;
        if (left >= 1)
            AddRow(list, "trap", Localization.Get("queue_info_10", repair.GetInt("num")), left, null,
                () => SpeedUp(enItemType.WALL_REPAIR_UP, repair.GetInt("end_time"), repair.GetInt("total_time"),
                    "repair", City.SetRepairDataEndTime));
    }

    void UpdateWallInfo(XList list)
    {
        var wall = City.Wall_data?.GetSubJsonTree("wall_info") ?? JsonTree.Empty;
        var (isFire, end) = (wall.GetInt("fire_type") == Burning, wall.GetInt("fire_end_time"));
        // The type may still say burning after the end time has passed, so both are checked. At
        // Now = end the fire counts as over.
        var burns = isFire && end > Now;
        // m_lastFire limits the request to one for each end time. With an end of 1000, the first
        // pass at 1000 or later asks; further passes skip it until a fire with another end is
        // over. Without this, each new list would ask again.
        if (burns)
            AddRow(list, "wall", Localization.Get("Rampart_64"), end - Now, null, static () => UICastleWallRepair.Show(WallPlace));
        else if (isFire && m_lastFire != end)
        {
            // Only the server knows what is left of the wall.
            m_lastFire = end;
            City.UpdateWallData();
        }
        // A burning wall sets the flag to 1 in any case. It is cleared to 0 only while
        // isWallTipOpening is false, so an open tip doesn't lose it.
        if (burns || !isWallTipOpening)
            Player.SetInt(WallBurns, burns ? 1 : 0, true);
    }

    void UpdateTrapDataList(XList list)
    {
        var work = City.GetTrapdata;
        // Only the first key of traps_list is used; a missing or empty list gives no row.
        if (work?.GetSubJsonTree("traps_list")?.GetKeysArray() is not [var kind, ..])
            return;
        var time = WorkTime.OfTraps(work);
        if (time.Left < 1)
            return;
        // The key itself stands in for the name if the config has no entry or no name for it.
        AddRow(list, "trap",
            Batch(Localization.Get(ConfigManager.GetConfig("soldier", kind)?.GetString("name") ?? kind), work), time.Left, null,
            () => SpeedUp(enItemType.TRAP_SPEED_UP, time.End, time.Total, "train", City.SetTrainDataEndTime));
    }

    static string Batch(string name, JsonTree work) => $"{name}: {XUtil.ToFormatString(work.GetInt("num"), 1)}";

    /// <summary>What the four barracks train or promote.</summary>
    void ShowSoldiersList(XList list)
    {
        // Each barracks gives at most one row, and training goes before promotion. An empty tree
        // counts as no work, hence the check of Count.
        foreach (var idu in s_barracks)
        {
            var barracks = City.GetBuildByIdu(idu);
            if (barracks?.GetSubJsonTree("train") is { Count: > 0 } batch)
                ShowSoldiers(list, batch, "queue_complete_4", () => UITrainingSoldier.Show(idu),
                    told => City.TrainSoldierBuildingEnd(0, idu, told));
            else if (barracks?.GetSubJsonTree("upgrade") is { Count: > 0 } promotion)
                ShowSoldiers(list, promotion, "msg_soldier_upgraded", () => UITrainingSoldier.Show(idu),
                    told => City.FinishSoldierUp(idu, 0, told));
        }
    }

    /// <summary>
    /// Serves training and promotion alike; the caller passes what differs: the text for success,
    /// the window to look at and the request that collects.
    /// </summary>
    void ShowSoldiers(XList list, JsonTree batch, string ready, Action look, Action<UIEventCallback> collect)
    {
        var name = Localization.Get("arms_name_" + batch.GetString("soldier_id"));
        var left = batch.GetInt("time") - Now;
        if (left >= 1)
        {
            // A callback given here replaces AddRow's default, so it has to make the list anew
            // itself before it fires the event.
            AddRow(list, "train", Batch(name, batch), left, null, look, () =>
            {
                UpdateQueueList();
                PlayerEvents.FireEvent("solider_trainFinish"); // sic
            });
            return;
        }
        // The list is made anew on an error as well; only the message depends on success.
        AddRow(list, "train", Localization.Get("soldiers_ready", Batch(name, batch)), 0, Collect, () => collect(reply =>
        {
            UpdateQueueList();
            // By the server's clock they may need a moment more.
            if (!reply.ContainsKey("error"))
                UIMgr.instance.ShowMessage(name + ": " + Localization.Get(ready));
        }));
    }

    void UpdateShelterQueue(XList list)
    {
        // Without shelterData the difference is null, which fails the pattern just as a time below
        // 1 does.
        if (City.shelterData?.GetInt("end_time") - Now is >= 1 and var left)
            AddRow(list, "refuge", Localization.Get("queue_info_6"), left, Look,
                static () => UIRefugeBuildingInfo.Show(City.GetBuildIduById(EnumBuildName.Soldiers_Cave)));
    }

    /// <summary>The first hospital that heals. Whoever has no alliance is told once that allies could help.</summary>
    void UpdateTreatHurtProgress(XList list)
    {
        if (City.SelectHospital()?.GetKeysArray() is not [var idu, ..] || City.GetBuildByIdu(idu) is not { } hospital)
            return;
        var left = hospital.GetInt("curetime") - Now;
        if (left < 1)
        {
            AddRow(list, "heal", Localization.Get("hospital_treatmentC"), 0, Collect, () =>
                Hospital.TreatSoldierFinish(0, idu, new(this, static reply =>
                {
                    if (!reply.ContainsKey("error"))
                        UIMgr.instance.ShowMessage("hospital_treatmentC");
                })));
            return;
        }
        // The three values are: help already asked for, member of an alliance, hint already given.
        // Without help, a member gets the button that asks; without an alliance and hint, the same
        // button leads to SuggestAlliance. Everything else, such as (false, false, true), opens
        // the hospital with the default button.
        var (button, tap) = (hospital.GetInt("help") == 1, Alliance.isJoinUnion, City.IsOpenedJoinUnionFlag) switch
        {
            (false, true, _) => (AskHelp, () => City.HelpBuildingRequest(idu, HelpToHeal, _ => UpdateQueueList())),
            (false, false, false) => (AskHelp, SuggestAlliance),
            _ => ((string?)null, (Action)(() => UIHospitalCureSoldier.Show(idu))),
        };
        AddRow(list, "heal", Localization.Get("hospital_treatmenting"), left, button, tap);
    }

    void SuggestAlliance()
    {
        // Must be set before the list is made anew, because UpdateTreatHurtProgress reads it to
        // drop the button.
        City.IsOpenedJoinUnionFlag = true;
        ZemUnionController.SuggestUnion();
        UpdateQueueList();
    }

    /// <summary>Diamonds that are ready wait until the player fetches them. He may have no stone left that leads him there.</summary>
    void ShowCombineDiamond(XList list)
    {
        // Only missing data ends this without a row. A time of -30 still makes one, with the
        // Collect button, and the tap opens the factory in both states.
        if (City.CombineDiamond?.GetInt("end_time") - Now is not { } left)
            return;
        var (title, button) = left >= 1 ? ("build_name_B12", null) : ("factory_done", Collect);
        AddRow(list, "diamond", Localization.Get(title), left, button, UIDiamondFactory.Show);
    }

    /// <summary>The first of the alchemist's slots that is in use.</summary>
    void UpdateAlchemyQueue(XList list)
    {
        var slots = City.GetAlchemyData();
        for (var slot = 1; slot <= 3; slot++)
        {
            // A slot without work or with an end time of 0 or less is passed over. If slot 1 is
            // empty and 2 and 3 are in use, only 2 gets a row.
            if (slots.GetSubJsonTree($"{slot}") is not { } work || work.GetInt("end_time") is not (> 0 and var end))
                continue;
            var (title, taken) = (Localization.Get("item_name_" + work.GetString("id")), slot);
            if (Now < end)
                AddRow(list, "alchemy", title, end - Now, Look, static () => UIAlchemy.Show());
            else
                AddRow(list, "alchemy", title, 0, Collect, () => City.GetAlchemy(taken, UpdateQueueList));
            return;
        }
    }

    /// <summary>Lets the player use items on work of the wall.</summary>
    void SpeedUp(enItemType items, int end, int total, string work, Action<int> setEnd) =>
        Supplies.Open((int)items, end, total, work, item => Bag.UseSpeedItems(
            item.GetString("itemId"), item.GetInt("use_num"), work, reply => setEnd(reply.GetInt("extra.endTime")), (int)items));
}
