/*
 * Leads the player through his teams one after another and calls back when the last is confirmed.
 * OnShow takes the context, fills up the list of teams and starts at the first; Refresh then
 * redraws everything for m_teamIndex. Taps, drags and kept teams change Current, which is the
 * entry of s_teamInfo at that index. Since the list is static, GetTeam can still write it out for
 * the server after the screen has closed.
 */
namespace Crownmere;

/// <summary>Fills several teams from the player's heroes, each opposite the one that it will meet.</summary>
public sealed partial class UISelectTeam : XUI
{
    public const int TEAM_HERO_COUNT_MAX = CampaignRules.TeamSize;

    const string All = "all";

    /// <summary>From the player's side of the screen to its middle.</summary>
    const int Aside = 175;

    /// <summary>The player's teams. They stay when the screen has closed, for those who send them to the server.</summary>
    static List<TeamInfo> s_teamInfo = [];

    /// <summary>
    /// Stands in until OnShow brings the real context, so that members which read it do not meet
    /// null.
    /// </summary>
    UISelectTeamCxt cxt = new(new List<TeamInfo>(), null, 1, TEAM_HERO_COUNT_MAX, static () => { });
    /// <summary>
    /// Counts from 0, while tabs and record keys count from 1.
    /// </summary>
    int m_teamIndex;

    /// <summary>The list shows teams that the player has kept in place of his heroes.</summary>
    bool m_isShowingKept;

    public UISelectTeam() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// Needs a list with at least one team, and an index within it.
    /// </summary>
    TeamInfo Current => s_teamInfo[m_teamIndex];

    /// <summary>
    /// No opponent counts as an empty list, so callers need not test for null.
    /// </summary>
    List<TeamInfo> m_bTeamInfo => cxt.bTeam ?? [];

    TeamField Field => xWidget<TeamField>("MyTeamBg");

    bool IsLast => m_teamIndex == s_teamInfo.Count - 1;

    public static void ShowUI(UISelectTeamCxt cxt) => UIMgr.instance.ShowUI("SelectTeamUI", JsonTree.Create("cxt", cxt));

    public static void CloseSelectTeamUI() => UIMgr.instance.CloseUI("SelectTeamUI");

