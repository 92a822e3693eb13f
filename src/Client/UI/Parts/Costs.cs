namespace Crownmere;

/// <summary>All that something costs, with a way to whatever the player is short of.</summary>
public sealed class Costs : XUIBehaviour
{
    Action? m_supplied;
    int m_room;

    public List<(string Id, long Amount)> Prices { get; private set; } = [];

    XList List => GetComponent<XList>()!;

    // The list may take the size of its table, so its own width is only true at first.
    protected override void Awake()
    {
        base.Awake();
        m_room = GetComponent<Widget>()!.Width;
    }

    /// <param name="supplied">Runs when the player may have got more.</param>
    public void Show(IEnumerable<(string Id, long Amount)> prices, Action? supplied = null)
    {
        (Prices, m_supplied) = (Amount.Sort(prices, static price => price.Id), supplied);
        List.Fill(Prices, (at, price) => at.GetComponent<Cost>()!.Show(price.Id, price.Amount, () => Offer(price.Id)));
        Arrange();
    }

    /// <summary>Whether the player has it all; offers him what is missing.</summary>
    public bool IsEnoughOrOffer() => !Offer("");

    /// <summary>Shares the width among the prices: four fit into one row, others stand in threes.</summary>
    public void Arrange()
    {
        List.m_columns = List.count == 4 ? 4 : 3;
        foreach (var box in List)
            box.Width = (m_room - List.x_padding * (List.m_columns - 1)) / List.m_columns;
        List.Layout(false);
    }

    bool Offer(string clicked) => Supplies.AddGoods(Prices, clicked, m_supplied);
}
