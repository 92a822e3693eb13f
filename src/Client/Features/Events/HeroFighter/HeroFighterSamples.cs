/*
 * Opens the screens of the hero cards with made-up data. Screens maps a name to an action; those
 * for the main screen go through Show, which first has Live write the event, the tasks, the cards
 * and the coins into the player's data, and then turns to the wanted page. The ranking is not part
 * of that data, so ShowLords hands it to the screen directly. The record screen gets its entries
 * as a parameter and does without Live.
 */
namespace Crownmere;

/// <summary>A collector on the third day of the Hero Fight, with half a book.</summary>
sealed class HeroFighterSamples : ISamples
{
    static readonly string[] s_lords = ["Isolde", "Wulfric", "Rosamund", "Quenby", "Thyra", "Leofric", "Maelys", "Tancred", "Odila"];

    public Dictionary<string, Action> Screens => new()
    {
        ["HeroFightUI"] = static () => Show("1"),
        ["HeroFightUI rewards"] = static () => Show("2"),
        ["HeroFightUI exchange"] = static () => Show("3"),
        ["HeroFightUI ranking"] = static () => Show("4"),
        ["HeroFightUI book"] = static () => Show("shoujiBtn"),
        ["HeroFightUI call"] = static () => Show("zhaohuanBtn"),
        ["HeroFightPresentUI"] = static () =>
        {
            Live();
            FriendSamples.Fill();
            UIMgr.instance.ShowUI("HeroFightPresentUI", JsonTree.Create("cardId", "14", "cardNum", 3));
        },
        ["HeroFightGetRecordUI"] = static () => UIMgr.instance.ShowUI("HeroFightGetRecordUI",
            JsonTree.Create("data", JsonTree.Create("list",
            s_lords.Select(static (name, i) => JsonTree.Create("card_type", i % 3 == 1 ? "r" : "s", "card_id", $"{3 * i + 1}",
                "card_time", Now - i * 7200,
                "uid", $"GU_2_{501 + i}", "name", name, "gSName", i % 2 == 0 ? "OWL" : "", "head", $"H{i + 2}")).ToList()))),
    };

    /// <summary>
    /// A page of one character, such as "4", is the name of a tab; a longer one, such as
    /// "shoujiBtn", is a button to click.
    /// </summary>
    static void Show(string page)
    {
        Live();
        UIMgr.instance.ShowUI("HeroFightUI");
        Samples.Then("HeroFightUI", screen =>
        {
            if (page.Length > 1)
                Touches.Click(screen.GetElement(page));
            else
                screen.GetWidget<UIToggleEx>("Toggle").SetTab(page, true);
        });
        if (page == "4")
            // A new city's server has no such event to rank.
            Samples.Then("HeroFightUI", ShowLords);
    }

    /// <summary>
    /// The nums fall from 84 to 28 in steps of 7. The fourth lord is the player himself, with 63
    /// and the one time above 0, since a row hides its time label at 0.
    /// </summary>
    static void ShowLords(GameObject screen) => screen.GetComponent<UIHeroFight>()?.UpdatePaiHangBangList(
        [.. s_lords.Select(static (name, i) =>
            JsonTree.Create("rank", i + 1, "num", 84 - 7 * i, "time", i == 3 ? 90000 : 0, "name", i == 3 ? Player.GetString("name") : name,
                "uid", i == 3 ? Lord.uidk : $"GU_2_{501 + i}", "head", $"H{i + 2}", "kid", Lord.k, "gSName", i % 3 == 0 ? "OWL" : "",
                "gName", i % 3 == 0 ? "Owls of Wynd" : "", "country_code", i % 4 == 1 ? "DE" : "", "lang", "en"))]);

    static void Live()
    {
        var (cards, day, main) = (new JsonTree(), new JsonTree(), new JsonTree());
        // Of each five cards the player has the first three, with 1 + i % 3 copies: indexes 0 to 4
        // give 1, 2, 3, none and none, and index 5 gives 3.
        foreach (var (i, id) in ConfigManager.GetTable(ActivityController.HeroCards).GetKeys().Index())
            if (i % 5 < 3)
                cards[id] = 1 + i % 3;
        // The index plus one is the task's id. Status 1 falls to the fifth daily task with its
        // 5000, but not to the fifth main task, whose num is 2.
        foreach (var (tasks, done) in (ReadOnlySpan<(JsonTree, int[])>)[(day, [2, 12, 200, 0, 5000, 0]), (main, [10, 12, 140, 140, 2, 1])])
            foreach (var (i, num) in done.Index())
                tasks[$"{i + 1}"] = JsonTree.Create("id", $"{i + 1}", "num", num, "status", i == 4 && num > 100 ? 1 : 0,
                    "dayoff", tasks == day ? 3 : 0);
        // Two days have passed and four are left to play; after that the event still shows for one
        // more day.
        var time = JsonTree.Create(
            "startTime", Now - 2 * Span.Day, "endTime", Now + 4 * Span.Day, "showEndTime", Now + 5 * Span.Day, "status", 1);
        Player.UpdatePropertySet(new()
        {
            ["bagView.item_list.HERO_G"] = 340,
            ["activityCalendar.data.HERO_FIGHTER"] =
                JsonTree.Create("key", "HERO_FIGHTER", "open", 1, "activityTime", new List<JsonTree> { time }),
            [ActivityController.HeroFighter] = JsonTree.Create("has_glod", 340, "card", cards,
                "task", JsonTree.Create("day", day, "main", main,
                "card", JsonTree.Create("1", JsonTree.Create("status", 1)))),
        });
    }
}
