/*
 * Lets players fight, repeat and collect from campaign levels, and passes arena fights on to their
 * own groups. A battle takes two calls: attackPreInfo checks the level and notes it together with
 * the team, then attack1 accepts a result for that noted level only and pays out. rushDungeon
 * skips the battle for levels already won. Ordinary progress is one pointer to the last level won,
 * while veteran levels count as won through their stars, so IsWon has to be asked before a win is
 * written down.
 */
using System.Security.Cryptography;
using System.Text;

namespace Crownmere.Server;

/// <summary>The levels of the campaign. They are won one after the other; those behind the player some times a day.</summary>
[Answers("AttackAction")]
public sealed class CampaignActions(GameServer server) : ActionGroup(server)
{
    const int Won = 1;
    const int VeteranLevelsLeft = 5;

    internal const string Progress = "dungeonView";
    /// <summary>
    /// Key in the player's notes for the level he has begun; attackPreInfo sets it and attack1
    /// removes it.
    /// </summary>
    const string Begun = "level";

    /// <summary>Only the last chapter's end is ahead of him.</summary>
    public override void MakeVeteran(Player player)
    {
        var levels = Server.Tables["barrier"].GetKeys();
        NoteWin(player, levels[^VeteranLevelsLeft], 1);
        // Skips one level fewer than the constant, so the level noted above gets its stars too.
        // With 20 levels, index 15 is the last one won, indexes 0 to 15 get stars and four levels
        // stay open.
        foreach (var level in levels.SkipLast(VeteranLevelsLeft - 1))
            player.State.SetInt($"{Progress}.star.{level}", CampaignRules.MostStars);
        player.State.SetString(Progress + ".chapter", Server.Tables["barrier"].GetString(levels[^1] + ".chapter"));
    }

    /// <summary>Lets a team into a level. Only the level that was begun last can be won.</summary>
    public JsonTree? attackPreInfo(Player player, JsonTree request)
    {
        // Arena fights arrive through the same request and leave here, before the campaign's note
        // or team is touched.
        if (request.Number("pk_type") == ArenaFights.Fight)
            return Group<ArenaFights>().Begin(player, request);
        if (request.Number("pk_type") == HighArenaActions.Fight)
            return Group<HighArenaActions>().Begin(player, request);
        var id = request.Id("index");
        CheckLevel(player, id, 1);
        var order = new JsonTree();
        foreach (var entry in request.Tree("form_json").Values.OfType<JsonTree>())
        {
            var fighter = entry.Id("heroidu");
            // Heroes the player doesn't own are dropped without an error, and places are forced
            // into the range from 0 to LastPlace.
            if (player.State.HaveOwnValue(HeroActions.Roster + "." + fighter))
                order[fighter] = Math.Clamp(entry.Number("hero_pos"), 0, CampaignRules.LastPlace);
        }
        // Counted after the unknown heroes are dropped, so a team made up only of those is refused
        // as empty.
        if (order.Count is 0 or > CampaignRules.TeamSize)
            throw new Refusal(Refusal.BadRequest);

        // Written only once level and team have passed. The team also replaces the player's
        // hang-up formation, from which attack1 learns who earns experience.
        player.Notes.SetString(Begun, id);
        player.State.SetSubJsonTree($"formation.{FormationActions.HangUpTeam}.order", order);
        var fighters = order.GetKeys().ConvertAll(hero =>
        {
            var record = player.State.GetSubJsonTree($"{HeroActions.Roster}.{hero}")!;
            return JsonTree.Create("heroid", hero, "hero_pos", order[hero], "skills", record["skills"],
                "property", JsonTree.Create("lv", record["lv"], "quality", record["quality"]));
        });
        // A change of 0 only reports the stamina; the price is taken in attack1, and only for a
        // win.
        return WithStamina(player, 0, JsonTree.Create("campList", JsonTree.Create("1", fighters)));
    }

