/*
 * Sums up a round for the alliance: the stage reached, the move between leagues and whether prizes
 * can still be taken. OnStart wires the buttons and has the screen refreshed on "groupActivity",
 * and Refresh reads everything anew from the player's data. ShowTime also hands Refresh to the
 * countdown, so the screen moves on by itself when a phase ends.
 */
namespace Crownmere;

/// <summary>How far the alliance has come with its tasks, and into which league that leads.</summary>
public sealed class UIAllianceActivityFinished : XUI
{
    /// <summary>
    /// These match the values 0 and 1 of ActivityController.GetState; its 2, when all is over, has
    /// no name here.
    /// </summary>
    const int TasksRun = 0, PrizesWait = 1;

    /// <summary>
    /// One colour for each league, the first for league 1. AllianceRules.Leagues must not exceed
    /// the number of entries, or the index in Refresh runs past the end.
    /// </summary>
    static readonly string[] COLOR = ["FFE5C4", "36A756", "00829E", "840898"];

    public UIAllianceActivityFinished() => (m_modal, m_isNeedGoBack) = (MODAL_TYPE.MODAL_WITH_DARK, true);

    static JsonTree League => Player.GetTree("groupActivity");

    public static void ShowUI() => UIMgr.instance.ShowUI("AllianceActivityFinishedUI");

    public override void OnStart()
    {
        foreach (var (label, text, open) in new (string, string, Action)[]
        {
            ("btn_personal_rank", "Own_points_reward", ShowOwnStages),
            ("btn_rank", "activity_ally_rank", UIAllianceActivityContribute.ShowUI),
            ("btn_guildrank", "word_leagueRanking", UIGuildRank.Show),
        })
        {
            xLabel(label).SetText($"[u]{Localization.Get(text)}[/u]");
            xSubObject(label).SetListener(_ => open());
        }
        xButton("btn_rule").SetListener(static _ => UIGuildActivityRuleInfo.Show());
        xButton("bottom_btn").SetListener(static _ =>
        {
            // The player's own prizes come first, if he has any.
            if (ActivityController.HasOwnStages())
                UIAllianceAvtivityReceiveReward.ShowUI();
            else
                UIAllianceAvtivityReceiveReward.ShowAlliance();
        });
        RefreshOn("groupActivity");
    }

    protected override void Refresh()
    {
        // Without a round there is nothing to show, for example when the data is emptied while the
        // screen is open.
        if (League.IsEmpty())
        {
            CloseUI();
            return;
        }
        var (old, now) = (League.GetInt("groupLevel"), League.GetInt("groupNewLevel"));
        // Points alone may pass more stages than the old league allows: 7 stages passed under a
        // limit of 5 count as 5.
        var stage = Math.Min(ActivityController.lve(League.GetInt64("groupScore")),
            ConfigManager.GetRow("union_condition", $"{old}").GetInt("stage"));
        xLabel("toplabel1").SetText(Localization.Get("clan_reward_tips1", $"{Tints.Better}{stage}[-]"));
        // The text depends on whether the league rises, falls or stays. Only the colour index is
        // clamped, so a new league of 0 takes the first colour but keeps 0 in its text key.
        xLabel("toplabel2").SetText(Localization.Get(
            now > old ? "clan_reward_tips2" : now < old ? "clan_reward_tips3" : "clan_reward_tips4",
            $"[{COLOR[Math.Clamp(now, 1, AllianceRules.Leagues) - 1]}]{Localization.Get($"clan_Leaguematches_{now}")}[-]"));
        xWidget<Sprite>("icon_lv").SetSpriteName(ActivityController.LevelToName(old));
        xLabel("lv_name").SetTextKey($"clan_Leaguematches_{old}");
        ShowLadder(old, now);
        ShowTime();
    }

    /// <summary>The leagues above each other, with an arrow between the old and the new one.</summary>
    void ShowLadder(int old, int now)
    {
        // Spreads the leagues evenly from 0 to 1: with four of them, league 3 stands at 2/3. The
        // 1f keeps this from being a whole-number division, and there must be at least two
        // leagues.
        xWidget<Slider>("progressbar").Value = (now - 1f) / (AllianceRules.Leagues - 1);
        for (var level = 1; level <= AllianceRules.Leagues; level++)
        {
            var row = ConfigManager.GetRow("union_condition", $"{level}");
            xLabel($"desc_lv{level}").SetText(Localization.Get("clan_reward_tips5", row.GetInt("task_time"), row.GetInt("stage")));
            xSubObject($"icon{level}").LocalScale = new(level == now ? 1.2f : 1);
            // The arrow stands at the new league, and none shows when the league stays the same.
            xSubObject($"arrow_up{level}").SetActive(now > old && level == now);
            xSubObject($"arrow_down{level}").SetActive(now < old && level == now);
        }
    }

    void ShowTime()
    {
        var phase = ActivityController.GetState();
        var hasChanged = League.GetInt("change_flag") == 1;
        ActivityController.ShowTimeLeft(this, Refresh);
        // Taken means that the alliance's stages are paid and the player has none of his own left
        // to take.
        var isTaken = ActivityController.IsAcceptedReward && !ActivityController.HasOwnStages();
        xSubObject("label_unorganized_tip").SetActive(hasChanged);
        // The "or" belongs to the pattern, so this reads: not changed, in either of the two
        // phases, and not yet taken. Together with the lines around it, exactly one of the tip for
        // a change, the button and the received tip shows.
        xSubObject("bottom_btn").SetActive(!hasChanged && phase is TasksRun or PrizesWait && !isTaken);
        xSubObject("received_tip").SetActive(!hasChanged && (phase is not (TasksRun or PrizesWait) || isTaken));
        // The same label serves two cases: prizes already taken while the round still runs or
        // pays, and a round that is over.
        xLabel("received_tip").SetTextKey(phase is TasksRun or PrizesWait ? "Maincity_329" : "activity_alreadyEnd");
    }

    /// <summary>
    /// Looks only at whether the stages were paid. Unlike HasOwnStages it doesn't ask for points,
    /// so a player who has reached no stage can still open the screen.
    /// </summary>
    static void ShowOwnStages()
    {
        if (League.GetInt("user_stage_rewarded") == 0)
            UIAllianceAvtivityReceiveReward.ShowUI();
        else
            UIMgr.instance.ShowMessage("Maincity_329");
    }
}
