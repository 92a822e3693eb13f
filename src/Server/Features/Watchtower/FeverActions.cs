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
    }

    internal bool Has(Player lord) => lord.State.GetInt64(End) > Now;

    /// <summary>How much better his soldiers fight, by what it is that grows, such as "atk_a".</summary>
    internal JsonTree Bonuses(Player lord) => Has(lord) && Band(lord)?.GetSubJsonTree("effect") is { } effects ? effects : JsonTree.Empty;

    /// <summary>The row for his castle; small ones know no fever.</summary>
    JsonTree? Band(Player lord) =>
        Steps.RowAt(Server.Tables["craze_buff"], CityOf(lord).Level(City.Castle), "limit_min", "limit_max");
}
