/*
 * Keeps each player's talent pages in his Notes, numbered from 1, and a copy of the present page
 * in his State, which the bonuses and the checks for study read. A change is written to the page
 * through Own, and Renew must follow to copy the levels and work out the free points again. Free
 * points are derived, not kept as a balance: Points gives what the lord's level has brought, and
 * Used what one page spends, so each page can spend the full amount. Studying, resetting and
 * switching also call Server.Standing.Renew afterwards, as they change the levels that give
 * bonuses.
 */
namespace Crownmere.Server;

/// <summary>The lord's talents: each level brings points, and each of his pages spends them anew. Only the present page counts.</summary>
[Answers("LordAction")]
public sealed class LordTalentActions(GameServer server) : ActionGroup(server)
{
    /// <summary>
    /// Levels names two trees: the one inside each page in Notes, which is the record, and the copy
    /// at the top of State.
    /// </summary>
    const string Pages = "genius_pages", Levels = "genius", Page = "genius_page", Free = "genius_point";
    const int VeteranPages = 3, LongestName = 16;

    public override void Prepare(Player player)
    {
        // A page and a page number must both be there before Renew, which reads the page that
        // Current names.
        if (player.Notes.GetSubJsonTree(Pages) is null)
            AddPage(player);
        player.Default(Page, JsonTree.Create("current_page", 1));
        Renew(player);
    }

    /// <summary>One page for the city, one for war, and one without a name or talents.</summary>
    public override void MakeVeteran(Player player)
    {
        while (player.Notes.GetSubJsonTree(Pages)!.Count < VeteranPages)
            AddPage(player);
        var words = Group<Languages>();
        foreach (var (page, branch, name) in ((int, string, string)[])[(1, "1", "page_city"), (2, "2", "page_war")])
        {
            Own(player, page)["name"] = words.Say(words.Of(player), name);
            // Talents are filled in table order, and three points stay unspent. With 10 points and
            // a highest level of 5, the first talent gets 5, the second min(5, 10 - 5 - 3) = 2,
            // and the rest 0.
            foreach (var id in Server.Tables["tolvar_genius"].GetSubJsonTree(branch)!.Keys)
                Own(player, page).SetInt($"{Levels}.{id}",
                    Math.Min(Highest(branch, id), Math.Max(0, Points(player) - Used(player, page) - 3)));
        }
        Renew(player);
    }

    public override void AddBuffs(Player player, JsonTree buffs) => AddBuffs(player.State.GetSubJsonTree(Levels), buffs);

    public JsonTree? geniusView(Player player, JsonTree request)
    {
        var state = player.State;
        // The names come from the pages in Notes, since State holds that of the present page
        // alone.
        var names = player.Notes.GetSubJsonTreeList(Pages).ConvertAll(static page => page.GetString("name"));
        var page = state.GetSubJsonTree(Page)!;
        return JsonTree.Create(Free, state.GetInt(Free), Levels, state.GetSubJsonTree(Levels), "genius_name_list", names,
            "current_page", page["current_page"], "used_point", page["used_point"], "genius_name", page["genius_name"],
            "unlock_genius_id", page["unlock_genius_id"]);
    }

    /// <summary>
    /// Raises a talent by a level, as far as the points go ("max"), or raises what a closed one needs first ("unlock"). The reply names
    /// the one that was raised.
    /// </summary>
    public JsonTree? studyGenius(Player player, JsonTree request)
    {
        var (branch, id) = (request.Id("type"), request.Id("genius_id"));
        var level = player.State.GetInt($"{Levels}.{id}");
        // There is no row above the highest level, so a finished talent is refused here just like
        // an unknown one.
        var next = Row(branch, id, level + 1) ?? throw new Refusal(Refusal.BadRequest);
        var aim = level + 1;
        if (!IsOpen(player, next))
        {
            if (!request.ContainsKey("unlock"))
                throw new Refusal("lord_talents_10");
            // The first talent in need_tech is raised to the level asked for, instead of the one
            // requested. The row was closed, so that talent is still below this level and the cost
            // comes out above zero.
            var needed = next.GetSubJsonTree("need_tech")!;
            (id, level) = (needed.Keys.First(), player.State.GetInt($"{Levels}.{needed.Keys.First()}"));
            aim = needed.GetInt(id);
            // The talent that is needed may belong to another branch than the request names, so
            // its branch is looked up by its row for level 0.
            branch = Server.Tables["tolvar_genius"].Keys.First(key => Row(key, id, 0) is not null);
            if (!IsOpen(player, Row(branch, id, level + 1)!))
                throw new Refusal("lord_talents_10");
        }
        else if (request.ContainsKey("max"))
            aim = Math.Clamp(level + player.State.GetInt(Free), aim, Highest(branch, id));
        if (aim - level > player.State.GetInt(Free))
            throw new Refusal("lord_talents_11");
        Own(player, Current(player)).SetInt($"{Levels}.{id}", aim);
        Renew(player);
        Server.Standing.Renew(player);
        return JsonTree.Create("genius_id", id, "genius_lv", aim, Free, player.State.GetInt(Free),
            "used_point", Used(player, Current(player)));
    }

