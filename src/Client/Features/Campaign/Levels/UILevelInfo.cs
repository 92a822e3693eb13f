/*
 * Presents one level and leads on to a fight or to winning it again at once. Show waits for the
 * hang-up time before it opens the page; OnShow then sets m_level, on which the properties and
 * Refresh depend. Tickets, remaining tries and costs are read anew at each use, so a refresh after
 * a change shows current numbers. Both sweep buttons and SweepAgain end in the static Sweep, which
 * checks the limits before anything is spent.
 */
namespace Crownmere;

/// <summary>A level in detail: where it is, what it brings, and the ways to win it again.</summary>
public sealed class UILevelInfo : XUI
{
    /// <summary>
    /// Set by OnShow before the first Refresh; the level's row, reward and remaining tries are all
    /// looked up by it.
    /// </summary>
    string m_level = "";

    public UILevelInfo() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    JsonTree Level => MainlineController.GetLevelCfg(m_level) ?? JsonTree.Empty;

    JsonTree Reward => ConfigManager.GetRow("barrier_reward", m_level);

    int Remaining => RemainingOf(m_level);

    static int Tickets => Bag.GetItemCount(ItemIds.VictorsPass);

    public static void Show(string chapter_id, string level_id) => HangUp.GetHangUpTime(_ =>
        UIMgr.instance.ShowUI("LevelInfoUI", JsonTree.Create("chapter_id", chapter_id, "level_id", level_id)));

    /// <summary>How often a level may still be won again today.</summary>
    internal static int RemainingOf(string level)
    {
        // Elite levels take their daily limit from row 2, others from row 1. A limit of 3 with 2
        // victories counted leaves 1, and the result doesn't go below zero.
        var times = ConfigManager.GetRow("barrier_general", MainlineController.IsElite(level) ? 2 : 1).GetInt("free_time");
        return Math.Max(0, times - Player.GetInt($"dungeonView.dayoff.no_.{level}.num"));
    }

    public override void OnStart()
    {
        xButton("BattleBtn").SetListener(_ => Fight());
        // The numbers are worked out inside the listeners, at the moment of the tap, because
        // m_level and the counts change after OnStart. With 3 tries left at 6 stamina each, the
        // second button asks for 18.
        xButton("SweepBtn").SetListener(_ => Sweep(Tickets, 1, Reward.GetInt("P_win"), Remaining));
        xButton("SweepAllBtn").SetListener(_ => Sweep(Tickets, Remaining, Reward.GetInt("P_win") * Remaining, Remaining));
        GuideActionManager.ForceAddClickRect("btn_enter_dungeon", xSubObject("BattleBtn"));
        // A sweep or a purchase changes these values, and the page has to follow while it is open.
        RefreshOn("bagView.item_list." + ItemIds.VictorsPass, "dungeonView", "stamina");
    }

    public override void OnShow(XEvent e)
    {
        m_level = e.ps.GetString("level_id");
        Refresh();
        GuideManager.Tell("EnterView", "view_stagedetail");
    }

    /// <summary>Wins the level so many times at once, and offers the tickets that are missing for it.</summary>
    public void Sweep(int sweepItemCount, int sweepNum, int needStamina, int remainSweepCount) =>
        Sweep(m_level, sweepItemCount, sweepNum, needStamina, remainSweepCount);

    /// <summary>Wins a level at once again, when its page may be closed by now.</summary>
    internal static void SweepAgain(string level, int times) =>
        Sweep(level, Tickets, times, ConfigManager.GetRow("barrier_reward", level).GetInt("P_win") * times, RemainingOf(level));

    /// <summary>
    /// Checks the daily limit first, then stamina, then tickets, so nobody is offered tickets for a
    /// sweep that the other two forbid. Three sweeps with one ticket offer the missing two, and the
    /// sweep itself is passed on as the callback.
    /// </summary>
    static void Sweep(string level, int sweepItemCount, int sweepNum, int needStamina, int remainSweepCount)
    {
        // At least one try is demanded even when sweepNum is 0, as it is for sweeping all with
        // none left; 0 < 0 would let that through.
        if (remainSweepCount < Math.Max(sweepNum, 1))
            UIMgr.instance.ShowMessage("msg_code_812");
        else if (!UIUseStamina.IsFitFor(needStamina))
            return;
        else if (sweepItemCount >= sweepNum)
            UISweepsLevelReward.Show(level, sweepNum);
        else
            UIBuyItemTip.Show(ItemIds.VictorsPass, sweepNum - sweepItemCount, () => UISweepsLevelReward.Show(level, sweepNum));
    }

    /// <summary>Shows how well the level has been won.</summary>
    public void UpdateStarNum(int starNum)
    {
        for (var i = 1; i <= CampaignRules.MostStars; i++)
            xWidget<XStar>($"Star/{i}").ShowStar(i <= starNum);
    }

    protected override void Refresh()
    {
        var level = Level;
        xLabel("title").SetTextKey(MainlineController.IsElite(m_level) ? "copy_eliteMode" : "level_details");
        UpdateStarNum(Player.GetInt("dungeonView.star." + m_level));
        var picture = xWidget<PictureBox>("mapTexture");
        picture.Texture = ResourceManager.LoadTexture("texture/MainLine2DMap/" + level.GetString("ui_bk"));
        picture.Part = ChapterLand.Middle;
        xLabel("levelName")
            .SetText($"{Localization.Get("chapter_index", level.GetInt("sort"))}: {Localization.Get("barrier_name_" + m_level)}");
        xLabel("levelDesc").SetText(Localization.Get("barrier_desc_" + m_level));
        var rewards = xWidget<XList>("rewards");
        // The hero experience isn't part of the "reward" table, so it is added as a last entry
        // under EXP_H.
        rewards.Fill(
            [.. Reward.GetSubJsonTree("reward")!.ValuesList<JsonTree>()
                .Select(static entry => (entry!.GetString("item"), entry.GetInt("num"))),
                ("EXP_H", Reward.GetInt("hero_exp"))],
            static (cell, reward) => cell.GetComponent<XZemViewBox>()!.SetItem(reward.Item1, reward.Item2));
        // Needs the filled list, as the frame is fitted to the height of its lines.
        topFrame!.FitTo(xWidget<Widget>("rewards"), rewards.HeightOfLines());
        xLabel("sweepItems/value").SetInt(Tickets);
        xLabel("challengeTimes/value").SetInt(Remaining);
        xLabel("stamina/value").SetText($"{Reward.GetInt("P_win")} / {Lord.stamina}");
        // Only who has won a level can do so again without a fight.
        xSubObject("SweepBtn").SetActive(Campaign.IsPassLevel(m_level));
        // With no tries left the button stays visible but is marked as not possible. Sweeping all
        // appears only from two tries on, since with one it would do the same as the single sweep.
        xSubObject("SweepBtn").SetPossible(Remaining > 0);
        xSubObject("SweepAllBtn").SetActive(Campaign.IsPassLevel(m_level) && Remaining > 1);
        xSubObject("buttons").LayRow(gap: 12);
        xLabel("SweepAllBtn/Label").SetText(Localization.Get("level_sweep", Remaining));
    }

    void Fight()
    {
        // The daily limit binds only levels already won; a first victory can be tried however
        // often, as long as the stamina suffices.
        if (Campaign.IsPassLevel(m_level) && Remaining < 1)
            UIMgr.instance.ShowMessage("msg_code_812");
        else if (UIUseStamina.IsFitFor(Reward.GetInt("P_win")))
            Campaign.ChooseTeam(m_level, enBattleType.mainLine);
    }
}
