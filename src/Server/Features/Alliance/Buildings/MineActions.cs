using ZemPb3;

namespace Crownmere.Server;

/// <summary>The mines of alliances. Several members gather at one at the same time, and no enemy reaches them there.</summary>
public sealed class MineActions(GameServer server) : ActionGroup(server)
{
    internal const string Mine = "mine";

    const string Taken = "taken";

    const int First = (int)ResType.GR;

    /// <summary>Refuses strangers, and those who come too soon.</summary>
    internal void Check(Player owner, March march, Site site)
    {
        if (!IsOpen(owner, march, site))
            throw new Refusal(Refusal.BadRequest);
    }

    /// <summary>Lets an army gather as much as it can carry, of what others leave.</summary>
    internal void Gather(Player owner, March march, Site site)
    {
        var good = Good(site);
        var others = Gatherers(march.K, march.Target).Sum(static other => other.Notes.GetInt64(Mine + ".amount"));
        var weight = GatherRules.Weight(Server.Tables, good);
        var perHour = Group<GatherActions>().PerHour(owner, march);
        var hours = Rules.GetInt("collection_limit");
        var amount = Math.Min(Left(site) - others, Math.Min(Marches.Load(march), (long)(perHour * hours)) / weight);
        if (amount < 1 || !IsOpen(owner, march, site))
        {
            Marches.TellMissed(march);
            return;
        }
        march.Notes[Mine] = JsonTree.Create("good", good, "amount", amount);
        Marches.Stay(owner, march, Math.Max(1, (long)(amount * weight * Span.Hour / perHour)));
        Kingdoms.Tell(march.K, march.Target.X, march.Target.Y);
    }

    /// <summary>Books what an army has gathered until now. An empty mine falls in.</summary>
    internal void Leave(March march)
    {
        var work = march.Notes.GetTree(Mine);
        var (amount, seconds) = (work.GetInt64("amount"), Math.Max(1, march.End - march.Start));
        var gathered = amount * Math.Min(seconds, Now - march.Start) / seconds;
        GatherActions.Load(march, work.GetString("good"), gathered);
        march.Notes.Remove(Mine);
        var kingdom = Kingdoms.Take(march.K);
        // In older worlds the mine may have gone, and something else stands there.
        if (Group<Territories>().At(kingdom, march.Target.X, march.Target.Y) is not { } site || Good(site) != work.GetString("good"))
            return;
        site.Notes.AddInt64(Taken, gathered);
        if (Left(site) <= 0)
            Group<SiteActions>().Fall(kingdom, site, march.Target.X, march.Target.Y);
    }

    /// <summary>Nobody stays in a mine that is pulled down, with what he has gathered by then.</summary>
    internal void SendHome(int k, (int X, int Y) place) => Gatherers(k, place).ToList().ForEach(Marches.SendHome);

    internal static bool DoesGather(March march) => march.Notes.ContainsKey(Mine);

    /// <summary>How much is left in a mine, and who gathers there; with the player's own army, if it is one of these.</summary>
    /// <returns>That army.</returns>
    internal March? Describe(Player player, MapCellData cell, MapResDetail detail)
    {
        if (Group<Territories>().At(Kingdoms.Of(cell.K), cell.X, cell.Y) is not { } site)
            return null;
        var gatherers = Gatherers(cell.K, (cell.X, cell.Y)).ToList();
        detail.MaxNum = $"{Left(site)}";
        detail.MemberNum = gatherers.Count;
        detail.GroupCollectState = (int)GroupCollectState.STATE_NOT_COLLECT;
        detail.CollectMember.AddRange(gatherers.Select(static march => new CollectMember
        {
            CollectNum = march.Notes.GetInt(Mine + ".amount"),
            CollectStartTime = (int)march.Start, CollectEndTime = (int)march.End,
        }));
        if (gatherers.Find(march => march.Owner == player.Id) is not { } own)
            return null;
        detail.GroupCollectState = (int)GroupCollectState.STATE_COLLECT;
        detail.CollectNum = own.Notes.GetInt(Mine + ".amount");
        detail.Uid = player.Key;
        Group<GatherActions>().Describe(own, detail);
        return own;
    }

    internal static long Left(Site site) => site.Row.GetInt64("stock") - site.Notes.GetInt64(Taken);

    /// <summary>It is finished, of the lord's own alliance, and joined to its land.</summary>
    bool IsOpen(Player owner, March march, Site site) => site.State == FlagState.FLAG_STATE_CAN_COLLECT
        && Alliances.Of(owner)?.Id == site.Builder
        && Group<Territories>().IsLandOf(owner, march.K, march.Target.X, march.Target.Y);

    internal IEnumerable<March> Gatherers(int k, (int X, int Y) place) => Marches.Of(MARCH_TP.MARCH_TP_COLLECT)
        .Where(march => DoesGather(march) && march.K == k && march.Target == place);

    static string Good(Site site) => $"{(ResType)(site.Row.GetInt("p_type") - First + 1)}";
}
