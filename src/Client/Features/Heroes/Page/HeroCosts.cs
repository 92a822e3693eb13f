namespace Crownmere;

/// <summary>Shows what a hero's level costs beside what the player has; too little is red, and what costs nothing is left out.</summary>
static class HeroCosts
{
    public static void Show(GameObject row, int exp, int coins, int dust)
    {
        foreach (var (name, item, need) in (ReadOnlySpan<(string, string, int)>)[("condition_exp", "HEP", exp), ("condition_money", "M", coins), ("condition_dust", "H_DUST", dust)])
        {
            var part = row.GetElement(name);
            part.SetActive(need != 0);
            var own = Player.GetInt64("user_info.score." + item);
            part.GetElement("value").GetComponent<Label>().SetText(
                $"[{(own < need ? "FF7A6B" : "FFE5C4")}]{LocalizationMgr.FormatNumberByResource(own)}[-][FFE5C4]/{LocalizationMgr.FormatNumberByResource(need)}[-]");
        }
        row.LayRow(gap: 10);
    }
}
