namespace Crownmere;

/// <summary>The goods that a work costs, in boxes; a tap on what the player is short of brings more.</summary>
public sealed class XSoldierRes : XUIBehaviour
{
    Action? m_supplied;

    public List<(string Id, long Amount)> Costs { get; private set; } = [];

    /// <param name="supplied">Runs when the player may have got more goods.</param>
    public void UpdateView(List<(string Id, long Amount)> costs, Action supplied)
    {
        (Costs, m_supplied) = (costs, supplied);
        GetComponent<XList>().Fill(costs, (box, cost) => Requirement.Good(cost.Id, cost.Amount, () => Offer(cost.Id)).Show(box));
    }

    /// <summary>Whether the player has it all; offers him what is missing.</summary>
    public bool IsEnoughOrOffer() => !Offer("");

    bool Offer(string tapped) => Supplies.AddGoods(Costs, tapped, m_supplied);
}
