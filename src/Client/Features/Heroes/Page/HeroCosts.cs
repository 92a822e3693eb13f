namespace Crownmere;

/// <summary>Shows what a hero's level costs; what costs nothing is left out.</summary>
static class HeroCosts
{
    public static void Show(GameObject row, int exp, int coins, int dust)
    {
        foreach (var (name, item, need) in (ReadOnlySpan<(string, string, int)>)[("condition_exp", "HEP", exp),
            ("condition_money", "M", coins), ("condition_dust", "H_DUST", dust)])
        {
            var price = row.GetElement(name);
            price.SetActive(need != 0);
            price.GetComponent<Cost>()!.Show(item, need);
        }
        row.LayRow(gap: 10);
    }
}
