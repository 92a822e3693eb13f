namespace Crownmere.Server;

/// <summary>Keeps what follows from everything a player has: his permanent bonuses and his combat power.</summary>
public sealed class Standing(GameServer server)
{
    const int Digits = 6;

    /// <summary>Less than this is no change.</summary>
    const float Rounding = 2e-6f;

    /// <summary>Where a player's notes have the entry of the agenda that reckons his standing anew.</summary>
    const string Next = "next_standing";

    /// <summary>When the clock changes what is being added up.</summary>
    long m_next;

    /// <summary>
    /// Whether the time is still to come at which a bonus begins or ends. Its lord's standing is then reckoned anew, be he away or not.
    /// Whatever <see cref="ActionGroup.AddBuffs"/> takes from the clock asks here.
    /// </summary>
    internal bool IsAhead(long time)
    {
        if (time <= server.Clock.Now)
            return false;
        m_next = Math.Min(m_next, time);
        return true;
    }

    /// <summary>Adds up anew.</summary>
    public void Renew(Player player)
    {
        var buffs = new JsonTree();
        var power = 0L;
        var outer = m_next;
        m_next = long.MaxValue;
        var isWhole = server.Setbacks.ForAll(player, nameof(ActionGroup.AddBuffs), group =>
        {
            group.AddBuffs(player, buffs);
            power += group.Power(player);
        });
        foreach (var boons in player.State.GetTree("time_buff").GetKeys())
            foreach (var boon in player.State.GetSubJsonTreeList("time_buff." + boons))
                IsAhead(boon.GetInt64("endTime"));
        MarchRules.Spread(buffs);
        // While a part of it can't be reckoned, he keeps what he had.
        if (!isWhole && player.State.GetSubJsonTree("update_buff") is { } before)
            (buffs, power) = (before, player.State.GetInt64("lord.sword"));

        foreach (var key in buffs.GetKeys())
            if (buffs[key] is float share)
                buffs[key] = MathF.Round(share, Digits);
        if (!IsSame(buffs, player.State.GetSubJsonTree("update_buff")))
        {
            // What waits for a lord who has just been made is his with all that he is given.
            if (player.Bonuses is not null)
                BookGains(player);
            player.State["update_buff"] = buffs;
        }
        player.State.SetInt64("lord.sword", power);
        server.Setbacks.ForAll(player, nameof(ActionGroup.Adjust), group => group.Adjust(player));
        Await(player, m_next);
        m_next = outer;
    }

    /// <summary>Lets all groups book what has come with the bonuses that a lord has had until now.</summary>
    internal void BookGains(Player player) => server.Setbacks.ForAll(player, nameof(ActionGroup.BookGains), group => group.BookGains(player));

    /// <summary>Has a player's standing reckoned anew at a time. Those whom the server plays need that only when they do something.</summary>
    void Await(Player player, long time)
    {
        if (time == long.MaxValue || !player.HasAccount)
            return;
        // Years that nobody saw fill his fields, whatever bonuses have come and gone in them.
        time = server.Agenda.NextTime(time, 1);
        var (planned, id) = (player.Notes.GetInt64(Next + ".time"), player.Notes.GetString(Next + ".id"));
        if (planned == time && server.Agenda.Has(id))
            return;
        server.Agenda.Cancel(id);
        player.Notes.SetSubJsonTree(Next, JsonTree.Create("time", time, "id", server.Actions.Group<Dues>().AwaitStanding(player, time)));
    }

    /// <summary>Saved fractions come back a little changed, which is no news.</summary>
    static bool IsSame(JsonTree buffs, JsonTree? known) =>
        known?.Count == buffs.Count && buffs.Keys.All(key =>
            MathF.Abs(known.GetFloat(key, float.NaN) - buffs.GetFloat(key)) < Rounding);
}
