namespace Crownmere;

/// <summary>
/// Receipts of what was paid at a store and the server hasn't answered for. They are kept on this device, for all its players.
/// </summary>
/// <param name="key">Each store has its own.</param>
public sealed class UndeliveredPurchases(string key)
{
    /// <summary>Receipts by their orders.</summary>
    public JsonTree All => JsonTree.Parse(PlayerPrefs.GetString(key)) ?? new();

    public void Keep(string order, JsonTree receipt)
    {
        var all = All;
        all[order] = XUtil.UrlEncode(receipt.ToString());
        Save(all);
    }

    public void Remove(string order)
    {
        var all = All;
        if (all.ContainsKey(order))
        {
            all.Remove(order);
            Save(all);
        }
    }

    void Save(JsonTree all)
    {
        PlayerPrefs.SetString(key, all.ToString());
        PlayerPrefs.Save();
    }
}
