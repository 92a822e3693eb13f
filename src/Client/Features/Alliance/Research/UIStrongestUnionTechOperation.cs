/*
 * Shows one technology or skill, chosen by type and techid, which OnShow takes from the event.
 * Refresh copies the player's "groupTech" into serverInfo, lets GetState work out the state from
 * it and from the configuration, and turns on the matching part of the window, which ShowState
 * fills. Actions go to the server, and a change of "groupTech" brings Refresh again. Donations
 * that are shown but not sent hold Refresh back, because until then only this window counts them.
 */
namespace Crownmere;

/// <summary>
/// A technology or skill of the alliance: what it gives, and what can be done for it now. There is a part of the window for each
/// of its <see cref="States"/>, and one for the two in which it takes donations.
/// </summary>
public sealed partial class UIStrongestUnionTechOperation : XUI
{
    public enum States { Donating = 1, Max, Upgrading, Lock, Upgradeable, Activable, Buff }

    const string Tree = UIStrongestUnionTech.Name;

    /// <summary>The height of the lower page where it is full.</summary>
    const int Tall = 294;

    /// <summary>
    /// Posts are compared as numbers, so this one and those with a higher number may recommend.
    /// </summary>
    const int LeastPostToRecommend = (int)UNION_MEMBER_POST.DEPUTY_LEADER;

    string techid = "", type = "";
    JsonTree serverInfo = new();

    public UIStrongestUnionTechOperation() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    bool IsSkill => type == AllianceRules.Skills;

    int Level => Alliance.GetTechLvById(techid);

    /// <summary>
    /// The row of the level reached, not of the next: its costs and points are what leads from
    /// Level to Level + 1. An empty tree stands in where there is no such row, as may be at level
    /// 0.
    /// </summary>
    JsonTree Row => UnionTechUtil.GetTechItem(techid, Level) ?? new();

    /// <summary>Points or energy that are still to come make up this sum.</summary>
    int Needed => Row.GetInt(IsSkill ? "POINT_E" : "POINT_T");

    /// <param name="type">The page: 1 to 3, or 5 for skills.</param>
    public static void Show(string type, string techid) =>
        UIMgr.instance.ShowUI("StrongestUnionTechOperationUI", JsonTree.Create("type", type, "techid", techid));

    public override void OnStart()
    {
        RefreshOn("groupTech", "user_info.score");
        // ComeBack and not AskAgain, because news that arrives while the button is held must wait
        // until the shown donations are sent.
        RenewOn(ComeBack, AlliesDeeds, NewDay);
        xButton("btn_recommend").SetListener(_ => Recommend());
        xButton("btn_tip").SetListener(_ => UIStrongestUnionTechItemDetail.Show(type, techid));
        // Closes first, then has the tree behind draw itself again, where the study now runs.
        xButton("btn_upgrade").SetListener(_ => Alliance.ReqTechUpgrade(techid, UnionTechUtil.GetTypeById(techid), _ =>
        {
            CloseUI();
            UIMgr.instance.OnEvent(Tree, nameof(UIStrongestUnionTech.UpdateUI));
        }));
        xButton("btn_activate").SetListener(_ => Call());
        xSubObject("POINT_T").SetTip(() => UITip.ShowZemItemTip(IsSkill ? "POINT_E" : "POINT_T"));
        xSubObject("POINT_P").SetTip(static () => UITip.ShowZemItemTip("GROUP_GOLD"));
        WireDonations();
    }

    public override void OnShow(XEvent e)
    {
        (type, techid) = (e.ps.GetString("type"), e.ps.GetString("techid"));
        // Must come before Refresh, which returns at once while the count of shown donations is
        // above 0; this sets it to 0 and ends a routine still running.
        StopDonateResource();
        Refresh();
        // What is stored shows right away; without "known" the server is asked as well, and its
        // answer redraws the window by way of "groupTech".
        if (!e.ps.ContainsKey("known"))
            AskAgain();
    }

    /// <summary>
    /// Letting go of the button may never be noticed once the window is gone, so closing ends the
    /// routine and sends what was shown.
    /// </summary>
    public override void OnClose(XEvent e) => StopDonateResource();

    public States GetState()
    {
        // The order decides. A skill is locked only at level 0, one in effect stays Buff even if
        // its energy is full again, and a skill never gets Max. Activable says nothing about the
        // time of rest, which ShowState looks at.
        if (IsSkill)
            return Level == 0 && !UnionTechUtil.IsSkillUnlock(techid, 0) ? States.Lock
                : serverInfo.GetString("skill_id") == techid && serverInfo.GetInt("skill_end_time") > Now ? States.Buff
                : UnionTechUtil.IsEnergyEnough(techid, Level, Alliance.GetTechEnergyById(techid)) ? States.Activable
                    : States.Donating;
        // The highest level is tested first, so a technology at 10 of 10 is Max whatever its
        // points or needs. A running study comes before full points, or the upgrade would be
        // offered again while it runs.
        return Level >= UnionTechUtil.GetMaxLevel(techid) ? States.Max
            : !UnionTechUtil.IsUnlock(techid, Level) ? States.Lock
            : Alliance.IsStudied(techid) ? States.Upgrading
            : UnionTechUtil.IsPointEnough(techid, Level, Alliance.GetTechPointById(techid)) ? States.Upgradeable
                : States.Donating;
    }