    /// <summary>Gives all points of the present page back, for an item or its price.</summary>
    public JsonTree? geniusReset(Player player, JsonTree request)
    {
        // An empty page is refused before anything is paid.
        if (Used(player, Current(player)) == 0)
            throw new Refusal(Refusal.BadRequest);
        Prices.TakeOrBuy(player, ItemIds.Forgetting, 1);
        Own(player, Current(player))[Levels] = new JsonTree();
        Renew(player);
        Server.Standing.Renew(player);
        return JsonTree.Create(Free, player.State.GetInt(Free));
    }

    public JsonTree? geniusPageView(Player player, JsonTree request) => JsonTree.Create("current_page", Current(player),
        "genius_pages_info", Enumerable.Range(1, Count(player)).Select(page => JsonTree.Create("name", Own(player, page).GetString("name"),
            "used_point", Used(player, page), "not_use_point", Points(player) - Used(player, page))).ToList());

    public void geniusPageRename(Player player, JsonTree request)
    {
        var (page, name) = (request.Number("page_id", 1, Count(player)), request.Text("name"));
        if (string.IsNullOrWhiteSpace(name))
            throw new Refusal("s_username_can_not_empty");
        if (name.Length > LongestName || name.Any(char.IsControl))
            throw new Refusal(Refusal.BadRequest);
        Own(player, page)["name"] = name;
        Renew(player);
    }

    public JsonTree? geniusPageUnlock(Player player, JsonTree request)
    {
        // The row is that of the page to come, so with two pages it is row 3. The default of -1
        // tells a missing row, which ends the sale, from a price of 0.
        var price = Server.Tables["tolvar_genius_funtion"].GetInt64($"{Count(player) + 1}.item_num.D", -1);
        if (price < 0)
            throw new Refusal(Refusal.BadRequest);
        player.PayDiamonds(price);
        AddPage(player);
        Renew(player);
        return JsonTree.Create("new_page", Count(player));
    }

    /// <summary>Changes to another page, or only tells what it would give to an army that goes with it.</summary>
    public JsonTree? geniusPageSwitch(Player player, JsonTree request)
    {
        var page = request.Number("page_id", 1, Count(player));
        if (request.Number("not_change_buff", 0, 1) == 1)
        {
            // The preview works on a clone and a tree of its own, so that neither the page nor the
            // bonuses in force change.
            var (buffs, change) = (player.State.GetSubJsonTree("update_buff")!.Clone(), new JsonTree());
            AddChange(player, page, change);
            MarchRules.Spread(change);
            buffs.AddNumberic(change);
            return JsonTree.Create("not_change_buff", 1, "update_buff", buffs, "time_buff", player.State.GetSubJsonTree("time_buff"));
        }
        // The number has to be set before Renew, which copies whichever page it names; the free
        // points in the reply are then those of the new page.
        player.State.SetInt($"{Page}.current_page", page);
        Renew(player);
        Server.Standing.Renew(player);
        return JsonTree.Create("current_page", page, "used_point", Used(player, page), "not_use_point", player.State.GetInt(Free),
            "name", Own(player, page).GetString("name"), Levels, player.State.GetSubJsonTree(Levels));
    }

    /// <summary>The player may have changed his language.</summary>
    internal void RenewNames(Player player)
    {
        foreach (var page in player.Notes.GetSubJsonTreeList(Pages))
            page["name"] = Group<Languages>().Renew(player, page.GetString("name"));
        Renew(player);
    }

    /// <summary>Adds what another page would give, less what the present one does.</summary>
    internal void AddChange(Player player, int page, JsonTree buffs)
    {
        if (page > Count(player))
            throw new Refusal(Refusal.BadRequest);
        // Subtracting first and adding after leaves the difference: a bonus of 5 now and 8 on the
        // other page gives 3, and one that only the present page has comes out negative.
        AddBuffs(player.State.GetSubJsonTree(Levels), buffs, -1);
        AddBuffs(Own(player, page).GetSubJsonTree(Levels), buffs);
    }

