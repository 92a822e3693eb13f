namespace Crownmere;

/// <summary>Packs that have a page bring roses while their feast goes on, and dice for the strange journey, by their VIP points.</summary>
public static class PackExtras
{
    const string Rose = "ROSE";

    /// <summary>The page of the shop whose packs bring no dice.</summary>
    const int Cards = 6;

    /// <summary>The diamonds in a pack, with those that come on top.</summary>
    public static int Diamonds(JsonTree pack) => pack.GetInt("diamond") + pack.GetInt("usual_giving_diamond");

    public static JsonTree Of(ITables tables, JsonTree pack, bool isFeast, bool isJourney)
    {
        var (extras, page) = (new JsonTree(), pack.GetInt("belong"));
        if (page == 0 && pack.GetString("type") != ReturnGifts.Family)
            return extras;
        Add(Rose, isFeast, "glamor_item_rate");
        Add(ItemIds.Die, isJourney && page != Cards, "div_rate");
        return extras;

        void Add(string item, bool isOn, string rate)
        {
            if (isOn && (long)(pack.GetInt64("score") * (decimal)tables["tolvar_rule"].GetFloat(rate)) is > 0 and var count)
                extras[item] = count;
        }
    }
}