    protected override void Refresh()
    {
        // Donations that are shown and not sent yet are counted here alone.
        if (m_pre_donate_index > 0)
            return;
        serverInfo = Player.GetSubJsonTree("groupTech") ?? new();
        donate_num = serverInfo.GetInt("donate_num");
        cur_point = IsSkill ? Alliance.GetTechEnergyById(techid) : Alliance.GetTechPointById(techid);
        var (state, last) = (GetState(), UnionTechUtil.GetMaxLevel(techid));
        // What can't rise any more takes donations like all else.
        var part = state == States.Max ? States.Donating : state;
        // Max has no part of its own and is left out; its donations show in state1.
        foreach (var one in Enum.GetValues<States>().Where(static one => one != States.Max))
            xSubObject($"state{(int)one}").SetActive(one == part);
        xWidget<Sprite>("Border/Icon").SetSpriteName(techid);
        xLabel("title").SetTextKey(Row.GetString("name_key"));
        // The divisor is at least 1, so a technology without levels gives 0 and no division by
        // zero; level 3 of 10 gives 0.3.
        xWidget<Slider>("lv_progress").Value = (float)Level / Math.Max(1, last);
        xLabel("lv_progress/Label").SetText($"{Level}/{last}");
        var isRecommended = serverInfo.GetString("re_tech_id") == techid;
        // Grey means not recommended here, not disabled: the button can be pressed just while it
        // is grey.
        xWidget<Widget>("btn_recommend").SetGrey(!isRecommended);
        xButton("btn_recommend").IsEnabled = !isRecommended;
        xWidget<Slider>("exp_progress").Foreground?.GetComponent<Sprite>().SetSpriteName(IsSkill
            ? "slider_fill_amber"
            : "slider_fill_teal");
        xSubObject("btn_tip").SetActive(!IsSkill);
        xSubObject("union_skill_tip").SetActive(IsSkill && state != States.Lock);
        ShowEffects(state);
        ShowState(state);
        topFrame!.FitTo(xWidget<Widget>("now"), state switch
        {
            States.Upgrading or States.Buff => 124,
            States.Activable => 196,
            _ => Tall,
        });
    }

    void ShowEffects(States state)
    {
        // Past the highest level there may be no next row. That does no harm to the comparison
        // below, since Max returns before it.
        var (row, next) = (Row, UnionTechUtil.GetTechItem(techid, Level + 1));
        var alone = IsSkill || state is States.Max;
        // What isn't there yet shows what its first level will bring.
        var shown = alone && Level == 0 ? next : row;
        xSubObject("item1").SetActive(!alone);
        xSubObject("item2").SetActive(!alone);
        xSubObject("effect_name").SetActive(alone);
        xLabel("effect_name").SetText(string.Join('\n',
            Enumerable.Range(1, 2).Where(i => UnionTechUtil.FormatBuffValueString(shown, i) != "")
            .Select(i =>
                $"{UnionTechUtil.FormatBuffKeyString(shown, i)}  {Tints.Better}+{UnionTechUtil.FormatBuffValueString(shown, i)}[-]")));
        // Skills and finished technologies list up to two effects without comparing levels.
        if (alone)
            return;
        // Empty at level 0, where no row tells a value yet; the comparison then starts from "0".
        var known = UnionTechUtil.FormatBuffValueString(row, 1);
        xWidget<Change>("item1").Show(Localization.Get("word_grade_lv"), Level, Level + 1, static level => $"{level}");
        xWidget<Change>("item2").Show(UnionTechUtil.FormatBuffKeyString(next, 1), known == "" ? "0" : known,
            UnionTechUtil.FormatBuffValueString(next, 1), 1);
    }

