/*
 * Leads an alliance through the rebel event in three views: before it starts, while the rebels can
 * be called, and while they attack. RefreshView asks for the state, and UpdateView picks the view
 * from "fn" and from whether "rebel" is there. OnUpdateActivityView goes straight to the attack
 * when the call itself is reported. The field open_lv is shared by all views and must be set
 * before ActiveView, ShowCastle or SetRankingBtn run, as they all read it. The standings are
 * handed on to UIRankingAward.
 */
namespace Crownmere;

/// <summary>
/// The rebels whom an alliance can call: when, how strong, and once they come, which wave it is and where their camp lies. The screen asks
/// again whenever one of its clocks has run out.
/// </summary>
public sealed class UIRebellionAttack : XUI
{
    /// <summary>Only leaders and deputies call them.</summary>
    const int HighestPlainPost = 7;

    /// <summary>
    /// Names of the view objects. ActiveView shows at most one of them, and each must contain a
    /// label "LblLv".
    /// </summary>
    static readonly string[] s_views = ["StartingSoonView", "StartView", "ActivityView"];

    /// <summary>
    /// open_lv is the level on show, which an officer can change before calling; rebel_lv is the
    /// one to fall back on while none has been opened.
    /// </summary>
    int open_lv, rebel_lv;

    public UIRebellionAttack() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("RebellionAttackUI");

    internal static void Show(JsonTree view) => UIMgr.instance.ShowUI("RebellionAttackUI", JsonTree.Create("view", view));

    public override void OnStart()
    {
        xLabel("Des").SetTextKey("activity_traitor_tips2");
        var rule = Localization.Get("activity_traitor_rule", ConfigManager.rules.GetInt("rebel_group_num"));
        xButton("DetailBtn").SetListener(_ => UIRule.Show(-1, rule, "station_function_12"));
        RenewOn(RefreshView, AlliesDeeds);
    }

    public override void OnShow(XEvent e)
    {
        // A state passed in is drawn as it is, without a request; otherwise the screen asks for
        // one.
        if (e.ps.GetSubJsonTree("view") is { } known)
            UpdateView(known);
        else
            RefreshView();
    }

    public override void OnClose(XEvent e)
    {
        // An empty name hides every view but also turns "DesInfo" on, as it does for any name
        // except "ActivityView". That is why it is switched off afterwards.
        ActiveView("");
        xSubObject("DesInfo").SetActive(false);
    }

    public void RefreshView() => Activities.UpdateRebellionAttackView(WhileOpen(UpdateView));

    /// <summary>They were called.</summary>
    public void OnUpdateActivityView(JsonTree rebelData) =>
        UpdateActivityView(rebelData.GetInt("guild_last_time"), rebelData.GetSubJsonTree("rebel"));

    void UpdateView(JsonTree data)
    {
        // Without both keys no view can be chosen, so the screen keeps what it showed before.
        if (!data.ContainsKey("fn") || !data.ContainsKey("open_lv"))
        {
            GlobalManager.LogError($"Error From UIRebellionAttack, fn ={data.GetString("fn", "null")},is error data");
            return;
        }
        (rebel_lv, open_lv) = (data.GetInt("rebel_lv"), data.GetInt("open_lv"));
        // Zero means that no level has been opened yet. With "rebel_lv" 3 and "open_lv" 0 the
        // screen works with 3.
        if (open_lv == 0)
            open_lv = rebel_lv;
        SetRankingBtn(data);
        var (fn, left) = (data.GetInt("fn"), data.GetInt("last_time"));
        if (fn == RebelRules.StartingSoon)
        {
            Count("word_StartSoon", left);
            ActiveView("StartingSoonView");
        }
        else if (fn == RebelRules.Running && data.GetSubJsonTree("rebel") is { } rebel)
            UpdateActivityView(data.GetInt("guild_last_time"), rebel);
        else if (fn == RebelRules.Running)
        {
            // The event runs but no rebels are there: either they can still be called, or the time
            // for it has passed.
            Count("dekaron_tips5", left);
            // Reads "open_lv" from the data and not from the field, which may have been replaced
            // by rebel_lv above and would then wrongly say that the attack is over.
            UpdateStartView(data.GetBool("call_rebel"), data.GetInt("open_lv") > 0);
        }
        xWidget<UIGridEx>("CountDownGrid").Reposition();
    }

    void SetRankingBtn(JsonTree data)
    {
        var record = JsonTree.Create("guild_score", data.GetInt64("guild_score"), "shared_score", data.GetInt64("shared_score"),
            "person_score", data.GetInt64("person_score"), "win_num", data.GetInt("win_num"),
            "guild_rank", Rank("guild_rank"), "person_rank", Rank("person_rank"), "open_lv", open_lv);
        // Brings an open rewards screen up to date. It gets a clone because record lives on in the
        // listener below, where "open_lv" and, through Show, "tabName" are written into it.
        UIMgr.instance.OnEvent("RankingAwardUI", nameof(UIRankingAward.RefreshView), record.Clone());
        xButton("RankingsBtn").SetListener(_ =>
        {
            // The officer may have chosen another level since the record was made.
            record["open_lv"] = open_lv;
            UIRankingAward.Show(record, UIRankingAward.Const.Tab_DefReward);
        });

        // A rank can arrive missing, empty or as the word false. All of these become "0", which
        // the rewards screen shows as a dash for an alliance.
        string Rank(string key) => data.GetString(key) is { Length: > 0 } place and not ("False" or "false") ? place : "0";
    }

