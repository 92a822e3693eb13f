/*
 * Puts a made-up dragon into the player's local properties and then opens one of the dragon
 * screens on it. An entry of Screens runs With, which writes body, skills and bag and then calls
 * the action it was given. For imprint screens that action comes from WithImprints, which adds
 * imprints and materials on top before it shows anything. No request is sent here.
 */
namespace Crownmere;

/// <summary>A dragon that has come a good way.</summary>
sealed class DragonSamples : ISamples
{
    /// <summary>
    /// Each read builds a new dictionary, but nothing changes until an entry is invoked.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["DragonMainUI"] = static () => With(3, 3, 41, () => UIMgr.instance.ShowUI("DragonMainUI")),
        ["DragonMainUI hatchling"] = static () => With(1, 1, 2, () => UIMgr.instance.ShowUI("DragonMainUI")),
        ["DragonMainUI full"] = static () => With(2, 5, 40, () => UIMgr.instance.ShowUI("DragonMainUI")),
        ["DragonBuffUI"] = static () => With(3, 3, 41, UIDragonBuff.Show),
        ["DragonModelUI"] = static () => With(3, 3, 41, UIDragonModel.Show),
        ["DragonNextLvUI"] = static () => With(3, 3, 41, UIDragonNextLv.Show),
        ["DragonUpgradeUI"] = static () => With(3, 3, 41, UIDragonUpgrade.Show),
        ["DragonUpgradeUI form"] = static () => With(3, 5, 60, UIDragonUpgrade.Show),
        ["DragonSkillUI"] = static () => With(3, 3, 41, UIDragonSkill.Show),
        ["DragonSkillInfoUI"] = static () => With(3, 3, 41, () => UIDragonSkillInfo.Show("LSK2")),
        ["DragonSkillInfoUI locked"] = static () => With(3, 3, 41, () => UIDragonSkillInfo.Show("LSK8")),
        ["DragonSkillUpLvUI"] = static () => With(3, 3, 41, () => UIDragonSkillUpLv.Show("LSK2")),
        ["DragonSkillUpStarUI"] = static () => With(3, 3, 41, () => UIDragonSkillUpStar.Show("LSK2")),
        ["DragonResetSkillUI"] = static () => With(3, 3, 41, () => UIDragonResetSkill.Show(UIDragonResetSkill.resetType.resetLv, "LSK2")),
        ["DragonImprintUI"] = static () => WithImprints(() => UIMgr.instance.ShowUI("DragonImprintUI")),
        ["DragonImprintUI store"] = static () => WithImprints(() =>
        {
            UIMgr.instance.ShowUI("DragonImprintUI");
            Samples.Choose("DragonImprintUI", "pages", "Warehouse");
        }),
        ["DragonImprintSmeltingUI"] = static () => WithImprints(UIDragonImprintSmelting.Show),
        ["DragonImprintReinforceUI"] = static () => WithImprints(static () => UIDragonImprintReinforce.Show("SEAL1_3", 7, 1)),
        ["DragonResetSkillUI stars"] = static () => With(3, 3, 41,
            () => UIDragonResetSkill.Show(UIDragonResetSkill.resetType.resetStar, "LSK1")),
    };

    /// <summary>Nothing is in the fire before somebody chooses.</summary>
    public Dictionary<string, string[]> Meant => new() { ["DragonImprintSmeltingUI"] = ["empty list materials"] };

    /// <summary>
    /// Runs inside With because CheckDragonImprintRed gives up without a dragon body, and because
    /// the bag cloned here must already hold With's items.
    /// </summary>
    static void WithImprints(Action show) => With(3, 3, 41, () =>
    {
        var (worn, cast, store) = (new JsonTree(), new JsonTree(), new JsonTree());
        var bag = Player.GetSubJsonTree("bagView.item_list")!.Clone();
        // Position 1 wears "SEAL1_3#7" and has grade 3 as its highest cast. Positions 7 to 10 stay
        // bare.
        foreach (var (pos, grade, lv) in new[] { (1, 3, 7), (2, 3, 10), (3, 2, 4), (4, 2, 10), (5, 1, 10), (6, 1, 3) })
            (worn[$"{pos}"], cast[$"{pos}"]) = ($"SEAL{pos}_{grade}#{lv}", grade);
        // Keys have the form "id#lv", as UpdateSyncImpToBag builds them. Position 7 wears nothing,
        // so its two entries light "myIpt" instead of "casting", and GetImprint picks level 2 over
        // level 0.
        foreach (var (pos, grade, lv, num) in new[] { (1, 2, 10, 1), (1, 1, 0, 2), (4, 1, 6, 1), (7, 1, 2, 1), (7, 1, 0, 3) })
            store[$"SEAL{pos}_{grade}#{lv}"] = JsonTree.Create("id", $"SEAL{pos}_{grade}", "grade", grade,
                "lv", lv, "pos", pos, "num", num);
        bag["BALL"] = 640;
        // The product is taken before the remainder, so counts stay within 20 to 49: i = 4 gives
        // 48, i = 5 gives 25.
        for (var i = 1; i <= ImprintName.Places; i++)
            bag[$"DRA_{i}"] = 20 + i * 7 % 30;
        Player.UpdatePropertySet(new()
        {
            ["dragon.ipt"] = worn, ["dragon.i_lk"] = cast, ["dragon.i_bag"] = store, ["bagView.item_list"] = bag,
        });
        // Must follow the update, since the dots are worked out from the stored properties.
        Dragon.CheckDragonImprintRed();
        show();
    });

    /// <summary>Only the game believes in this dragon.</summary>
    static void With(int quality, int star, int level, Action show)
    {
        var skills = new JsonTree();
        // The index starts at 0, so these become LSK1 to LSK4. LSK8 is left out, which makes
        // SkillInfo null for the locked sample.
        foreach (var (i, (stars, lv, exp)) in new[] { (6, 5, 3000), (3, 4, 1900), (1, 2, 300), (0, 1, 0) }.Index())
            skills[$"LSK{i + 1}"] = JsonTree.Create("lv", lv, "exp", exp, "star", stars);
        var bag = Player.GetSubJsonTree("bagView.item_list")!.Clone();
        foreach (var (item, count) in new[]
        {
            ("LS_FOOD1", 64), ("LS_FOOD2", 22), ("LS_FOOD3", 7), ("LS_LORE1", 12), ("LS_LORE2", 4), ("LS_STAR", 61),
            ("LS_RISE", 12), ("LS_FANG", 18),
        })
            bag[item] = count;
        // "exp" is a running total, from which CurExp subtracts what the level needed. The added
        // third is progress within the level; it is 0 where no next level exists.
        Player.UpdatePropertySet(new()
        {
            ["dragon.d_a"] = JsonTree.Create("eq", quality, "star", star, "lv", level,
                "exp", DragonController.GetUpExp(1, level) + DragonController.LvMaxExp(level) / 3),
            ["dragon.sk"] = skills, ["bagView.item_list"] = bag,
        });
        show();
    }
}
