/*
 * Fills the rows of the chosen tab from s_tabs and shows the first three lords of one ranking.
 * Opening the screen sends two requests: the reply to one is kept in m_rankData, from which
 * ShowTab takes each ranking's leader through GetTypDes, and the other goes to ShowLeaders.
 * ShowTab runs on a change of tab and again when the leaders arrive, so rows can appear before
 * their leaders are known. A click on a row opens UIKingdomRank for rankings of kingdoms and
 * UIRank for the others.
 */
namespace Crownmere;

/// <summary>The hall of fame: all rankings in their groups, each with the one who leads it.</summary>
public sealed class UIRankMain : XUI
{
    /// <summary>The ranking whose best stand on the steps of the hall: that of lords by power.</summary>
    const string Leaders = "1";

    const int Steps = 3;

    /// <summary>What each tab lists. The arena's ranking is that of the realm where the player is.</summary>
    static readonly Dictionary<string, string[]> s_tabs = new()
    {
        ["Local"] = ["4", "5", "1", "2", RankingRules.Arena, RankingRules.AncientArena, "13", "15", "16"],
        ["World"] = ["9", "6", Ranking.Gear, RankingRules.KingdomPower, RankingRules.AncientPoints],
        ["Friend"] = ["11", Ranking.FriendsKills],
        ["WarZone"] = ["20", "21", "18", "19", "22"],
        ["CrossWar"] = ["CrossWar_1", "CrossWar_2", Ranking.WarPersonal, "CrossWar_4", Ranking.WarAlliance],
    };

    /// <summary>
    /// Starts out empty rather than null, so ShowTab can fill the rows before the reply; GetTypDes
    /// then finds no entry and the rows show no leader.
    /// </summary>
    JsonTree m_rankData = JsonTree.Empty;

    public UIRankMain() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Tabs => xWidget<UIToggleEx>("Tabs");

    public static void Show(string tab) => UIMgr.instance.ShowUI("RankMainUI", JsonTree.Create("tab", tab));

    public override void OnStart() => Tabs.SetListener(ShowTab);

    public override void OnShow(XEvent e)
    {
        // Comes before the requests because ShowTab relies on a current tab. A missing or empty
        // name leads to Local.
        Tabs.SetTab(e.ps.GetString("tab") is { Length: > 0 } tab ? tab : "Local", true);
        RankController.GetRankTopView(WhileOpen(first =>
        {
            m_rankData = first;
            ShowTab();
        }));
        RankController.GetRankView(Leaders, 1, Steps, WhileOpen(ShowLeaders));
    }

    /// <summary>Who leads a ranking; "" when nobody does.</summary>
    internal static string GetTypDes(JsonTree data, string type) // sic
    {
        // "CrossWar_4" ends in "4", which differs from the type, so the path is cross_war_list.4;
        // "9" has no underscore, stays whole and gives list.9.
        var number = type.Split('_')[^1];
        if (data.GetSubJsonTree((number == type ? "list." : "cross_war_list.") + number) is not { } best)
            return "";
        var ranking = Ranking.Of(type);
        // The order of the cases counts: both kinds of kingdoms are settled before the tab is
        // looked at. Kingdom 12 gives "K12" or "#12", but only the first kind turns a kid of 0
        // into "".
        return ranking.Rows switch
        {
            Ranking.Kind.Kingdoms => best.GetInt("kid") == 0 ? "" : $"K{best.GetString("kid")}",
            Ranking.Kind.WarringKingdoms => "#" + best.GetString("kid"),
            _ when ranking.Tab == "Friend" => "",
            Ranking.Kind.Alliances => RankEntry.WithTag(best, best.GetString("gName")),
            _ => RankEntry.WithTag(best, best.GetString("name")),
        };
    }

    /// <summary>
    /// The two arenas exclude each other, so the list has just the one that fits the player's
    /// realm.
    /// </summary>
    static bool IsShown(string type) => type switch
    {
        RankingRules.Arena => !GlobalManager.SELF_IN_ANCIENT,
        RankingRules.AncientArena => GlobalManager.SELF_IN_ANCIENT,
        Ranking.Gear => Features.CheckFeatureIsUnlock("RANK_EQUIP"),
        "16" => GlobalManager.IS_NEW_MAP,
        _ => true,
    };

    void ShowLeaders(JsonTree ranking)
    {
        // The index starts at 0 and the elements at place1. With two lords, place3 isn't touched.
        foreach (var (i, lord) in ranking.GetSubJsonTreeList("rank_list").Take(Steps).Index())
        {
            var place = xSubObject($"place{i + 1}");
            place.SetActive(true);
            RankEntry.ShowFace(place, lord);
            place.GetWidget<Label>("name").SetText(Markup.Escape(RankEntry.NameOf(lord)));
            place.SetListener(_ => RankEntry.Visit(lord));
        }
    }

    void ShowTab()
    {
        // The name of the tab's object is the key into s_tabs; one that isn't there throws, so the
        // two must be renamed together.
        var tab = Tabs.currentTab!.gameObject.Name;
        xWidget<XList>("RankTypes").Fill(s_tabs[tab].Where(IsShown), (item, type) =>
        {
            var ranking = Ranking.Of(type);
            item.Name = type;
            item.GetWidget<Label>("Name").SetTextKey(type == RankingRules.AncientArena ? "arena_ancient" : ranking.Title);
            item.GetWidget<Sprite>("icon").SetSpriteName(ranking.Icon == "" ? "icon_paihang" : ranking.Icon);
            item.GetWidget<Label>("des").SetText(GetTypDes(m_rankData, type));
            item.GetElement("Lead").SetActive(GetTypDes(m_rankData, type) != "");
            item.SetListener(_ =>
            {
                if (ranking.Rows == Ranking.Kind.Kingdoms)
                    UIKingdomRank.Show(tab, type);
                else
                    UIRank.Show(tab, type);
            });
        });
    }
}
