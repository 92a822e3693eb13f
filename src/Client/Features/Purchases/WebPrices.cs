using System.Globalization;

namespace Crownmere;

/// <summary>What packs cost where no store tells its own prices: those of the table, in dollars.</summary>
static class WebPrices
{
    /// <summary>Shows the prices of the table unless some are shown already.</summary>
    public static void ShowMissing()
    {
        if (ConfigManager.GetTable("payment_pc_h5").Values.OfType<JsonTree>().All(static pack => pack.GetString("unit") == ""))
            Show("$");
    }

    /// <param name="unit">How the edition writes dollars.</param>
    public static void Show(string unit)
    {
        foreach (var pack in ConfigManager.GetTable("payment_pc_h5").Values.OfType<JsonTree>())
        {
            pack.frozen = false;
            var (price, full) = (pack.GetFloat("price"), pack.GetFloat("original_price"));
            if (price > 0 && full > 0)
                pack["show_original_price"] = Write(full);
            (pack["show_price"], pack["unit"]) = (Write(price), unit);
            pack.frozen = true;
        }

        string Write(float number) => unit + number.ToString(CultureInfo.InvariantCulture);
    }
}
