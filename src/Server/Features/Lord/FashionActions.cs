/*
 * Keeps the pieces a lord owns, grouped by their lord_id, and those he wears. Both requests get
 * their ids from Read and check them against Owned before they change anything. Buying also renews
 * his standing; wearing doesn't, since AddBuffs looks only at what he owns.
 */
namespace Crownmere.Server;

/// <summary>The lord's suits. All that he has make him better, and he wears one.</summary>
[Answers("LordAction")]
public sealed class FashionActions(GameServer server) : ActionGroup(server)
{
    const string Own = "lord.dress", Worn = "lord.dressOn", Kind = "lord.fashion", First = "F100";

    JsonTree Pieces => Server.Tables["tolvar_fashion_FB"];

    public override void Prepare(Player player)
    {
        player.Default(Own, new JsonTree());
        player.Default(Worn, new JsonTree());
        player.Default(Kind, First);
    }

    public override void MakeVeteran(Player player) =>
        player.State.SetSubJsonTree(Own, JsonTree.Create("1", JsonTree.Create("F101", 1, "F102", 1)));

    public override void AddBuffs(Player player, JsonTree buffs)
    {
        var own = Owned(player).ToList();
        // The effect table's keys lack the leading letter: F101 is looked up as 101.
        foreach (var id in own)
            buffs.AddNumberic(Effects.Sum(Server.Tables["tolvar_fashion_effect_FB"].GetSubJsonTree(id[1..])));
        // A suit counts once, however many of its pieces he owns, and one piece is enough.
        foreach (var suit in own.Select(id => Pieces.GetString(id + ".suit_id")).Distinct())
            buffs.AddNumberic(Effects.Sum(Server.Tables["tolvar_fashion_suit_effect_FB"].GetSubJsonTree(suit)));
    }

    public JsonTree? batchBuyLordFashion(Player player, JsonTree request)
    {
        var (ids, own) = (Read(request), Owned(player).ToHashSet());
        // One bad id refuses the whole purchase. A needed suit must be there already: pieces
        // bought in the same request don't count, as own is read beforehand.
        if (ids.Exists(id => own.Contains(id) || !Pieces.GetBool(id + ".buy")
            || Pieces.GetInt(id + ".unlock") is > 0 and var needed && !own.Any(piece => Pieces.GetInt(piece + ".suit_id") == needed)))
            throw new Refusal(Refusal.BadRequest);
        player.PayDiamonds(ids.Sum(id => Pieces.GetInt64(id + ".price")));
        foreach (var id in ids)
            player.State.SetInt($"{Own}.{Pieces.GetString(id + ".lord_id")}.{id}", 1);
        Server.Standing.Renew(player);
        return JsonTree.Create("dress", player.State.GetSubJsonTree(Own),
            "sword", player.State.GetInt64("lord.sword"));
    }

    public JsonTree? setLordFashion(Player player, JsonTree request)
    {
        var (ids, own) = (Read(request), Owned(player).ToHashSet());
        if (!ids.TrueForAll(own.Contains))
            throw new Refusal(Refusal.BadRequest);
        var worn = new JsonTree();
        foreach (var id in ids)
            worn[id] = 1;
        player.State.SetSubJsonTree(Worn, worn);
        return JsonTree.Create("dressOn", worn);
    }

    /// <summary>
    /// Flattens the groups: F101 and F102 under "1" come out as two ids.
    /// </summary>
    static IEnumerable<string> Owned(Player player) => player.State.GetSubJsonTreeList(Own).SelectMany(static kind => kind.Keys);

    /// <summary>The ids stand bare between brackets: [F101,F102].</summary>
    List<string> Read(JsonTree request)
    {
        // Without Distinct, an id sent twice would be paid for twice.
        List<string> ids = [.. request.Text("fashion_json").Trim('[', ']').Split(',').Distinct()];
        // A dot would turn an id into a path inside a row, such as F101.price.
        return ids.TrueForAll(id => !id.Contains('.') && Pieces.GetSubJsonTree(id) is not null)
            ? ids
            : throw new Refusal(Refusal.BadRequest);
    }
}
