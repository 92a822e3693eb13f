using System.Globalization;
using System.Text.RegularExpressions;

namespace Crownmere;

public enum PaymentPriceType { price, original_price }

/// <remarks>What packs cost, as players read it.</remarks>
public abstract partial class PayController
{
    /// <summary>The text of a pack's price: that of the store, once it has told it.</summary>
    public static string? GetPrice(PaymentPriceType type, JsonTree paymentJson)
    {
        if (type is not (PaymentPriceType.price or PaymentPriceType.original_price))
            return null;
        return paymentJson.GetString("show_" + type) is { Length: > 0 } shown ? shown : paymentJson.GetString(type.ToString());
    }

    /// <summary>The currency in a store's price, such as "HK$" in "HK$1999".</summary>
    public static string GetUnit(string showPrice) => NumberSigns().Replace(showPrice, "");

    /// <summary>The number in a store's price, with a decimal point or a comma; 0 when there is none.</summary>
    public static float GetPrice(string showPrice)
    {
        var number = string.Concat(NumberSigns().Matches(showPrice).Select(static sign => sign.Value));
        var comma = number.LastIndexOf(',');
        // "1.999,00", "4,99" and "1,5" have a decimal comma, "1,999.00" and "1,999" haven't.
        if (comma > number.LastIndexOf('.') && (number.Contains('.') || number.IndexOf(',') == comma && number.Length - comma != 4))
            number = number.Replace(".", "").Replace(',', '.');
        return float.TryParse(number.Replace(",", ""), NumberStyles.Float, CultureInfo.InvariantCulture, out var price) ? price : 0;
    }

    /// <summary>By how much a pack is cheaper than what is in it; 0.2 for a fifth.</summary>
    public static float GetPaymentDiscount(string payId) =>
        ConfigManager.GetConfig(Packs, payId) is { } row && row.GetFloat("original_price") is > 0 and var full
            ? 1 - row.GetFloat("price") / full
            : 0;

    [GeneratedRegex(@"[\d.,|]")]
    private static partial Regex NumberSigns();
}