    /// <summary>Hears how a battle ended and gives the rewards.</summary>
    public JsonTree? attack1(Player player, JsonTree request)
    {
        if (request.Number("pk_type") == ArenaFights.Fight)
            return Group<ArenaFights>().End(player, request, ReadResult(request.GetString("param2")));
        if (request.Number("pk_type") == HighArenaActions.Fight)
            return Group<HighArenaActions>().Finish(player, ReadResult(request.GetString("param2")));
        var id = request.Id("index");
        if (id != player.Notes.GetString(Begun))
            throw new Refusal("msg_battle_unknown");
        // Read before the note is removed, so a result that can't be read leaves the level begun.
        var result = ReadResult(request.GetString("param2"));
        var isWon = result.GetInt("winner") == Won;
        // Won or lost, one start is good for one result; a repeated report no longer finds its
        // level.
        player.Notes.Remove(Begun);
        var reply = JsonTree.Create("index", id, "win", isWon ? 1 : 0);
        if (!isWon)
            return WithStamina(player, 0, reply);

        Report(player, Deed.Level);
        Group<VerifierActions>().Keep(player, id, result.GetSubJsonTree("replay"));
        var row = Server.Tables["barrier_reward"].GetSubJsonTree(id)!;
        var (stars, best) = (CampaignRules.Stars(result.GetInt("replay." + CampaignRules.Fallen)), $"{Progress}.star.{id}");
        reply["star"] = stars;
        var (heroes, items) = (new JsonTree(), Rewards(row));
        // Must run before NoteWin, after which the level counts as won. The else belongs to the
        // inner if: when the friend can't join, his substitute goes into the items.
        if (!IsWon(player, id) && row.GetString("summon") is { Length: > 0 } friend)
            if (Group<HeroActions>().Join(player, friend) is { } hero)
                reply["summon"] = JsonTree.Create(friend, hero);
            else
                items.AddNumberic(Group<HeroActions>().InPlaceOf(friend));
        // Comes before the stars are stored, or the first win of a veteran level would be counted
        // as a repeat.
        NoteWin(player, id, 1);
        // The stars tell whether a veteran's level was won before.
        player.State.SetInt(best, Math.Max(stars, player.State.GetInt(best)));
        reply["lord_exp"] = Group<LordActions>().AddExperience(player, row.GetInt64("lord_exp"));
        // Each hero of the team gets the full hero_exp; it isn't shared out.
        foreach (var hero in player.State.GetSubJsonTree($"formation.{FormationActions.HangUpTeam}.order")!.GetKeys())
            heroes[hero] = Group<HeroActions>().AddExperience(player, hero, row.GetInt64("hero_exp"));
        player.Receive(items);
        (reply["hero_list"], reply["item_list"]) = (heroes, items);
        reply["lord_lv"] = player.State.GetInt("lord.lv");
        // His heroes have grown in the battle.
        Server.Standing.Renew(player);
        reply["lord_sword"] = player.State.GetInt64("lord.sword");
        return WithStamina(player, -row.GetInt64("P_win"), reply);
    }

    /// <summary>Wins a level again without a fight.</summary>
    public JsonTree? rushDungeon(Player player, JsonTree request)
    {
        var (id, times) = (request.Id("index"), (int)request.Count("times"));
        // CheckLevel alone would also let through the next level, which is not yet won and has to
        // be fought first.
        if (!IsWon(player, id))
            throw new Refusal(Refusal.BadRequest);
        // Checks the daily limit and stamina for all the repeats together, before any pass is
        // paid.
        CheckLevel(player, id, times);
        player.Pay(JsonTree.Create(ItemIds.VictorsPass, times));

        NoteWin(player, id, times);
        Report(player, Deed.Level, count: times);
        var row = Server.Tables["barrier_reward"].GetSubJsonTree(id)!;
        var rewards = new List<JsonTree>();
        for (var i = 0; i < times; i++)
        {
            var reward = Rewards(row);
            // Nobody fights, so the experience goes where the player can give it to whom he likes.
            reward["HEP"] = reward.GetInt64("HEP") + row.GetInt64("hero_exp");
            player.Receive(reward);
            // Added after Receive, so it is only shown in the reply; the lord's experience is
            // credited once, below, for all repeats.
            reward["lord_exp"] = row.GetInt64("lord_exp");
            rewards.Add(reward);
        }
        var exp = Group<LordActions>().AddExperience(player, row.GetInt64("lord_exp") * times);
        return WithStamina(player, -row.GetInt64("P_win") * times, JsonTree.Create("item_list", rewards, "lord_exp", exp));
    }

    /// <summary>The present for a boss who was beaten, once.</summary>
    public JsonTree? getBossReward(Player player, JsonTree request)
    {
        var id = request.Id("index");
        var taken = $"{Progress}.boss_reward.{id}";
        if (!IsWon(player, id) || player.State.GetInt(taken) == RewardState.Taken
            || Server.Tables["barrier_reward"].GetSubJsonTree(id + ".boss_reward") is not { } reward)
            throw new Refusal(Refusal.BadRequest);
        player.State.SetInt(taken, RewardState.Taken);
        player.Receive(reward);
        return JsonTree.Create("reward_list", reward);
    }

