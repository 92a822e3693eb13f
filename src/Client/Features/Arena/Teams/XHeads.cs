namespace Crownmere;

/// <summary>The heads of a team in a row.</summary>
static class XHeads
{
    public const int Size = 5;

    /// <summary>On smaller heads there is room for the number of the level, and for nothing else.</summary>
    const int Small = 60;

    /// <summary>What a record lacks is read from the hero's row.</summary>
    public static JsonTree WithRow(JsonTree hero, string id)
    {
        var whole = hero.Clone();
        whole["id"] = id;
        whole.prototype = ConfigManager.GetConfig("hero", id);
        return whole;
    }

    /// <param name="list">Its elements are hero heads.</param>
    /// <param name="places">Those that are left over show as empty.</param>
    public static void Show(XList list, IEnumerable<JsonTree> heroes, int places = 0)
    {
        var team = heroes.ToList<JsonTree?>();
        while (team.Count < places)
            team.Add(null);
        list.Fill(team, static (item, hero) =>
        {
            var head = item.GetComponent<XHeroHead2>()!;
            head.SetHead(hero, true, false, "", false, false);
            if (hero is null || item.GetComponent<Widget>()!.Width >= Small)
                return;
            head.SetStar(0);
            head.Grade?.SetActive(false);
            head.HeroType.SetSpriteName("");
            head.LvLabel.SetText($"{hero.GetInt("lv")}");
        });
    }

    /// <summary>The heroes of a fight's record, by their ids.</summary>
    public static IEnumerable<JsonTree> Of(JsonTree? heros) =>
        (heros ?? JsonTree.Empty).GetKeys().Select(id => WithRow(heros!.GetSubJsonTree(id)!, id));
}
