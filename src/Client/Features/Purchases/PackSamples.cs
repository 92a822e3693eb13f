namespace Crownmere;

/// <summary>The checkout with a pack that holds many things.</summary>
sealed class PackSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["CheckoutUI"] = static () => UICheckout.Show("crownmere.pack.102", static _ => { }),
        ["CheckoutUI card"] = static () => UICheckout.Show("crownmere.pack.1004", static _ => { }),
    };
}
