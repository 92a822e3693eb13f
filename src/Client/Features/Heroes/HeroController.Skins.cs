namespace Crownmere;

/// <remarks>The clothes that a hero can wear instead of his own, and what they are good for. A kind of 0 stands for his own.</remarks>
public sealed partial class HeroController
{
    public const int WornBuffs = 1, LastBuff = 2, AllBuffs = 3;

    /// <summary>A hero's clothes of a kind; "" when there are none.</summary>
    public static string GetHeroSkinId(string heroId, int cateId) =>
        SkinsOf(heroId).GetKeys().Find(id => SkinRow(heroId, id).GetInt("cate_id") == cateId) ?? "";

    public static string? GetHeroIdByHeroSkinId(string skinId) =>
        ConfigManager.GetTable("hero_skin").GetKeys().Find(hero => SkinsOf(hero).ContainsKey(skinId));

    /// <summary>What a hero is called in his clothes; in those that he wears now for a kind below 0.</summary>
    public string GetHeroSkinName(string heroId, int cateId)
    {
        var kind = cateId < 0 ? GetOwnHeroSkinId(heroId) : cateId;
        var name = HeroRow(heroId).GetString("name");
        return Localization.Get(kind > 0 ? SkinRow(heroId, GetHeroSkinId(heroId, kind)).GetString("name", name) : name);
    }

    /// <summary>The kind of clothes that a hero wears.</summary>
    public int GetOwnHeroSkinId(string hero_id) => GetHeroServerDataByID(hero_id)?.GetInt("skin_id") ?? 0;

    public int GetOwnHeroSkinLv(string hero_id) =>
        GetHeroServerDataByID(hero_id)?.GetInt($"skin_list.{GetOwnHeroSkinId(hero_id)}", 1) ?? 1;

    /// <summary>Whether the player has some clothes, on their hero or still in the bag.</summary>
    public bool CheckHaveHeroSkinByByHeroSkinId(string skinId) // sic
    {
        var hero = GetHeroIdByHeroSkinId(skinId) ?? "";
        return hero != "" && (Bag.GetItemCount(skinId) > 0
            || GetHeroServerDataByID(hero)?.GetInt($"skin_list.{SkinRow(hero, skinId).GetString("cate_id")}") > 0);
    }

    /// <summary>What some clothes do at a level.</summary>
    /// <param name="type">1 for their first effects, 2 for the last one, 3 for all.</param>
    public static JsonTree GetHeroSkinBuff(string hero_id, int skin_id, int skin_lv, int type)
    {
        var (skin, buffs) = (SkinRow(hero_id, GetHeroSkinId(hero_id, skin_id)), new JsonTree());
        string[] columns = type switch
        {
            WornBuffs => ["buffID1", "buffID2"],
            LastBuff => ["buffID3"],
            AllBuffs => ["buffID1", "buffID2", "buffID3"],
            _ => [],
        };
        foreach (var column in columns)
            if (ConfigManager.GetConfig("hero_skin_buff", skin.GetString(column)) is { } levels)
                buffs[$"{buffs.Count + 1}"] = levels.GetSubJsonTree($"{skin_lv}");
        return buffs;
    }

    /// <summary>What all clothes of a hero do. The first effects only work for those that he wears.</summary>
    public JsonTree? GetOwnHeroSkinBuff(string hero_id, int type)
    {
        if (GetHeroServerDataByID(hero_id)?.GetSubJsonTree("skin_list") is not { } skins)
            return null;
        var buffs = new JsonTree();
        foreach (var kind in skins.GetKeys().Where(kind => type != WornBuffs || kind == $"{GetOwnHeroSkinId(hero_id)}"))
            foreach (var buff in GetHeroSkinBuff(hero_id, int.Parse(kind), skins.GetInt(kind), type).Values)
                buffs[$"{buffs.Count + 1}"] = buff;
        return buffs;
    }

    /// <summary>What all clothes of a hero do, summed up by whom it concerns and what it changes.</summary>
    public JsonTree GetOwnHeroCombineSkinBuff(string hero_id, int type)
    {
        var sum = new JsonTree();
        foreach (var buff in (GetOwnHeroSkinBuff(hero_id, type) ?? JsonTree.Empty).Values.OfType<JsonTree>())
            foreach (var effect in buff.GetTree("effect").GetKeys())
                sum.AddFloat($"{buff.GetString("target_f")}_{effect}", buff.GetFloat("effect." + effect), true);
        return sum;
    }

    /// <summary>Lights the dots of clothes that can be made finer now.</summary>
    public void CheckHeroSkinCanUpgradeRed(JsonTree? hero)
    {
        foreach (var kind in hero?.GetSubJsonTree("skin_list")?.GetKeys() ?? [])
        {
            var id = hero!.GetString("id");
            if (SkinRow(id, GetHeroSkinId(id, int.Parse(kind))) is { Count: > 0 } skin)
                Guide.SetHandleState($"hero.{id}.up_skin.{kind}", CanUpgrade(hero, skin, kind, hero.GetInt("skin_list." + kind)));
        }
    }

    /// <summary>What a level of clothes needs; null when there is no such level.</summary>
    public static JsonTree? GetHeroSkinLevel(int cateId, int level) =>
        ConfigManager.GetConfig("hero_skin_lv", level)?.GetSubJsonTree(cateId == 0 ? "1" : "2");

    /// <summary>Lets a hero wear other clothes. Those that are in the bag become his.</summary>
    public void SetHeroSkin(string hero_id, int id, UIEventCallback? cb) =>
        Ask("HeroAction.setHeroSkin", JsonTree.Create("hero_id", hero_id, "id", id), reply =>
        {
            foreach (var key in (string[])["skin_id", "skin_list"])
                if (reply.ContainsKey(key) && GetHeroByID(reply.GetString("hero_id")) is { } hero)
                    hero[key] = reply[key];
            cb?.Invoke(reply);
        });

    /// <param name="lv">The level to reach; 0 for the next one.</param>
    public void SetHeroSkinLvUp(string hero_id, int skin_id, int lv, UIEventCallback? cb) =>
        Ask("HeroAction.setHeroSkinLvUp", JsonTree.Create("hero_id", hero_id, "skin_id", skin_id, "lv", lv), reply =>
        {
            Player.SetSubJsonTree($"{Roster}.{reply.GetString("hero_id")}.skin_list", reply.GetSubJsonTree("skin_list") ?? new(), true);
            cb?.Invoke(reply);
        });

    static bool CanUpgrade(JsonTree hero, JsonTree skin, string kind, int level) =>
        GetHeroSkinLevel(int.Parse(kind), level) is { } now && GetHeroSkinLevel(int.Parse(kind), level + 1) is { } next
        && HeroGrowth.HasReached(hero, next.GetInt("need_hero_lv"), next.GetInt("need_hero_star"))
        && Bag.GetItemCount(skin.GetString("need_stone_type")) >= now.GetInt("need_stone");

    static JsonTree SkinsOf(string heroId) => ConfigManager.GetRow("hero_skin", heroId);

    static JsonTree SkinRow(string heroId, string skinId) => SkinsOf(heroId).GetTree(skinId);
}
