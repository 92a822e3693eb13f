/*
 * Shows the alliance's eggs on one tab and the beast on the other. Show asks for the view before
 * it opens the screen, and from then on m_view is read from the shared event, not kept here.
 * OnToggle draws both tabs; OnShow and Refresh reach it by clearing m_select and setting a tab.
 * Call either leads to a beast that stands on the map or asks for a new one.
 */
namespace Crownmere;

/// <summary>The eggs of the spring feast: how far the player's alliance is, and the beast that they wake.</summary>
public sealed class UIEasterCelebration : XUI
{
    internal const string Screen = "EasterCelebrationUI", Egg = "mystical_egg";

    const string Awaken = "Awaken", Beast = "33";

    /// <summary>
    /// The tab on screen; null makes OnToggle draw even if the tab is the same.
    /// </summary>
    string? m_select;

    public UIEasterCelebration() => (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, ZemActivityController.Easter);

    static JsonTree m_view => ZemActivityController.Easter.View;

    UIToggleEx Toggle => xWidget<UIToggleEx>("Toggle");

    /// <summary>
    /// Kept at 1 or more, as OnToggle takes the score modulo this number and 0 would throw.
    /// </summary>
    static int EggsOfCall => Math.Max(1, ConfigManager.rules.GetInt("easter_contribute_call", 200));

    public static void Show() => Activities.GetEasterInfo(static view =>
    {
        // Measured by reward_time, not end_time, so the screen still opens between the two.
        if (Now < view.GetInt("act_info.reward_time"))
            UIMgr.instance.ShowUI(Screen);
        else
            UIMgr.instance.ShowMessage("msg_event_end");
    });

    public override void OnStart()
    {
        Toggle.SetListener(OnToggle);
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(-1, Localization.Get("rabbitEventRule"), "word_ruleDescription"));
        xButton("AwakenBtn").SetListener(static _ => UIEasterCelebrationMessageBox.Show());
        xButton("AwardBtn").SetListener(static _ => UIEasterCelebrationAward.Show());
        xButton("RankBtn").SetListener(static _ => UIEasterCelebrationRank.Show(m_view.GetSubJsonTree("act_info")!));
        xButton("SummonBtn").SetListener(static _ => Call());
    }

    public override void OnShow(XEvent e)
    {
        m_select = null;
        xWidget<XTimeInfo>("CountDown").StartCountdown(m_view.GetInt("act_info.end_time"), m_view.GetInt("act_info.reward_time"));
        Toggle.SetTab(Awaken, true);
    }

    /// <summary>Shows the level of an alliance's score and the way to the next one.</summary>
    internal static void ShowLevel(XUI screen, int score)
    {
        var level = ZemActivityController.GetEasterLevel(score);
        screen.xLabel("LevelLbl").SetText($"{Localization.Get("word_grade_lv")} {level}");
        // The bar runs to the need_score of the level reached; a level without a row counts as
        // needing 1.
        ShowBar(screen, score, ConfigManager.GetConfig("easter_reward", level)?.GetInt("need_score") ?? 1);
    }

    static void ShowBar(XUI screen, int score, int need)
    {
        // The cast prevents a whole-number division: 60 of 200 gives 0.3, not 0.
        screen.xWidget<Slider>("ProgressBar").Value = (float)score / Math.Max(1, need);
        screen.xLabel("ProgressBar/Label").SetText(XUtil.OutOf(score, need));
    }

    /// <summary>Where the beast is that the alliance has called; none when it is gone.</summary>
    static JsonTree? GetBossPos() => m_view.GetSubJsonTree("boss_pos") is { Count: > 0 } place
        && m_view.GetString("map_data.info.id") == Beast ? place : null;

    protected override void Refresh()
    {
        // Kept aside because m_select has to be null for OnToggle to redraw the same tab.
        var tab = m_select ?? Awaken;
        m_select = null;
        Toggle.SetTab(tab, true);
    }

    void OnToggle()
    {
        if (Toggle.currentTab?.gameObject.Name is not { } tab || tab == m_select)
            return;
        m_select = tab;
        var isAwaken = tab == Awaken;
        var score = m_view.GetInt("group_score");
        var place = GetBossPos();
        foreach (var part in (ReadOnlySpan<string>)["AwakenBtns", "IconBtn", "egg"])
            xSubObject(part).SetActive(isAwaken);
        xSubObject("SummonBtn").SetActive(!isAwaken);
        xSubObject("beast").SetActive(!isAwaken);
        xLabel("Des").SetTextKey(isAwaken ? "rabbitEventTheJob" : "rabbitEventOtherChange");
        if (isAwaken)
        {
            xLabel("StateTip").SetTextKey("rabbitEventClickWake");
            ShowLevel(this, score);
            return;
        }
        xLabel("StateTip").SetText(place is null ? Localization.Get("rabbitEventLeftTime", m_view.GetInt("has_num"))
            : $"k:{place.GetInt("k")} x:{place.GetInt("x")} y:{place.GetInt("y")}");
        xLabel("LevelLbl").SetText("");
        // Counts towards the next call: a score of 460 at 200 eggs to a call gives 60 of 200.
        ShowBar(this, score % EggsOfCall, EggsOfCall);
        xButton("SummonBtn").SetTextKey(place is null ? "word_summon" : "word_goTo");
    }

    /// <summary>Goes to the beast, or calls it.</summary>
    static void Call()
    {
        // A beast that is there comes first, so going to it needs no post in the alliance; the
        // checks of membership and post apply to calling a new one.
        if (GetBossPos() is { } place)
            UIWorldMap.ShowAndMove(place.GetInt("x"), place.GetInt("y"), k: place.GetInt("k"));
        else if (!Alliance.isJoinUnion)
            UIMgr.instance.ShowMessage("msg_join_Clan");
        else if (Alliance.status < (int)UNION_MEMBER_POST.DEPUTY_LEADER)
            UIMgr.instance.ShowMessage("guild_jurisdiction");
        else
            Activities.EasterCallBoss(null);
    }
}
