/*
 * Raises the strength of a lord's pieces and swaps it between two of them. A piece carries its
 * level ("lv"), its blessings ("bl") and the time until which they last ("bt"). Each try in
 * equipLvUp takes its price through Pay, draws against the chance and writes the result into the
 * piece at once. Both requests end alike: gems whose sockets have closed go back to the bag, then
 * the lord's standing is renewed.
 */
namespace Crownmere.Server;

/// <summary>Makes the lord's pieces stronger, level by level, and lets two of them change their strength.</summary>
[Answers("LordAction")]
public sealed class GrowthActions(GameServer server) : ActionGroup(server)
{
    const int BlessingsEach = 10;

    // Why the smith stopped early.
    const int Short = 1, PriceSpent = 2;

    const string HandOver = "TS";

    JsonTree Levels => Server.Tables["lord_eq_str"];

    /// <summary>
    /// Tries the next level or, for lords of a high VIP level, goes on until "lv" is reached or all is spent
    /// that the way there costs without failures: the player has seen no other price. A failure brings blessings.
    /// </summary>
    public JsonTree? equipLvUp(Player player, JsonTree request)
    {
        var piece = PieceActions.Find(player, request.Id("equip_idu"));
        var stone = request.OptionalId("item_id");
        var level = piece.GetInt("lv");
        var target = request.Number("lv");
        var vip = player.State.GetInt("user_info.vip_lv");
        // A target above 0 needs the VIP right, while the limit on levels holds for single tries
        // too. A target at or below the present level means one try.
        if (target > 0 && Server.Tables["payment_vip_effect"].GetInt($"{vip}.vip_effect.unlock_eq") < 1
            || Math.Max(target, level + 1) > Highest(player))
            throw new Refusal(Refusal.BadRequest);
        // Blessings that have run out are dropped before they can count towards the chance.
        if (piece.GetInt64("bt") <= Now)
            piece["bl"] = 0;
        var log = new JsonTree();
        var changes = new Dictionary<string, JsonTree>();
        var error = 0;
        // The budget for all tries. If the steps from 3 to 5 cost 10 and 20, it is 30: a win
        // leaves 20, a failure at 4 uses that up, and the loop stops with PriceSpent.
        var shown = StrengthRules.Price(Server.Tables, level, Math.Max(target, level + 1));
        do
        {
            var need = StrengthRules.Price(Server.Tables, level, level + 1);
            if (need.Keys.Any(id => shown.GetInt64(id) < need.GetInt64(id)))
            {
                error = PriceSpent;
                break;
            }
            // Comes before Pay, which adds the stone to the same tree: stones are no part of the
            // budget.
            foreach (var id in need.Keys)
                shown.AddInt64(id, -need.GetInt64(id));
            var chance = StrengthRules.Chance(Server.Tables, level, piece.GetInt("bl"));
            // A sure try uses no stone.
            var luck = chance < 1 ? stone : "";
            if (!Pay(player, need, luck, changes))
            {
                error = Short;
                break;
            }
            var isWon = Server.Chance.NextDouble() < chance + Luck(luck);
            // A failure costs one level at most, and none where the safe level isn't below the
            // present one. At level 7, a safe level of 5 gives 6, and one of 7 or 9 gives 7.
            level = isWon ? level + 1 : Math.Max(level - 1, Math.Min(level, StrengthRules.Safe(Server.Tables, level, vip)));
            piece["lv"] = level;
            piece["bl"] = isWon ? 0 : piece.GetInt("bl") + BlessingsEach;
            // Uses the level after the failure, which may be the lower one.
            piece["bt"] = isWon ? 0 : Now + Levels.GetInt64($"{level}.retime");
            log[$"{log.Count + 1}"] = JsonTree.Create("bl", piece.GetInt("bl"), "e", level, "r", isWon ? 1 : 0);
        }
        while (level < target);
        // Done once after the last try, since only the final level decides which sockets stay
        // open.
        var loose = Group<GemActions>().Loosen(player, piece);
        Server.Standing.Renew(player);
        return JsonTree.Create("lv", level, "bl", piece.GetInt("bl"), "bt", piece.GetInt64("bt"), "error_code", error, "up_log", log,
            "syncItem", changes.Values.Concat(loose).ToList());
    }

    public JsonTree? setEqLvChange(Player player, JsonTree request)
    {
        var (from, to) = (PieceActions.Find(player, request.Id("from_idu")), PieceActions.Find(player, request.Id("to_idu")));
        var price = Math.Max(1, Rules.GetInt("need_TS"));
        if (player.Count(HandOver) < price)
            throw new Refusal(Refusal.NotEnough);
        // Must come before the gems are loosened, as the sockets are judged by the new strengths.
        StrengthRules.Exchange(from, to);
        List<JsonTree> changes =
            [player.Change(HandOver, -price), .. Group<GemActions>().Loosen(player, from), .. Group<GemActions>().Loosen(player, to)];
        Server.Standing.Renew(player);
        return JsonTree.Create("syncItem", changes);
    }

    /// <summary>The highest level for now: it grows with the castle and with the kingdom's age.</summary>
    int Highest(Player player) => StrengthRules.Highest(
        Server.Tables, (Now - Kingdoms.StartOf(player)) / Span.Day, CityOf(player).Level(City.Castle));

    /// <summary>
    /// Takes all or nothing. Goods of the purse are left out of the changes, and for other items a
    /// later try replaces the earlier entry.
    /// </summary>
    static bool Pay(Player player, JsonTree need, string stone, Dictionary<string, JsonTree> changes)
    {
        if (stone != "")
            need.AddInt64(stone, 1);
        if (need.Keys.Any(id => player.Count(id) < need.GetInt64(id)))
            return false;
        foreach (var id in need.Keys)
            if (PurseRules.Holds(id))
                player.Change(id, -need.GetInt64(id));
            else
                changes[id] = player.Change(id, -need.GetInt64(id));
        return true;
    }

    double Luck(string stone) => stone == "" ? 0 : Server.Tables["item"].GetDouble(stone + ".effect.eq_luck");
}
