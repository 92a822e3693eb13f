/*
 * Asks the store for the products of the packs and writes its prices over those in the pack table.
 * AskForPrices sends the ids, queryInventorySucceededEvent keeps the answer in m_skuList and
 * starts UpdatePrices, and TakePrice changes each matching row. The closing event lets offers
 * redraw themselves, and Consume reads the same list for a purchase's currency.
 */
using System.Collections;
using System.Globalization;

namespace Crownmere;

/// <remarks>The store's prices, which take the place of those in the tables.</remarks>
public abstract partial class StoreAdapter
{
    List<StoreProduct> m_skuList = [];

    static List<JsonTree> Packs => [.. ConfigManager.GetTable("payment_pc_h5").Values.OfType<JsonTree>()];

    public void queryInventorySucceededEvent(List<StoreProduct> products)
    {
        m_skuList = products;
        if (products.Count > 0)
            UserPlatformMgr.instance.currency_type = products[0].Currency;
        StartRoutine(UpdatePrices());
        // Buying is open from here on, even after an empty list or while prices are still being
        // written.
        m_state = PAY_ADAPTER_STATE.READY;
    }

    void AskForPrices()
    {
        // An id shared by several packs is asked for once.
        if (m_ServiceConnectedState == Connected)
            PretendStore.AskForProducts(Packs.Select(pack => pack.GetString(ProductColumn)).Where(static id => id != "").ToHashSet());
    }

    /// <summary>Some products a frame, so that a long list doesn't hold up the game.</summary>
    IEnumerator UpdatePrices()
    {
        if (m_skuList.Count == 0)
            yield break;
        if (ResourceManager.serverConfig.GetBool("update_price", true))
        {
            foreach (var some in m_skuList.Chunk(Math.Max(1, ConfigManager.rules.GetInt("one_frame_times", 100))))
            {
                var products = some.ToDictionary(static product => product.Id);
                foreach (var pack in Packs)
                    if (products.TryGetValue(pack.GetString(ProductColumn), out var product))
                        TakePrice(pack, product);
                yield return NextFixedStep.Instance;
            }
        }
        GlobalManager.eventService.FireEvent(CommonEventName.Update_Purchase_Event);
    }

    static void TakePrice(JsonTree pack, StoreProduct product)
    {
        pack.frozen = false;
        var unit = PayController.GetUnit(product.Price);
        var price = product.Micros / 1e6f;
        var before = pack.GetFloat("price");
        var full = pack.GetFloat("original_price");
        if (before > 0 && full > 0)
        {
            // The old price is scaled too, so the discount survives: 10 instead of 20 becomes 8
            // instead of 16.
            full *= price / before;
            pack["original_price"] = full;
            // Rounding first keeps float noise from adding one: 16.000001 shows as 16, not 17.
            pack["show_original_price"] = unit + Math.Ceiling(Math.Round(full, 2)).ToString(CultureInfo.InvariantCulture);
        }
        (pack["currency_type"], pack["show_price"], pack["price"], pack["unit"]) = (product.Currency, product.Price, price, unit);
        pack.frozen = true;
    }
}
