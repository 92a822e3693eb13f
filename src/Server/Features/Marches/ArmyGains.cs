namespace Crownmere.Server;

/// <summary>
/// What makes an army better than plain soldiers: its lord's bonuses, and what it alone has more or less than he, as by the talents and the
/// outfit that were chosen for it.
/// </summary>
/// <param name="lord">Whose army it is.</param>
/// <param name="own">What it alone has; null for nothing.</param>
public sealed class ArmyGains(Player lord, JsonTree? own = null)
{
    public Player Lord => lord;

    /// <summary>The pages of talents and outfits that were chosen for it; 0 for those that its lord uses himself.</summary>
    public (int Talents, int Outfit) Pages { get; private init; }

    /// <summary>A bonus of the army, as a fraction.</summary>
    public float Gain(string key, long now) => lord.Buff(key, now) + (own?.GetFloat(key) ?? 0);

    /// <summary>Those of an army that its lord makes up. Refuses talents that he doesn't have.</summary>
    /// <param name="formation">His choice, by the fields of REQ_MARCH_OUT.</param>
    internal static ArmyGains Choose(GameServer server, Player lord, JsonTree formation)
    {
        var pages = (formation.Number("geniusPageId"), formation.Number("equipPageId"));
        return Of(lord, pages, Change(server, lord, pages));
    }

    /// <summary>Those of an army on its way: it keeps what it set out with, whatever its lord has learnt and wears by now.</summary>
    internal static ArmyGains Of(GameServer server, March march)
    {
        var lord = server.Players.Find(march.Owner)!;
        if (march.Kit is not { } kit)
            return Of(lord, march.Pages, march.Pages == default ? new() : Change(server, lord, march.Pages));
        var (own, now) = (new JsonTree(), Kit(server, lord));
        foreach (var key in kit.Keys.Union(now.Keys))
            own[key] = kit.GetDouble(key) - now.GetDouble(key);
        return Of(lord, march.Pages, own);
    }

    static ArmyGains Of(Player lord, (int Talents, int Outfit) pages, JsonTree own)
    {
        MarchRules.Spread(own);
        return new(lord, own) { Pages = pages };
    }

    /// <summary>An army that sets out takes them along.</summary>
    internal void Pack(GameServer server, March march)
    {
        var kit = Kit(server, lord);
        kit.AddNumberic(Change(server, lord, Pages));
        (march.Pages, march.Kit) = (Pages, kit);
    }

    /// <summary>What other talents and another outfit give more or less than those that a lord uses himself.</summary>
    static JsonTree Change(GameServer server, Player lord, (int Talents, int Outfit) pages)
    {
        var change = new JsonTree();
        if (pages.Talents > 0)
            server.Actions.Group<LordTalentActions>().AddChange(lord, pages.Talents, change);
        change.AddNumberic(GearRules.Change(server.Tables, lord.State, pages.Outfit, server.Clock.Now));
        return change;
    }

    /// <summary>What a lord's own talents and clothes do for his armies.</summary>
    static JsonTree Kit(GameServer server, Player lord)
    {
        var (actions, bonuses) = (server.Actions, new JsonTree());
        foreach (var group in (ReadOnlySpan<ActionGroup>)
            [actions.Group<LordTalentActions>(), actions.Group<PieceActions>(), actions.Group<GemActions>()])
            group.AddBuffs(lord, bonuses);
        return bonuses;
    }
}
