namespace Crownmere;

/// <summary>The goods that a work costs, in boxes; a tap on what the player is short of brings more.</summary>
public sealed class XSoldierRes : XUIBehaviour
{
    public List<(string Id, long Amount)> Costs { get; private set; } = [];

    /// <param name="needRes">What one soldier costs, in fractions; only the whole price is rounded.</param>
    public void UpdateView(int soldierNum, JsonTree needRes) =>
        UpdateView([.. needRes.GetKeysArray().Select(id => (id, (long)MathF.Round(needRes.GetFloat(id) * soldierNum)))]);

    public void UpdateView(List<(string Id, long Amount)> costs)
    {
        Costs = costs;
        GetComponent<XList>().Fill(costs, (box, cost) =>
            Requirement.Good(cost.Id, cost.Amount, () => Supplies.AddGoods(costs, cost.Id)).Show(box));
    }

    /// <summary>Whether the player has it all; offers him what is missing.</summary>
    public bool IsEnoughOrOffer() => !Supplies.AddGoods(Costs, "");
}
