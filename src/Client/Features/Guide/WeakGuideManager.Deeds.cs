/*
 * Ties the text in a hint's "action" column to the code that carries it out. excuteGuide looks the
 * deed up in s_deeds after checking "pre_id", and an action without an entry does nothing. Deeds
 * end in different ways: those that go through Do finish the hint at once, showGuideDlg finishes
 * it in its callback, and those that go through PointAt hand it to ArrowManager unfinished. A hint
 * that isn't done can be chosen again at a later event.
 */
namespace Crownmere;

/// <remarks>What hints do, by the names of the column "action".</remarks>
public static partial class WeakGuideManager
{
    const string FreeHero = "freeHero";

    static readonly Dictionary<string, Action<WeakGuide>> s_deeds = new()
    {
        ["clickRect"] = static hint =>
        {
            // Name and direction are read from the same column, so a hint with "actionParam3D"
            // ignores the direction in "actionParam".
            var column = hint.Param(0, "actionParam3D") == "" ? "actionParam" : "actionParam3D";
            PointAt(hint.Param(0, column), hint, hint.Param(1, column));
        },
        ["moveHeroToPos"] = static hint => PointAt(FreeHero, hint),
        ["clickHeroInTeamRect"] = CheckHeroInTeam,
        ["checkHeroUpgrade"] = CheckHeroAction,
        ["showGuideDlg"] = static hint =>
            UIGuideDlg.Show(new("", JsonTree.Create("actionParam", hint.row["text"])) { m_callback = () => FinishWeakGuide(hint) }),
        ["showGuideChoice"] = static hint => UIWeakGuideDialog.Show(hint.row.GetTree("text"), hint.id),
        ["openPanel"] = static hint => Do(hint, static panel => UIMgr.instance.ShowUI(panel)),
        ["miniWorldGuide"] = static hint => Do(hint, static step => UIMgr.instance.OnEvent("MiniWorldGuideUI", step)),
        ["closeAllUI"] = static hint => Do(hint, static _ => UIMgr.instance.ClosePanelUI()),
        ["findBuildingById"] = static hint =>
        {
            // Sets IsDone itself and doesn't call FinishWeakGuide, so dependent hints stay open
            // and "WeakGuideStepComplete" isn't told.
            City.FindBuildingById(hint.Param(0));
            hint.IsDone = true;
        },
        ["gotoGuildPlace"] = static _ => Alliance.GetUnionCenterPos(static _ =>
        {
            var place = Player.GetTree("group.union_center_pos");
            Player.SetBool("group.posLinkClicked", true, false);
            UIWorldMap.ShowAndMove(place.GetInt("x"), place.GetInt("y"), true, place.GetInt("k"));
        }),
        ["goToStep"] = static hint =>
        {
            // The next hint goes through excuteGuide, so its own "pre_id" still counts. This hint
            // isn't marked as done here.
            if (GetGuideByID(hint.nextStep) is { IsDone: false } next)
                excuteGuide(next);
        },
        ["cleanGuide"] = static hint =>
        {
            // Opens the listed hints again, so they can be given once more; ids without a row are
            // skipped.
            foreach (var id in hint.row.GetStringList("actionParam"))
                GetGuideByID(id)?.IsDone = false;
        },
    };

    static void Do(WeakGuide hint, Action<string> deed)
    {
        // The deed runs first: if it throws, the hint stays open.
        deed(hint.Param(0));
        FinishWeakGuide(hint);
    }

    /// <summary>Points at a thing by the name that the guide has for it. While it isn't there, the hint waits for another time.</summary>
    static void PointAt(string key, WeakGuide hint, string direction = "1")
    {
        // A direction that isn't a whole number, such as "left", gives NONE; one that is left out
        // counts as 1.
        if (GuideActionManager.GetClickRect(key) is { Active: true } target)
            ArrowManager.ShowArrowByWeakGuide(target, hint,
                int.TryParse(direction, out var number) ? (ArrowDirection)number : ArrowDirection.NONE);
    }

    /// <summary>Leads to the hero who has learned least.</summary>
    static void CheckHeroAction(WeakGuide hint)
    {
        if (hint.Param(0) != Upgrade)
            return;
        // Among equals the first wins: levels 3, 1, 1 give the second hero. With no hero at all
        // guideHero keeps its values, yet the hint is finished and the arrow event fires.
        if (Heroes.SortUnLockHero().MinBy(static hero => hero.GetInt("lv")) is { } hero)
            (guideHero["heroId"], guideHero["type"]) = (hero.GetString("id"), Upgrade);
        FinishWeakGuide(hint);
        PlayerEvents.FireEvent(CommonEventName.Show_MainUI_Btn_Arrow, JsonTree.Create("targetId", "HERO", "dir", ArrowDirection.BUTTOM));
        lastResetHero = 0;
    }

    /// <summary>Points at the hero who should leave the team ("down"), or at the one who should take his place ("up").</summary>
    static void CheckHeroInTeam(WeakGuide hint)
    {
        // Relies on the order of both lists: Team ends with the weakest, Reserve begins with the
        // best. If either is empty, or the weakest isn't at level 1, the hint stays open.
        if (Team is not [.., var weakest] || weakest.GetInt("lv") != 1 || Reserve is not [var best, ..])
            return;
        var (way, hero) = (hint.Param(0), hint.Param(0) == "down" ? weakest : best);
        // Equal values are no reason to swap: 500 against 500 stops here, 500 against 501 goes on.
        if (way == "down" && HeroController.GetHeroSortValue(weakest) >= HeroController.GetHeroSortValue(best))
            return;
        if (way == "up")
            PlayerEvents.FireEvent(CommonEventName.LookAt_Hero, JsonTree.Create("heroId", hero.GetString("id")));
        // The key is built like "up_hero_H1" and must match a name that GetClickRect knows, or no
        // arrow appears.
        PointAt($"{way}_hero_{hero.GetString("id")}", hint);
    }
}
