namespace Crownmere;

/// <summary>All that something costs, with a way to whatever the player is short of.</summary>
public sealed class Costs : XUIBehaviour
{
    Action? m_supplied;

    public List<(string Id, long Amount)> Prices { get; private set; } = [];

    /// <param name="supplied">Runs when the player may have got more.</param>
    public void Show(IEnumerable<(string Id, long Amount)> prices, Action? supplied = null)
    {
        (Prices, m_supplied) = (Amount.Sort(prices, static price => price.Id), supplied);
        GetComponent<XList>().Fill(Prices, (at, price) => at.GetComponent<Cost>()!.Show(price.Id, price.Amount, () => Offer(price.Id)));
    }

    /// <summary>Whether the player has it all; offers him what is missing.</summary>
    public bool IsEnoughOrOffer() => !Offer("");

    bool Offer(string clicked) => Supplies.AddGoods(Prices, clicked, m_supplied);
}
