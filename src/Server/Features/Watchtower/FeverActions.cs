namespace Crownmere.Server;

/// <summary>
/// The fever of war that takes hold of a lord's soldiers when he attacks others: for a while they fight harder, and he can't have peace.
/// </summary>
public sealed class FeverActions(GameServer server) : ActionGroup(server)
{
    internal const string End = "crazy_endtime", Total = "crazy_total_time";

    /// <summary>Why a lord in his fever gets no peace.</summary>
    internal const string Restless = "WarCraze_tips1";

    internal void Begin(Player lord)
    {
        if (Band(lord) is not { } band)
            return;
        var seconds = band.GetInt64("craze_time");
        (lord.State[End], lord.State[Total]) = (Now + seconds, seconds);
        lord.Push(ZemMsgNo.ACK_CRAZE_TIME, JsonTree.Create("uidk", lord.Key, "time", Now + seconds, "totalTime", seconds));
        Server.Standing.Renew(lord);
    }

    internal bool Has(Player lord) => lord.State.GetInt64(End) > Now;

    /// <summary>His soldiers fight harder.</summary>
    public override void AddBuffs(Player player, JsonTree buffs)
    {
        if (Server.Standing.IsAhead(player.State.GetInt64(End)))
            buffs.AddNumberic(Bonuses(player));
    }

    /// <summary>A lord's soldiers as they will be when he has set out against somebody.</summary>
    internal ArmyGains Roused(Player lord) => new(lord, Has(lord) ? null : Bonuses(lord));

    JsonTree Bonuses(Player lord)
    {
        const string AllArmies = "29_";
        var (effects, bonuses) = (Band(lord)?.GetSubJsonTree("effect") ?? JsonTree.Empty, new JsonTree());
        foreach (var value in effects.GetKeys())
            bonuses[AllArmies + value] = effects.GetFloat(value);
        return bonuses;
    }

    /// <summary>The row for his castle; small ones know no fever.</summary>
    JsonTree? Band(Player lord) =>
        Steps.RowAt(Server.Tables["craze_buff"], CityOf(lord).Level(City.Castle), "limit_min", "limit_max");
}
