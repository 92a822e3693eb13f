namespace Crownmere.Server;

/// <summary>What the player owns: resources and currencies by their codes, everything else by item ids.</summary>
public sealed partial class Player
{
    const string Spent = "diamonds_spent";

    /// <summary>The goods that an action has changed. What heroes wear lies in piles, by what it has learned.</summary>
    readonly HashSet<(string Id, int Exp)> m_changed = [];

    /// <summary>All resources.</summary>
    public JsonTree Money => State.GetSubJsonTree("user_info.score")!;

    /// <summary>How many diamonds he has spent in all his days, for events that reward it.</summary>
    public long DiamondsSpent => Notes.GetInt64(Spent);

    public long Count(string id) => Purse(id).GetInt64(id);

    public bool Has(JsonTree? cost, double times = 1) => cost is null || cost.Keys.All(id => Count(id) >= WholePrice.Of(cost, id, times));

    /// <summary>Takes all of a cost or, when any of it is missing, nothing at all.</summary>
    public void Pay(JsonTree? cost, double times = 1)
    {
        if (!Has(cost, times))
            throw new Refusal(Refusal.NotEnough);
        foreach (var id in cost?.Keys ?? [])
            Change(id, -WholePrice.Of(cost!, id, times));
    }

    public void PayDiamonds(long diamonds)
    {
        if (Count("D") < diamonds)
            throw new Refusal(Refusal.NotEnoughDiamonds);
        Change("D", -diamonds);
    }

    /// <summary>Takes diamonds that may come back, so that they don't count as spent before <see cref="SpendLent"/>.</summary>
    public void LendDiamonds(long diamonds)
    {
        PayDiamonds(diamonds);
        SpendLent(-diamonds);
    }

    /// <summary>What was lent has bought something and doesn't come back any more.</summary>
    public void SpendLent(long diamonds) => Notes.AddInt64(Spent, diamonds);

    /// <summary>Adds or takes and gives the entry that a reply's "syncItem" list needs.</summary>
    public JsonTree Change(string id, long difference)
    {
        if (HeroGear.Is(id))
            return ChangeGear(id, 0, difference);
        if (id == "D" && difference < 0)
            Notes.AddInt64(Spent, -difference);
        if (difference != 0)
            m_changed.Add((id, 0));
        var count = Math.Max(0, Count(id) + difference);
        if (count == 0 && !PurseRules.Holds(id))
            Purse(id).Remove(id);
        else
            Purse(id)[id] = count;
        return JsonTree.Create("itemId", id, "num", count, "diff", difference);
    }

    /// <summary>Adds or takes gear of heroes that has learned something, and gives the entry for the reply's "syncItem".</summary>
    public JsonTree ChangeGear(string id, int exp, long difference)
    {
        var (bag, pile) = (State.GetSubJsonTree(HeroGear.Bag)!, HeroGear.Pile(id, exp));
        if (difference != 0)
            m_changed.Add((id, exp));
        var count = Math.Max(0, bag.GetInt64(pile + ".num") + difference);
        if (count == 0)
            bag.Remove(pile);
        else
            bag[pile] = JsonTree.Create("id", id, "unid", pile, "exp", exp, "num", count);
        return JsonTree.Create("itemId", id, "num", count, "diff", difference, "heroEq", JsonTree.Create("unid", pile, "exp", exp));
    }

    /// <summary>Adds a reward, item by item.</summary>
    public List<JsonTree> Receive(JsonTree? reward) => [.. (reward?.Keys ?? []).Select(id => Change(id, reward!.GetInt64(id)))];

    /// <summary>Goods that change from now on are told by the reply.</summary>
    internal void BeginReply() => m_changed.Clear();

    /// <summary>
    /// Adds to a reply how much there is now of all goods that have changed and that it doesn't name yet. All else in his State is told
    /// when his game has done what it does with the reply, but what he can pay has to be right before.
    /// </summary>
    internal JsonTree? EndReply(JsonTree? reply)
    {
        var untold = m_changed.Except((reply?.GetSubJsonTreeList("syncItem") ?? [])
            .Select(static entry => (Id: entry.GetString("itemId"), Exp: entry.GetInt("heroEq.exp")))).ToList();
        if (untold.Count == 0)
            return reply;
        // An action may have answered with a part of his data, which stays as it is.
        var whole = JsonTree.Create(
            "resItem", untold.ConvertAll(good => HeroGear.Is(good.Id) ? ChangeGear(good.Id, good.Exp, 0) : Change(good.Id, 0)));
        foreach (var (key, own) in reply ?? [])
            whole[key] = own;
        return whole;
    }

    JsonTree Purse(string id) => PurseRules.Holds(id) ? Money : State.GetSubJsonTree("bagView.item_list")!;
}
