namespace Crownmere;

/// <remarks>
/// What the ancient realm gives: the stages that its lords have rebuilt, and the temples that the player's kingdom holds.
/// </remarks>
public sealed partial class UICastleBuildingIncrease
{
    const string Realm = "999";

    /// <summary>Rows from here on are temples.</summary>
    const int FirstTemple = 10000;

    /// <summary>Rows for what temples give, in the form of those of the table.</summary>
    /// <param name="data">The server's answer about the city's boons.</param>
    public JsonTree GetAncientTempleBuff(JsonTree data)
    {
        var rows = new JsonTree();
        foreach (var temple in data.GetSubJsonTreeList("AncientKingdomBuff"))
        {
            var id = temple.GetString("wonderId");
            foreach (var (gain, value) in Buffs.GetEffects2(temple).SelectMany(static effect => effect))
                rows[$"{FirstTemple + rows.Count}"] = JsonTree.Create("1", JsonTree.Create("wonderId", id, "ancient_lv", 0,
                    "type_key", "word_ANCIENT", "pic_key", "icon_shenmiaogaoji",
                    "name_key", WorldController.GetWonderCfg(id)!.GetString("name_key"),
                    "desc_key", $"{Localization.Get("buff_name_" + gain)} {value}"));
        }
        return rows;
    }

    JsonTree RealmRows(JsonTree section, JsonTree data)
    {
        var rows = new JsonTree();
        foreach (var (number, row) in section.Where(static row => IsRebuilt(Entry((JsonTree)row.Value!).GetInt("ancient_lv"))))
            rows[number] = row;
        foreach (var (number, row) in GetAncientTempleBuff(data))
            rows[number] = row;
        return rows;
    }

    /// <summary>The last stage has none after it that would show that it is done.</summary>
    static bool IsRebuilt(int stage)
    {
        var gifts = Player.GetTree("ancientView.donateView");
        var present = gifts.GetInt("state");
        return stage < present
            || stage == present && stage == WorldController.GetAncientRebuildMaxStage() && WorldController.IsEndStateFinish(gifts, stage);
    }

    static bool IsTemple(string row) => int.Parse(row) >= FirstTemple;

    /// <summary>Temples work everywhere, all else only for a city that stands in the realm.</summary>
    static string StateInRealm(string row) => GlobalManager.SELF_IN_ANCIENT || IsTemple(row)
        ? $"{Tints.Better}{Localization.Get("in_valid")}[-]"
        : $"{Tints.Worse}{Localization.Get("not_valid")}[-]";
}
