namespace Crownmere;

/// <summary>All that something costs, with a way to whatever the player is short of.</summary>
public sealed class Costs : XUIBehaviour
{
    Action? m_supplied;
    int m_room;

    public List<(string Id, long Amount)> Prices { get; private set; } = [];

    XList List => GetComponent<XList>()!;

    // The list may take the size of its table, so its own width is only true at first.
    protected override void Awake() => m_room = GetComponent<Widget>()!.Width;

    public override void OnStart() => RefreshOn("user_info.score", "bagView.item_list");

    /// <param name="supplied">Runs when the player may have got more, and shows the prices anew.</param>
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

    /// <summary>Goods come home with armies while the player chooses.</summary>
    protected override void Refresh()
    {
        if (Prices.Count == 0)
            return;
        if (m_supplied is null)
            Show(Prices);
        else
            m_supplied();
    }

    bool Offer(string clicked) => Supplies.AddGoods(Prices, clicked, m_supplied);
}
