namespace Crownmere.Server;

/// <summary>What is told of a lord: to others, and to himself.</summary>
[Answers("UserAction")]
public sealed class ProfileActions(GameServer server) : ActionGroup(server)
{
    /// <summary>What of a lord's record anybody may know.</summary>
    static readonly string[] s_open =
    [
        "lv", "sex", "head", "headBox", "p_head", "country_code", "nickName", "lordState", "k", "x", "y", "sword", "lord_title",
        "titleId", "ancientTitle", "ancientTitleEndTime", "ancientTitleKid", "tarotKnightsTitle",
    ];

    /// <summary>Looks at a lord.</summary>
    public JsonTree? view(Player player, JsonTree request)
    {
        var lord = Neighbours.Get(Alliances.ByKey(request.Id("fidk")).Id);
        var (alliance, data) = (Alliances.Of(lord), new JsonTree());
        foreach (var name in s_open)
            if (lord.State.GetObject("lord." + name) is { } value)
                data[name] = value;
        data.Merge(JsonTree.Create("uidk", lord.Key, "name", lord.Name, "gid", alliance?.Id ?? "",
            "gshortname", alliance?.State.GetString("g_s_name") ?? "",
            "status", alliance?.PostOf(lord.Id) ?? 0, "unionTitle", Alliances.TitleOf(lord),
            "perKid", MoveActions.HomeOf(lord),
            "skin_id", lord.State.GetInt($"{HeroActions.Roster}.{lord.State.GetString("lord.head")}.skin_id"), "stat", Statistics(lord)));
        // In the ancient realm lords of all kingdoms meet, and want to know from which one somebody is.
        if (Kingdoms.Plan(data.GetInt("k")) == LandPlan.Ancient)
            data["ancient_pre_pos_k"] = MoveActions.HomeOf(lord);
        if (HallowActions.Worn(lord) is { } hallow)
            data.Merge(JsonTree.Create("hallowId", hallow, "hallow_pt", lord.State.GetInt64($"lord.hallows.list.{hallow}.p_t")));
        data.GetSubJsonTree("stat")!.Remove("4");
        var heroes = new JsonTree();
        foreach (var hero in lord.State.GetSubJsonTreeList(HeroActions.Roster).OrderByDescending(static hero => hero.GetInt64("sword")))
            heroes[hero.GetString("id")] = hero;
        return JsonTree.Create("lord_data", data, "hero_data", heroes,
            "dragon_data", JsonTree.Create("dragon", Group<DragonActions>().Seen(lord)));
    }

    /// <summary>Looks at a lord from the pages of alliances.</summary>
    public JsonTree? View(Player player, JsonTree request) => view(player, request);

    /// <summary>The numbers of the table "tolvar_interface", by group and id.</summary>
    internal JsonTree Statistics(Player lord)
    {
        var (state, city) = (lord.State, CityOf(lord));
        var levels = Server.Tables["barrier"].GetKeys();
        var passed = lord.State.GetString(CampaignActions.Progress + ".dungeon");
        var won = levels.IndexOf(passed) + 1;
        var heroes = state.GetSubJsonTreeList(HeroActions.Roster);
        var troops = state.GetSubJsonTreeList("soldier_list");
        return JsonTree.Create(
            "1", JsonTree.Create("1", state.GetInt64("lord.sword"), "2", won, "7", (float)won / levels.Count),
            "2", JsonTree.Create("1", city.Level(City.Castle), "2", city.Buildings.Keys.Sum(city.Level), "3", city.Researched.Values.Sum()),
            "3", JsonTree.Create("1", troops.Sum(static kind => kind.GetInt64("curnum")),
                "2", troops.Sum(static kind => kind.GetInt64("hurt")),
                "3", state.GetSubJsonTreeList("wall_data.traps_list").Sum(static kind => kind.GetInt64("sum"))),
            "4", JsonTree.Create("1", PurseRules.Goods.Sum(lord.Count),
                "2", state.GetTree("bagView.item_list").Keys.Sum(lord.Count)),
            "5", JsonTree.Create("1", heroes.Count, "2", heroes.Select(static hero => hero.GetInt("lv")).DefaultIfEmpty().Max(),
                "3", heroes.Sum(static hero => hero.GetInt64("sword"))));
    }

    /// <summary>The bonuses that the lord himself brings: by his talents, and by what he wears and rides.</summary>
    internal JsonTree OwnBonuses(Player lord)
    {
        var buffs = new JsonTree();
        foreach (var group in (ReadOnlySpan<ActionGroup>)[Group<LordTalentActions>(), Group<PieceActions>(), Group<GemActions>(),
            Group<SuitActions>(), Group<HallowActions>(), Group<FashionActions>(), Group<RideActions>(), Group<LookActions>()])
            group.AddBuffs(lord, buffs);
        return buffs;
    }

    /// <summary>Bonuses in the groups in which the lord's page lists them.</summary>
    internal JsonTree Grouped(JsonTree buffs)
    {
        var (groups, kinds) = (new JsonTree(), Server.Tables["tolvar_buff_type"]);
        foreach (var key in buffs.Keys)
            if (kinds.GetInt(key + ".type_show") is > 0 and var group)
                groups.SetFloat($"{group}.{key}", buffs.GetFloat(key));
        return groups;
    }
}