    /// <summary>Shows the player his present page, with the points that his level leaves for it.</summary>
    internal void Renew(Player player)
    {
        var page = Current(player);
        // The clone keeps the copy in State apart from the page, so levels must be written to the
        // page: the next Renew overwrites the copy.
        player.State.SetSubJsonTree(Levels, Own(player, page).GetSubJsonTree(Levels)!.Clone());
        // LordActions.AddExperience calls Renew too, which is how the points of a new level get
        // here.
        player.State.SetInt(Free, Points(player) - Used(player, page));
        player.State.SetSubJsonTree(Page, JsonTree.Create("current_page", page, "used_point", Used(player, page),
            "genius_name", Own(player, page).GetString("name"), "unlock_genius_id", Count(player) + 1));
    }

    /// <summary>A page as reports name it; null for who has none.</summary>
    /// <param name="page">0 for the one that the lord uses.</param>
    internal static JsonTree? PageOf(Player player, int page) =>
        player.Notes.GetSubJsonTree($"{Pages}.{(page > 0 ? page : Current(player))}") is { } own
            ? JsonTree.Create("id", $"{(page > 0 ? page : Current(player))}", "n", own.GetString("name")) : null;

    static int Current(Player player) => player.State.GetInt($"{Page}.current_page");

    static int Count(Player player) => player.Notes.GetSubJsonTree(Pages)!.Count;

    /// <summary>
    /// Callers write through the tree that this gives. The page must exist, so numbers from a
    /// request are checked against Count first.
    /// </summary>
    static JsonTree Own(Player player, int page) => player.Notes.GetSubJsonTree($"{Pages}.{page}")!;

    /// <summary>
    /// Every level costs one point, so the sum of the levels is what the page has spent.
    /// </summary>
    static int Used(Player player, int page) =>
        Own(player, page).GetSubJsonTree(Levels) is { } levels ? levels.Keys.Sum(id => levels.GetInt(id)) : 0;

    /// <summary>
    /// Pages are numbered without gaps, which lets Count serve as the number of the last one.
    /// </summary>
    static void AddPage(Player player) =>
        player.Notes.SetSubJsonTree($"{Pages}.{(player.Notes.GetSubJsonTree(Pages)?.Count ?? 0) + 1}",
            JsonTree.Create("name", "", Levels, new JsonTree()));

    /// <summary>What all levels of the lord have brought.</summary>
    int Points(Player player)
    {
        var level = player.State.GetInt("lord.lv");
        // Each row gives its points for every level from lv_low to lv_up that the lord has
        // reached. At level 13, a row for 1 to 10 with 1 point gives 10, one for 11 to 20 with 2
        // points gives 2 * 3 = 6, and one from 21 on is held at 0 by Math.Max.
        return Server.Tables["tolvar_genius_point"].Values.OfType<JsonTree>()
            .Sum(row => row.GetInt("genius") * Math.Max(0, Math.Min(level, row.GetInt("lv_up")) - row.GetInt("lv_low") + 1));
    }

    JsonTree? Row(string branch, string id, int level) => Server.Tables["tolvar_genius"].GetSubJsonTree($"{branch}.{id}.{level}");

    /// <summary>
    /// The rows of a talent start at level 0, so the highest level is one less than their count.
    /// </summary>
    int Highest(string branch, string id) => Server.Tables["tolvar_genius"].GetSubJsonTree($"{branch}.{id}")!.Count - 1;

    /// <summary>
    /// One of the needed talents is enough, and it counts only with its level on the present page.
    /// </summary>
    static bool IsOpen(Player player, JsonTree row) =>
        row.GetSubJsonTree("need_tech") is not { } needed
            || needed.Keys.Any(id => player.State.GetInt($"{Levels}.{id}") >= needed.GetInt(id));

    void AddBuffs(JsonTree? levels, JsonTree buffs, int times = 1)
    {
        // Levels are kept without their branch, so each branch is tried, and Row gives null where
        // the talent isn't found. Only the row of the level reached is added, not those below it.
        foreach (var branch in Server.Tables["tolvar_genius"].Keys)
            foreach (var id in levels?.Keys ?? [])
                if (Row(branch, id, levels!.GetInt(id))?.GetSubJsonTree("buff_effect") is { } effects)
                    foreach (var key in effects.Keys)
                        buffs[key] = buffs.GetDouble(key) + times * effects.GetDouble(key);
    }
}