    public override void OnStart()
    {
        xButton("BtnAction").SetListener(_ => Confirm());
        xButton("OpenPreSaveTeam").SetListener(_ =>
        {
            m_isShowingKept = !m_isShowingKept;
            Refresh();
        });
        // Empties the team that shows, after the player agrees; the others keep their heroes.
        xButton("BtnOffAllHero").SetListener(_ => UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("recallAllHero"), () =>
        {
            Current.SetTeams([]);
            Refresh();
        }));
        // The button shows only when the context has the opponent's lord, which is why bLordData
        // is taken as present here.
        xButton("BtnChangeTeamOrder").SetListener(_ => UIChangeTeamOrder.ShowUI(GetTeam(), GetBTeam(), cxt.bLordData!, order =>
        {
            // The order comes back as records, so new TeamInfo objects replace the old ones, and
            // heroes whom the player does not own drop out.
            s_teamInfo = FormatTeamData2(order);
            Refresh();
        }));
        xButton("PropAgainstDetailBtn").SetListener(static _ => UIAdvancedArenaPropAgainst.Show());
        xButton("BtnSaveTeam").SetListener(_ => KeepOrForget());
        // A tab changes its own filter and passes on the current choice of the other row.
        foreach (var tab in xSubObject("HeroFilterTab").Children)
            tab.SetListener(chosen => Filter(chosen.Name, m_heroType));
        foreach (var tab in xSubObject("PropAgainstFilterTab").Children)
            tab.SetListener(chosen => Filter(m_soldier_type, chosen.Name));
        PlayerEvents.SetEventListener(nameof(XDragItem.DragGroup.TeamDrag), this, OnDrag);
    }

    public override void OnShow(XEvent e)
    {
        cxt = (UISelectTeamCxt)e.ps.GetObject("cxt")!;
        s_teamInfo = cxt.aTeam;
        // Adds empty teams until there are enough: one given team and a teamCount of 3 make two
        // more. Surplus teams stay.
        while (s_teamInfo.Count < cxt.teamCount)
            s_teamInfo.Add(new(null, 0));
        (m_teamIndex, m_isShowingKept) = (0, false);
        Field.SetLevel("");
        var hasOpponent = m_bTeamInfo.Count > 0;
        xSubObject("Vs").SetActive(hasOpponent);
        xSubObject("enemy").SetActive(hasOpponent);
        // Without an opponent the team has the middle.
        xSubObject("my_team").LocalPosition = new(hasOpponent ? 0 : Aside, 0, 0);
        // With an opponent, the team stays at 0 and its counter moves to -175; without one, the
        // team moves to 175 and the counter to 0.
        xSubObject("mine/bg").LocalPosition = new(hasOpponent ? -Aside : 0, 0, 0);
        Refresh();
    }

    /// <summary>
    /// Runs for every change of team or panel, so it sets both states of each element and relies on
    /// nothing drawn before.
    /// </summary>
    protected override void Refresh()
    {
        xSubObject("BtnChangeTeamOrder").SetActive(cxt.bLordData is not null);
        xSubObject("PropAgainstFilterTab").SetActive(cxt.showPropAgainst);
        xSubObject("PropAgainstDetailBtn").SetActive(cxt.showPropAgainst);
        xSubObject("MyHeroPanel").SetActive(!m_isShowingKept);
        xSubObject("PreSaveTeamPanel").SetActive(m_isShowingKept);
        xSubObject("BtnSaveTeam").SetActive(m_isShowingKept);
        xSubObject("BtnOffAllHero").SetActive(!m_isShowingKept);
        xLabel("OpenPreSaveTeam/Label").SetTextKey(m_isShowingKept ? "team_heroes" : "team_kept");
        xLabel("InfoContainer/Title").SetTextKey(cxt.title);
        // The kept teams are requested anew at each refresh and drawn by ShowKept when the answer
        // comes; the rest does not wait for them.
        if (m_isShowingKept)
            AdvancedArenaController.ViewPreSaveFormation(WhileOpen(ShowKept));
        ShowFilters();
        ShowHeroes();
        ShowSides();
        ShowTeams();
        // The button leads to the next team until the last one, where it takes the caller's text.
        xSubObject("BtnAction").GetWidget<Label>("Label").SetTextKey(IsLast ? cxt.buttonText : "nextTeam");
    }

    void ShowTeams() => xWidget<XList>("TeamIndex/Tab").Fill(s_teamInfo, (tab, team) =>
    {
        // Fill passes the team without its index, so it is looked up for the label and the tap.
        var index = s_teamInfo.IndexOf(team);
        tab.GetWidget<Label>("Label").SetText($"{index + 1}");
        tab.GetElement("Border").SetActive(index == m_teamIndex);
        // The point marks a team that still has room.
        tab.GetElement("point").SetActive(team.team.Count < cxt.teamCountLimit);
        tab.SetListener(_ => GoTo(index));
    });

    void GoTo(int team)
    {
        m_teamIndex = team;
        Refresh();
    }

    /// <summary>
    /// Teams are checked at the last one, so the player may pass an empty team on the way. The
    /// screen does not close itself here; that is left to the callback.
    /// </summary>
    void Confirm()
    {
        if (!IsLast)
        {
            GoTo(m_teamIndex + 1);
            return;
        }
        // The smallest team decides. With a limit of 5, sizes 5, 0, 5 give a message and a jump to
        // the second team. Sizes 5, 3, 5 ask first, unless the context's tip is empty, and then go
        // on to the callback.
        var least = s_teamInfo.Min(static team => team.team.Count);
        if (least == 0)
        {
            UIMgr.instance.ShowMessage("war_tips_1");
            GoTo(s_teamInfo.FindIndex(static team => team.team.Count == 0));
        }
        else if (least < cxt.teamCountLimit && cxt.heroCountNotEnoughTip != "")
        {
            UIMgr.instance.ShowOKCancelMessageBox(Localization.Get(cxt.heroCountNotEnoughTip), () => cxt.cb());
        }
        else
        {
            cxt.cb();
        }
    }
}