    void UpdateStartView(bool mayCall, bool isOver)
    {
        ActiveView("StartView");
        ShowCastle("LblJoin");
        var isOfficer = Alliance.status > HighestPlainPost;
        xSubObject("StartBtn").SetActive(mayCall && isOfficer);
        // Without the right to call, the listener is removed and the button hidden. Otherwise the
        // chosen level comes back through the callback, and a new one is stored before the view is
        // drawn again, so that its labels show it.
        xButton("StartBtn").SetListener(!mayCall || !isOfficer ? null : _ => UIRebellionAttackSelectLv.Show(open_lv, rebel_lv, level =>
        {
            if (level == open_lv)
                return;
            open_lv = level;
            UpdateStartView(mayCall, isOver);
        }));
        // When calling is closed, an opened level means the attack is over, and none means it was
        // never called: "call_rebel" 0 with "open_lv" 2 gives "rebels_over", with 0
        // "rebels_too_late".
        xLabel("StartTip").SetText(Localization.Get(!mayCall ? isOver ? "rebels_over" : "rebels_too_late"
            : isOfficer ? "" : "rebels_officers"));
    }

    void UpdateActivityView(int lastTime, JsonTree? rebel)
    {
        ActiveView("ActivityView");
        // Another officer may have called them while this one still chooses.
        UIMgr.instance.CloseUI("RebellionAttackSelectLvUI");
        ShowCastle("LblJoin1");
        Count("activity_traitor_tips4", lastTime);
        // Needed here as well, because OnUpdateActivityView does not pass through the layout at
        // the end of UpdateView.
        xWidget<UIGridEx>("CountDownGrid").Reposition();
        if (rebel is null or { Count: 0 })
            GlobalManager.LogError("Error From UIRebellionAttack.UpdateActivityView,error:rebel is null");
        var (x, y) = (rebel?.GetString("x") ?? "", rebel?.GetString("y") ?? "");
        // With no rebels the listeners are removed, so a click cannot lead to an earlier camp.
        // Where the data names no kingdom, the player's own is used.
        foreach (var part in (string[])["X", "Y", "vectorBtn"])
            xSubObject(part).SetListener(rebel is null or { Count: 0 } ? null : _ => GoTo(rebel.GetInt("k", Lord.k), x, y));
        if (rebel is null or { Count: 0 })
            return;
        xLabel("AtkWave").SetText(Localization.Get("activity_traitor_wave_num", rebel.GetInt("index")));
        xLabel("X").SetText("[U]X:" + x);
        xLabel("Y").SetText("[U]Y:" + y);
        // A negative time means that no further wave is to be counted down, so the clock is
        // hidden. From 0 upwards it is shown, and the state is fetched again when it ends.
        var (clock, next) = (xWidget<XCountdown>("NextAtkTime"), rebel.GetInt("next_time"));
        clock.gameObject.SetActive(next >= 0);
        if (next < 0)
            return;
        clock.before_string = Localization.Get("activity_traitor_wave_next");
        clock.StartCountdown(next, RefreshView);
    }

    void Count(string state, int left)
    {
        xLabel("CountDownDes").SetTextKey(state);
        // With no time left only the heading changes; no clock is started, so none will ask again
        // from here.
        if (left > 0)
            xWidget<XCountdown>("CountDown").StartCountdown(left, XCountdown.MODE.D_H_M_S, RefreshView);
    }

    void ActiveView(string name)
    {
        foreach (var view in s_views)
        {
            xSubObject(view).SetActive(view == name);
            // Hidden views get the level too, so each is already right when its turn comes.
            xSubObject(view).GetWidget<Label>("LblLv").SetText(Localization.Get("wold_Dark_Army_chuan", open_lv));
        }
        xSubObject("DesInfo").SetActive(name != "ActivityView");
    }

    void ShowCastle(string label)
    {
        // The castle level needed depends on the rebels' level: open_lv 3 reads row "3" of
        // "rebel_lv".
        var castle = ConfigManager.GetRow("rebel_lv", $"{open_lv}").GetInt("b1_lv");
        xLabel(label).SetText(Localization.Get("wold_Dark_Army_tijaojian 1", castle)); // sic
    }

    void GoTo(int k, string x, string y)
    {
        // The coordinates arrive as text. Only if both are whole numbers does the screen close and
        // the map move; otherwise it stays open and the values are logged.
        if (int.TryParse(x, out var column) && int.TryParse(y, out var row))
        {
            CloseUI();
            UIWorldMap.ShowAndMove(column, row, k: k);
        }
        else
            GlobalManager.LogError($"Error From UIRebellionAttack.GoTo,x={x},y={y}");
    }
}
