namespace Crownmere.Server;

/// <summary>The altar: a captive who is executed is an offering, which strengthens the army for a time.</summary>
[Answers("BuildingAction")]
public sealed class AltarActions(GameServer server) : ActionGroup(server)
{
    const string Offering = "offering";
    const int BurnSeconds = Span.Day;

    /// <summary>The altar's values and the bonuses that they are for a whole army.</summary>
    static readonly (string Value, string Bonus)[] s_blessings =
        [("atk_p", "29_atk_a"), ("def_a", "29_def_a"), ("hp", "29_hp"), ("spd_march", "10_spd_march")];

    /// <summary>When the present offering was made, and until when it burns.</summary>
    public JsonTree? altarView(Player player, JsonTree request) =>
        player.Notes.GetSubJsonTree(Offering) ?? JsonTree.Create("startTime", 0, "endTime", 0);

    /// <summary>What is offered while another offering still burns lets that burn longer.</summary>
    internal void Offer(Player player)
    {
        var city = CityOf(player);
        var level = city.LevelOf(EnumBuildName.Altar);
        if (level <= 0)
            return;
        var present = player.Notes.GetTree(Offering);
        var (start, end) = present.GetInt64("endTime") > Now ? (present.GetInt64("startTime"), present.GetInt64("endTime")) : (Now, Now);
        end += (long)(BurnSeconds * (1 + player.Buff("10_bless_time", Now)));
        player.Notes[Offering] = JsonTree.Create("startTime", start, "endTime", end);
        foreach (var (value, bonus) in s_blessings)
            Group<CastleActions>().Strengthen(player, EnumBuildName.Altar, bonus,
                city.Row(EnumBuildName.Altar, level).GetDouble("effect." + value), end);
    }
}
