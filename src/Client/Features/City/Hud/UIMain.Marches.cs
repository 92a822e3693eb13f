/*
 * Sorts the marches by marchTo and rally into rows, then adds rallies against the player. Rallies
 * go through AddRally, marches on their way through AddRow, and fights through ShowFight, which
 * swaps the usual button for a refresh button once the wait is over. Timers call UpdateQueueList
 * where no countdown would.
 */
namespace Crownmere;

/// <remarks>Rows for the player's marches, on their way, in a fight or held up at their target; and for rallies against him.</remarks>
public sealed partial class UIMain
{
    // The values of "marchTo".
    const int Out = 1, Back = 2, Staying = 4;

    /// <summary>
    /// One time for all fights, so a refresh from any row starts the pause for the others.
    /// </summary>
    int m_lastRefreshTime;

    void ShowMarchList(XList list)
    {
        foreach (var march in WorldMap.GetShowMarchQueueList())
        {
            var (to, left) = (march.GetInt("marchTo"), march.GetInt("eTime") - Now);
            // Rallies must be tested first, or one that is led and on its way would show as a
            // plain march. A staying march whose eTime is over takes the end of gathering instead.
            // Plain marches show the target on the way out and the start on the way back.
            if (to == Staying && march.GetString("massId") is { Length: > 0 } rally)
                AddRally(list, "march", "Maincity_1_95", rally, left >= 1 ? march.GetInt("eTime") : EndOfGathering(rally));
            else if (to == Out && WorldMap.IsLed(march.GetEnum<MARCH_TP>("marchTp"), march.GetString("massId")))
                AddRally(list, "march", "Maincity_72", march.GetString("massId"), march.GetInt("eTime"));
            else if (to is Out or Back && left >= 1)
                AddRow(list, "march", Target(march, to == Out ? "Maincity_58" : "Maincity_59", to == Out ? "end" : "start"), left, null,
                    () => UISpeedMarch.Show(march.GetString("marchId")));
            else if (WorldController.CheckShowRefByMarchTP(march.GetEnum<MARCH_TP>("marchTp"), (MarchTo)to))
                ShowFight(list, march, left);
        }
        ShowEnemyRallies(list);
    }

    /// <summary>Enemies who gather against the player, and those who have set out, as far as his watch tower sees them.</summary>
    void ShowEnemyRallies(XList list)
    {
        // The indexer needs every id in beRallyList to be a key of massDic.
        foreach (var id in WorldMap.beRallyList.Where(id => WorldMap.massDic[id].GetString("beAttack.uid") == Lord.uidk))
        {
            if (WorldMap.massDic[id].GetInt("publisher.isGo") != 1)
                AddRally(list, "rally", "Maincity_1_95", id, EndOfGathering(id));
            else if (WatchTowerController.GetArmyInfoLogByMarchId(WorldMap.massDic[id].GetString("publisher.marchId")) is { } seen)
                AddRally(list, "rally", "Maincity_72", id, seen.GetInt("offensive.end_time"));
        }
    }

    /// <summary>
    /// An unknown rally gives 0, which AddRally drops because no time is left.
    /// </summary>
    static int EndOfGathering(string rally) => WorldMap.massDic.GetValueOrDefault(rally)?.GetInt("publisher.endTime") ?? 0;

    void AddRally(XList list, string kind, string text, string rally, int end)
    {
        if (end - Now is >= 1 and var left)
            AddRow(list, kind, Localization.Get(text), left, Look, () => UIRallyShow.Show(rally));
    }

    /// <summary>A fight that takes too long was lost on the way; the player may ask for the marches again, once a minute.</summary>
    void ShowFight(XList list, JsonTree march, int left)
    {
        // Left is usually below 1 here. With -10 and a WaitMarchHaltTime of 30, patience is 20:
        // the fight shows for 20 seconds, then the refresh button.
        var patience = left + WorldController.WaitMarchHaltTime;
        var row = AddRow(list, "march", Target(march, "fightingNow", "end"), 0, null, static () => { });
        row.GetElement("Btn_Queue_Cell").SetActive(false);
        row.GetElement("UI_jd_attack_row").SetActive(patience > 0);
        row.GetElement("Btn_refresh").SetActive(patience <= 0);
        // After a refresh at 1000 with a wait of 60, pause is 0 at 1060 and the button is still
        // grey, just as the tap below still refuses. It is free from 1061, hence the timer's pause
        // + 1.
        var pause = m_lastRefreshTime + WorldController.WaitMarchHaltRefTime - Now;
        row.GetWidget<Widget>("Btn_refresh").SetGrey(pause >= 0);
        if (patience <= 0 && pause >= 0)
            TimerMgr.instance.SetDelayTimer(this, "refresh marches", pause + 1, UpdateQueueList);
        row.Find("Btn_refresh").SetListener(_ =>
        {
            if (Now - m_lastRefreshTime <= WorldController.WaitMarchHaltRefTime)
            {
                UIMgr.instance.ShowMessage("refresh_cooldown");
                return;
            }
            // Set before the list is made anew, so that the new row shows the button grey.
            m_lastRefreshTime = Now;
            WorldMap.ReqMarchQueueData();
            UpdateQueueList();
        });
        // The name holds the march's id, which keeps the timers of several fights apart.
        if (patience > 0)
            TimerMgr.instance.SetDelayTimer(this, "fight" + march.GetString("marchId"), patience, UpdateQueueList);
    }

    static string Target(JsonTree march, string text, string place) =>
        $"{Localization.Get(text)} {march.GetInt(place + "PosX")}:{march.GetInt(place + "PosY")}";
}
