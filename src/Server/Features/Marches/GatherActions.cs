using ZemPb3;

namespace Crownmere.Server;

/// <summary>Armies that gather at the fields of the map until these are used up or nobody can carry more.</summary>
public sealed class GatherActions(GameServer server) : ActionGroup(server), ITarget
{
    const string Speed = "collect_speed", Bonus = "10_spd_collect", Gathered = "gathered";

    /// <summary>Where a player's notes have the bonus with which his gatherers were last reckoned, and what is no change of it.</summary>
    const string Pace = "gather_pace";
    const float Rounding = 1e-5f;

    void ITarget.Check(Player owner, March march, MapCellData cell, JsonTree order)
    {
        if (march.Kind != MARCH_TP.MARCH_TP_COLLECT && !march.IsHostile)
            throw new Refusal(Refusal.BadRequest);
        MarchActions.CheckHolder(march, cell, order);
        // Whoever wants a field at which others gather has to drive them off.
        if (march.IsHostile || cell.Uid != "")
            Group<AttackActions>().Threaten(owner, march, cell);
    }

    void ITarget.Arrive(Player owner, March march, MapCellData cell) => Group<AttackActions>().Dispute(owner, march, cell, Gather);

    void ITarget.Leave(Player owner, March march)
    {
        var field = march.Notes.GetSubJsonTree("field")!;
        var (amount, seconds) = (field.GetInt64("amount"), Math.Max(1, march.End - march.Start));
        var gathered = amount * Math.Min(seconds, Now - march.Start) / seconds;
        Load(march, field.GetString("good"), gathered);
        Group<Wilds>().Change(Kingdoms.Take(march.K), march.Target.X, march.Target.Y, (int)(field.GetInt64("left") - gathered));
    }

    void Gather(Player owner, March march)
    {
        if (Kingdoms.At(march.K, march.Target.X, march.Target.Y) is not { Tp: (int)MAP_TP.RES, Uid: "" } field)
        {
            Marches.TellMissed(march);
            return;
        }
        // What was taken from those who gathered there before needs room too.
        var good = Good(field);
        var amount = Math.Min(field.Info.Num, Math.Max(0, Marches.Load(march) / Weight(good) - march.Goods.GetInt64(good)));
        march.Notes["field"] = JsonTree.Create("good", good, "amount", amount, "left", field.Info.Num);
        Marches.Stay(owner, march, Math.Max(1, (long)(amount * Weight(good) * Span.Hour / PerHour(owner, march))));
        Group<Wilds>().Change(Kingdoms.Take(march.K), field.X, field.Y, field.Info.Num, march);
    }

    /// <summary>What makes gatherers faster also helps those who are at work, from its beginning on and until it ends.</summary>
    public override void Adjust(Player player)
    {
        if (player.Buff(Bonus, Now) is var pace && MathF.Abs(pace - player.Notes.GetFloat(Pace)) < Rounding)
            return;
        player.Notes[Pace] = pace;
        Hurry(player);
    }

    /// <summary>Reckons anew how long a lord's gatherers need for what they haven't gathered yet.</summary>
    void Hurry(Player owner)
    {
        foreach (var march in Marches.Of(owner).Where(static march => march.Phase == MarchTo.MARCH_TO_STAY && WorkOf(march) is not null)
            .Select(march => Marches.Take(march.Id)).ToList())
        {
            var field = WorkOf(march)!;
            Marches.GoOn(owner, march, field.GetInt64("amount") * Weight(field.GetString("good")) * Span.Hour / PerHour(owner, march));
        }
    }

    /// <summary>What an army gathers, be it at a field or in a mine of its alliance.</summary>
    static JsonTree? WorkOf(March march) => march.Notes.GetSubJsonTree("field") ?? march.Notes.GetSubJsonTree(MineActions.Mine);

    /// <summary>An army takes along what it has gathered.</summary>
    internal static void Load(March march, string good, long gathered)
    {
        if (gathered <= 0)
            return;
        march.Goods.AddInt64(good, gathered);
        march.Notes.AddInt64($"{Gathered}.{good}", gathered);
    }

    /// <summary>What the villages around send for all that an army has gathered, also for what others have taken from it.</summary>
    internal JsonTree ThanksFor(Player owner, March march)
    {
        var (thanks, castle, gathered) = (new JsonTree(), CityOf(owner).Level(City.Castle), march.Notes.GetTree(Gathered));
        foreach (var good in gathered.GetKeys())
            if (GatherRules.Thanks(Server.Tables, good, gathered.GetInt64(good), castle) is > 0 and var more)
                thanks[good] = more;
        return thanks;
    }

    /// <summary>How far those are who gather at a field, for whoever taps it.</summary>
    internal void Describe(March march, MapResDetail detail) => (detail.StartTime, detail.EndTime, detail.Weight) =
        ($"{march.Start}", $"{march.End}", $"{Marches.Load(march)}");

    /// <summary>How much a lord's soldiers gather in an hour, by its weight.</summary>
    internal double PerHour(Player player) => PerHour(new ArmyGains(player), 0);

    /// <summary>How much an army gathers in an hour at its target. The land of its lord's alliance yields more, but for diamonds.</summary>
    internal double PerHour(Player owner, March march)
    {
        var isAtHome = march.State.GetString("mapInfoId") != $"{(int)ResType.D}"
            && Group<Territories>().IsLandOf(owner, march.K, march.Target.X, march.Target.Y);
        return PerHour(ArmyGains.Of(Server, march), isAtHome ? Rules.GetDouble("collect_bonus") : 0);
    }

    double PerHour(ArmyGains gains, double more) =>
        Rules.GetDouble(Speed) * (1 + gains.Gain(Bonus, Now) + more);

    int Weight(string good) => GatherRules.Weight(Server.Tables, good);

    static string Good(MapCellData field) => $"{(ResType)int.Parse(field.Info.Id)}";
}
