/*
 * Picks a campaign level by page and starts a trial battle in it. OnShow turns the given level
 * into a page number, ShowLevel turns a page back into the level's id and keeps it in m_level, and
 * Fight reads that field once a team is chosen. ShowLevel must therefore have run before a fight
 * can know its level.
 */
using System.Globalization;

namespace Crownmere;

/// <summary>Lets whoever tests the campaign fight any level with the team of the last one. Such a fight counts for nothing.</summary>
public sealed class UILevelDebug : XUI
{
    string m_level = "";

    public UILevelDebug() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void ShowUI(string levelID) => UIMgr.instance.ShowUI("LevelDebugUI", JsonTree.Create("levelID", levelID));

    public override void OnStart()
    {
        xWidget<XPageBtn>("levels").ChangeCb = ShowLevel;
        xButton("fight").SetListener(_ => Campaign.ViewFormation(0, new(WhileOpen(Fight)), false));
    }

    public override void OnShow(XEvent e)
    {
        var pages = xWidget<XPageBtn>("levels");
        var level = MainlineController.GetSortByBarrierId(e.ps.GetString("levelID"));
        pages.Max = ConfigManager.GetConfig("barrier")!.Count;
        pages.Value = level;
    }

    void ShowLevel(int sort)
    {
        // A page without a level gives "" here and an empty tree below, so the labels are still
        // filled.
        m_level = MainlineController.GetBarrierIdBySort(sort) ?? "";
        var level = MainlineController.GetLevelCfg(m_level) ?? JsonTree.Empty;
        var monsters = MainlineController.GetMainlineMonsterData(m_level);
        xLabel("name").SetText($"{m_level}  {Localization.Get("barrier_name_" + m_level)}");
        xLabel("facts").SetText(Localization.Get("level_test_facts", level.GetString("spawn_id"), level.GetInt("level"),
            monsters.Sum(static monster => monster.GetInt("sword")).ToString("N0", CultureInfo.CurrentCulture)));
        xWidget<XList>("monsters").Fill(monsters, static (box, monster) => box.GetComponent<XZemViewBox>()!.SetHero(monster));
    }

    void Fight(JsonTree team)
    {
        var fighters = new JsonTree();
        // The team maps hero ids to positions: an entry with the number 2 becomes a fighter with
        // "hero_pos" 2. Keys that are no own hero are left out.
        foreach (var id in team.GetKeys().FindAll(Heroes.IsOwnHero))
        {
            var hero = Heroes.GetHeroByID(id)!;
            fighters[id] = JsonTree.Create("hero_pos", team.GetInt(id), "heroidu", id, "lv", hero.GetInt("lv"),
                "quality", hero.GetInt("quality"), "skills", hero.GetSubJsonTree("skills"));
        }
        // Checked before any screen closes, so that a tester without a team can choose again.
        if (fighters.IsEmpty())
        {
            UIMgr.instance.ShowMessage("level_test_team");
            return;
        }
        UIMgr.instance.CloseAllUI();
        BattleMgr.instance.MainlineBattle(Player.__GetJsonTree(), fighters, (int)BattleMgr.enPkType.Mainline, m_level,
            MainlineController.GetLevelCfg(m_level)!, [], BattleDisplayType.Normal, new(TestBattle.ShowResult), false);
    }
}