    /// <summary>Levels of veteran chapters have a table of their own, and what is won there shows in their stars.</summary>
    internal bool IsWon(Player player, string level) => IsElite(level) ? player.State.GetInt($"{Progress}.star.{level}") > 0 :
        player.State.GetString(Progress + ".dungeon") is { Length: > 0 } last && Sort(level) is > 0 and var sort && sort <= Sort(last);

    /// <summary>Refuses a level that isn't the player's turn, or for which his castle is too small or his lord too tired.</summary>
    void CheckLevel(Player player, string id, int times)
    {
        var level = Row(id) ?? throw new Refusal(Refusal.BadRequest);
        // A veteran level needs the level named in its row; an ordinary one must be won already or
        // be next in line.
        if (IsElite(id) ? !IsWon(player, level.GetString("need")) : !IsWon(player, id) && id != NextLevel(player))
            throw new Refusal(Refusal.BadRequest);
        // As on the player's map, a castle counts for what it is growing to.
        if (CityOf(player).Building(City.Castle).GetInt("build_lv") < level.GetInt("lord_lv"))
            throw new Refusal(Refusal.NotEnough);
        // First wins are free of the daily limit. With a limit of 3 and 2 repeats made, one more
        // passes, but a rush of two makes 4 and is refused.
        if (IsWon(player, id) && player.State.GetInt(CountOf(id)) + times > Server.Tables["barrier_general"].GetInt(IsElite(id)
            ? "2.free_time"
            : "1.free_time"))
            throw new Refusal("msg_code_812");
        if (Group<LordActions>().AddStamina(player, 0) < Server.Tables["barrier_reward"].GetInt64(id + ".P_win") * times)
            throw new Refusal("msg_no_vigour");
    }

    /// <summary>The first level that the player hasn't won; empty after the last.</summary>
    internal string NextLevel(Player player) => player.State.GetString(Progress + ".dungeon") is { Length: > 0 } last
        ? Server.Tables["barrier"].GetString(last + ".next_id")
        : Server.Tables["barrier"].GetKeys()[0];

    void NoteWin(Player player, string id, int times)
    {
        // A first win isn't counted: an ordinary level moves the pointer, a veteran one changes
        // nothing here, since its stars are set by the caller.
        if (IsWon(player, id))
            player.State.AddInt(CountOf(id), times);
        else if (!IsElite(id))
            player.State.SetString(Progress + ".dungeon", id);
        // Only the first win starts this clock; later wins leave it running.
        if (player.State.GetInt64(TeamYieldActions.HangUpStart) == 0)
            player.State.SetInt64(TeamYieldActions.HangUpStart, Now);
    }

    static bool IsElite(string level) => level.StartsWith("BRE");

    JsonTree? Row(string level) => Server.Tables[IsElite(level) ? "barrier_elite" : "barrier"].GetSubJsonTree(level);

    /// <summary>
    /// IsWon compares these numbers: with the last win at 12, level 9 is won and 13 isn't. It takes
    /// 0 as not won.
    /// </summary>
    int Sort(string level) => Server.Tables["barrier"].GetInt(level + ".sort");

    /// <summary>How often a level was won again today.</summary>
    static string CountOf(string level) => $"{Progress}.dayoff.no_.{level}.num";

    /// <summary>
    /// Builds a new tree on each call, so callers may add to it without changing the table. An item
    /// listed twice, as 2 and 3, gives 5.
    /// </summary>
    static JsonTree Rewards(JsonTree row)
    {
        var rewards = new JsonTree();
        foreach (var entry in row.GetSubJsonTree("reward")!.ValuesList<JsonTree>())
            rewards.AddInt(entry!.GetString("item"), entry.GetInt("num"));
        return rewards;
    }

    JsonTree WithStamina(Player player, long change, JsonTree reply)
    {
        reply["stamina"] = Group<LordActions>().AddStamina(player, change);
        reply["re_st"] = player.State["re_st"];
        return reply;
    }

    internal JsonTree ReadResult(string sealedText)
    {
        var crypt = Server.Tables["crypt"];
        using var aes = Aes.Create();
        // Set outside the try, so a key of a length AES doesn't take fails as a server error and
        // not as a refusal.
        aes.Key = Encoding.UTF8.GetBytes(crypt.GetString("crypt_key"));
        try
        {
            return JsonTree.Parse(aes.DecryptCbc(Convert.FromBase64String(sealedText), Encoding.UTF8.GetBytes(crypt.GetString("crypt_iv"))))
                ?? throw new Refusal(Refusal.BadRequest);
        }
        catch (Exception error) when (error is FormatException or CryptographicException)
        {
            // Bad Base64 and failed decryption are answered like any other bad request.
            throw new Refusal(Refusal.BadRequest);
        }
    }
}
