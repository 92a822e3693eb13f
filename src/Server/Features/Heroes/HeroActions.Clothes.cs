namespace Crownmere.Server;

/// <remarks>What heroes wear. A kind of 0 stands for what they came in, which they always have.</remarks>
public sealed partial class HeroActions
{
    /// <summary>Clothes that a lord has bought are his hero's at once; those of a hero who is still to come wait in the bag.</summary>
    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (deed != Deed.Purchase)
            return;
        var bought = Server.Tables["payment_pc_h5"].GetSubJsonTree(what + ".item") ?? [];
        foreach (var (id, looks) in Server.Tables["hero_skin"])
            foreach (var (item, look) in looks as JsonTree ?? [])
                if (bought.ContainsKey(item) && look is JsonTree row && player.State.GetSubJsonTree($"{Roster}.{id}") is { } hero)
                {
                    var place = $"skin_list.{row.GetInt("cate_id")}";
                    if (hero.GetInt(place) > 0)
                        continue;
                    player.Change(item, -1);
                    hero.SetInt(place, 1);
                }
    }

    /// <summary>Lets a hero wear other clothes. Those that are still in the bag become his.</summary>
    public JsonTree? setHeroSkin(Player player, JsonTree request)
    {
        var (hero, kind) = (Find(player, request.Id("hero_id")), request.Number("id"));
        var reply = JsonTree.Create("hero_id", hero.GetString("id"), "skin_id", kind);
        if (hero.GetInt($"skin_list.{kind}") < 1)
        {
            var (item, _) = Clothes(hero, kind);
            player.Pay(JsonTree.Create(item, 1));
            hero.SetInt($"skin_list.{kind}", 1);
        }
        hero["skin_id"] = kind;
        LookActions.ShowClothes(player, hero);
        reply["skin_list"] = hero.GetSubJsonTree("skin_list");
        return reply;
    }

    /// <summary>
    /// Makes clothes finer: by one level, or up to "lv". The end of a long press can ask for levels that a tap has already brought; those
    /// cost nothing.
    /// </summary>
    public JsonTree? setHeroSkinLvUp(Player player, JsonTree request)
    {
        var hero = Find(player, request.Id("hero_id"));
        var kind = request.Number("skin_id");
        var target = request.Number("lv");
        var level = hero.GetInt($"skin_list.{kind}");
        var stone = Clothes(hero, kind).Row.GetString("need_stone_type");
        if (level < 1)
            throw new Refusal(Refusal.BadRequest);
        for (var last = target == 0 ? level + 1 : target; level < last; level++)
        {
            var next = SkinLevel(kind, level + 1);
            if (!HeroGrowth.HasReached(hero, next.GetInt("need_hero_lv"), next.GetInt("need_hero_star")))
                throw new Refusal(Refusal.BadRequest);
            player.Pay(JsonTree.Create(stone, SkinLevel(kind, level).GetInt("need_stone")));
        }
        hero.SetInt($"skin_list.{kind}", level);
        return JsonTree.Create("hero_id", hero.GetString("id"), "skin_list", hero.GetSubJsonTree("skin_list"));
    }

    /// <summary>Clothes are needed once, however a lord has come by them.</summary>
    string? ISellPacks.WhyNot(Player player, string pack, JsonTree row) => row.GetString("type") == "hero_skin"
        && row.GetTree("item").GetKeys().Exists(item => ((IKeepForGood)this).Keeps(player, item)) ? "pack_sold_out" : null;

    bool IKeepForGood.Keeps(Player player, string item) => Server.Tables["hero_skin"].Any(hero => hero.Value is JsonTree looks
        && looks.GetSubJsonTree(item) is { } row
        && (player.Count(item) > 0 || player.State.GetInt($"{Roster}.{hero.Key}.skin_list.{row.GetInt("cate_id")}") > 0));

    JsonTree SkinLevel(int kind, int level) =>
        Server.Tables["hero_skin_lv"].GetSubJsonTree($"{level}.{(kind == 0 ? 1 : 2)}") ?? throw new Refusal(Refusal.BadRequest);

    /// <summary>The item that brings clothes of a kind, and its row.</summary>
    (string Item, JsonTree Row) Clothes(JsonTree hero, int kind)
    {
        var all = Server.Tables["hero_skin"].GetSubJsonTree(hero.GetString("id")) ?? throw new Refusal(Refusal.BadRequest);
        var item = all.GetKeys().Find(id => all.GetInt(id + ".cate_id") == kind) ?? throw new Refusal(Refusal.BadRequest);
        return (item, all.GetSubJsonTree(item)!);
    }

    /// <summary>The first two effects count while something is worn, the third always.</summary>
    void AddClothes(JsonTree buffs, JsonTree hero)
    {
        foreach (var row in (Server.Tables["hero_skin"].GetSubJsonTree(hero.GetString("id")) ?? []).Values.OfType<JsonTree>())
        {
            var (kind, table) = (row.GetInt("cate_id"), Server.Tables["hero_skin_buff"]);
            var level = hero.GetInt($"skin_list.{kind}");
            if (level <= 0)
                continue;
            foreach (var effect in hero.GetInt("skin_id") == kind ? ["buffID1", "buffID2", "buffID3"] : (string[])["buffID3"])
                AddEffects(buffs, table.GetSubJsonTree($"{row.GetString(effect)}.{level}"), 1);
        }
    }

    /// <summary>A lord late in the game has dressed some of his heroes.</summary>
    void GiveClothes(Player player)
    {
        foreach (var item in Server.Tables["hero_skin"].Values.OfType<JsonTree>().SelectMany(static looks => looks.GetKeysArray()))
            player.Change(item, (item == "HSKINB3" ? 1 : 0) - player.Count(item));
        foreach (var (id, kind, level) in new[] { ("H1", 1, 3), ("H1", 2, 1), ("H2", 2, 4), ("H3", 1, 2), ("H6", 1, 5) })
            if (player.State.GetSubJsonTree($"{Roster}.{id}") is { } hero)
            {
                hero.SetInt($"skin_list.{kind}", level);
                hero["skin_id"] = kind;
            }
    }
}
