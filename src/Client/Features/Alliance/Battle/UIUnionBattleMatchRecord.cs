/*
 * Lists the league's matches for a chosen week and can lead the player to their own. The tabs are
 * named by week number, which both selects the current week on opening and forms the path into the
 * league view. UpdateUI fills the rows and remembers the player's row in m_own; GoToOwn later
 * scrolls to that row and makes its frame blink.
 */
using System.Collections;
namespace Crownmere;

/// <summary>Who has met whom in each week of the league, and how it went.</summary>
public sealed class UIUnionBattleMatchRecord : XUI
{
    const float Blink = 0.2f;

    /// <summary>The player's own match.</summary>
    GameObject? m_own;

    public UIUnionBattleMatchRecord() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("UnionBattleMatchRecordUI");

    public override void OnStart()
    {
        xWidget<UIToggleEx>("Toggle").SetListener(UpdateUI);
        xButton("MyUnion").SetListener(_ => GoToOwn());
    }

    public override void OnShow(XEvent e) => xWidget<UIToggleEx>("Toggle").SetTab(Player.GetString("UnionBattle.times.league_week"), true);

    void UpdateUI()
    {
        var tabs = xWidget<UIToggleEx>("Toggle");
        var week = Player.GetString("UnionBattle.times.league_week");
        var league = Alliance.leagueView ?? JsonTree.Empty;
        foreach (var tab in tabs.gameObject.Children)
            tab.Find("CurrentWeek")?.SetActive(tab.Name == week);
        // Cleared before each filling, or a week without the player's alliance would keep a row
        // from the week shown before.
        m_own = null;
        xWidget<XList>("xlist").Fill(league.GetSubJsonTreeList($"week_pk_list.{tabs.currentTab?.gameObject.Name}"), (row, match) =>
        {
            // A match is keyed by the gids of its alliances, so the first and last keys are its
            // two sides. The names come from union_list by the same gids.
            var gids = match.GetKeys();
            var (one, other) = (match.GetInt64(gids[0] + ".score"), match.GetInt64(gids[^1] + ".score"));
            UpdateUnion(row.GetElement("UnionA"), league.GetTree("union_list." + gids[0]), one);
            UpdateUnion(row.GetElement("UnionB"), league.GetTree("union_list." + gids[^1]), other);
            row.GetWidget<Slider>("VsProcess").Value = BattleSide.ShareOf(one, other);
            row.GetElement("Select").SetActive(false);
            if (gids.Contains(Alliance.gid))
                m_own = row;
        });
    }

    static void UpdateUnion(GameObject block, JsonTree alliance, long score)
    {
        BattleSide.ShowNames(block, alliance);
        block.GetWidget<Label>("Score").SetText(score.ToString());
        block.GetElement("UnionDetailBtn").SetListener(_ => UIOthersStrongestUnion.Show(alliance.GetString("gid"), false, false));
    }

    void GoToOwn()
    {
        // There is nothing to go to if the week has no match of the player's or the row is gone.
        if (!m_own.IsAlive())
            return;
        xWidget<ScrollView>("xlist").SetGameObjectToCenter(m_own);
        StartRoutine(HighLightMyUnionWg(m_own));
    }

    static IEnumerator HighLightMyUnionWg(GameObject row)
    {
        var frame = row.GetElement("Select");
        frame.SetActive(true);
        // Starts invisible, so the first step fades in. Four steps of 0.2 seconds make two blinks
        // in 0.8 seconds.
        frame.GetComponent<Widget>()!.Alpha = 0;
        foreach (var alpha in (float[])[1, 0, 1, 0])
        {
            TweenAlpha.Begin(frame, Blink, alpha);
            yield return new WaitSeconds(Blink);
        }
        // The row may have been destroyed during the waits, so the frame is checked before it is
        // hidden.
        frame.Alive()?.SetActive(false);
    }
}