    void ShowState(States state)
    {
        switch (state)
        {
            case States.Donating or States.Max:
                ShowDonating();
                break;
            case States.Upgrading:
                // The row of the present level holds the time that the running study takes in all.
                ShowTime("state3", serverInfo.GetInt("up_tech_time") - Now, Row.GetInt("need_time"), false);
                break;
            case States.Lock:
                ShowNeeds(Row.GetSubJsonTree(IsSkill ? "skill_unlock" : "need_tech") ?? new());
                break;
            case States.Upgradeable:
                ShowGoods(Row.GetSubJsonTree("need_union_res") ?? new());
                // Points are full in this state, so the button for giving goods all the same shows
                // only when the server reports all_full.
                xSubObject("btn_spare").SetActive(serverInfo.GetInt("all_full") > 0);
                ShowPrice("btn_spare");
                // Comes after the button is shown or hidden, so that the row is laid out with what
                // is visible.
                xSubObject("ways").LayRow(gap: 12);
                break;
            case States.Activable:
                // At 0 or below the skill is ready and the label tells how long it will last;
                // above 0 the label counts down the rest, and its end asks the server, which leads
                // back here.
                var rest = serverInfo.GetInt("skill_cd_time") - Now;
                xButton("btn_activate").IsEnabled = rest <= 0;
                xLabel("state6/caption").SetTextKey(rest > 0 ? "union_skill_rests" : "union_skill_lasts");
                if (rest > 0)
                    xWidget<XCountdown>("state6/label_time").StartCountdown(rest, AskAgain);
                else
                    xLabel("state6/label_time").SetText(XCountdown.GetTimeString(XCountdown.MODE.H_M_S, Row.GetInt("buff_time")));
                break;
            case States.Buff:
                ShowTime("state7", serverInfo.GetInt("skill_end_time") - Now, Row.GetInt("buff_time"), true);
                break;
        }
    }

    /// <summary>
    /// The total is never less than what is left, so the bar can't overflow: with 4000 left of a
    /// planned 3600, it takes 4000 as the whole. At the end the server is asked for the new state
    /// instead of guessing it here.
    /// </summary>
    void ShowTime(string part, int left, int total, bool empties)
    {
        xWidget<XProgressSlideBar>(part + "/time_progress").StartProgress(left, Math.Max(left, total), empties);
        xWidget<XCountdown>(part + "/time_progress/Label").StartCountdown(left, AskAgain);
    }

    /// <summary>
    /// The keys are ids of technologies and the values the levels that they must reach.
    /// </summary>
    void ShowNeeds(JsonTree needs) => xWidget<XList>("state4/xlist").Fill(needs.GetKeys(), (row, id) =>
    {
        var (level, isMet) = (needs.GetInt(id), UnionTechUtil.IsLevelReached(id, needs.GetInt(id)));
        row.GetWidget<Sprite>("Icon").SetSpriteName(id);
        row.GetWidget<Label>("label").SetText($"{(isMet ? Tints.Better : Tints.Worse)}"
            + $"{Localization.Get(UnionTechUtil.GetTechItem(id, 1)?.GetString("name_key") ?? "")} {BuildingStars.Level(level)}[-]");
        row.GetElement("sp_finish").SetActive(isMet);
        row.GetElement("goto2").SetActive(!isMet);
        // Leads to the missing technology by closing this window and having the tree turn to it
        // and point at it.
        row.GetElement("goto2").SetListener(_ =>
        {
            CloseUI();
            UIMgr.instance.OnEvent(Tree, nameof(UIStrongestUnionTech.GotoCell), id);
        });
    });

    void ShowGoods(JsonTree goods)
    {
        xLabel("study_time").SetText(XCountdown.GetTimeString(XCountdown.MODE.H_M_S, Row.GetInt("need_time")));
        xWidget<XList>("state5/xlist").Fill(goods.GetKeys(), (row, good) =>
        {
            // Compares the alliance's own stock, not the player's; a good that falls short gets a
            // button to the warehouse.
            var (owned, needed) = (Alliance.GetGroupResById(good), goods.GetInt(good));
            row.GetWidget<XZemViewBox>("itembox").SetItem(good, 0);
            row.GetWidget<Label>("label").SetText(XUtil.OutOf(owned, needed, Tints.Worse, Tints.Better));
            row.GetElement("sp_finish").SetActive(owned >= needed);
            row.GetElement("goto").SetActive(owned < needed);
            row.GetElement("goto").SetListener(static _ => UIUnionWarehouse.Show());
        });
    }

    void Recommend()
    {
        // The button stays usable for lower posts, so that they get a message and no request is
        // sent.
        if (Alliance.status < LeastPostToRecommend)
            UIMgr.instance.ShowMessage("clanTech_tips2");
        else
            Alliance.ReqSetRecommendTech(techid, UnionTechUtil.GetTypeById(techid), IsSkill ? "2" : "1",
                static _ => UIMgr.instance.ShowMessage("success"));
    }

    void Call()
    {
        // An unlocked skill can have enough energy at level 0 and so be Activable, but it has no
        // effect to call before level 1.
        if (Level < 1)
        {
            UIMgr.instance.ShowMessage("technology_activation_tips");
            return;
        }
        Alliance.ReqSetGroupSkill(techid, UnionTechUtil.GetTypeById(techid), WhileOpen(_ =>
        {
            // Both are redrawn: the tree behind shows the skill that helps now, and this window
            // moves on to its remaining time.
            UIMgr.instance.OnEvent(Tree, nameof(UIStrongestUnionTech.UpdateUI));
            Refresh();
        }));
    }

    /// <summary>The server tells how far it is now, and both screens show it.</summary>
    static void AskAgain() => Alliance.ReqTechView(null, true);
}
