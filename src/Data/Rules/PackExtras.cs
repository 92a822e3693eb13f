namespace Crownmere;

/// <summary>Packs that have a page bring roses while their feast goes on, and dice for the strange journey, by their VIP points.</summary>
public static class PackExtras
{
    const string Rose = "ROSE", Die = "DICE";

    /// <summary>The page of the shop whose packs bring no dice.</summary>
    const int Cards = 6;

    /// <param name="rules">The table "tolvar_rule".</param>
    public static JsonTree Of(JsonTree pack, JsonTree rules, bool isFeast, bool isJourney)
    {
        var (extras, page) = (new JsonTree(), pack.GetInt("belong"));
        if (page == 0 && pack.GetString("type") != ReturnGifts.Family)
            return extras;
        Add(Rose, isFeast, "glamor_item_rate");
        Add(Die, isJourney && page != Cards, "div_rate");
        return extras;

        void Add(string item, bool isOn, string rate)
        {
            if (isOn && (long)(pack.GetInt64("score") * (decimal)rules.GetFloat(rate)) is > 0 and var count)
                extras[item] = count;
        }
    }
}
