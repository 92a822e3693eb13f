/*
 * Keeps in the record Rideview the grade that a lord has reached in the line of mounts, the
 * special mounts he has got by exchange, and the id of the one he rides. The methods inhance and
 * exchange take the payment, write the new mount down, put him on it and call Renew, which stores
 * the strength of the whole stable. Bonuses and power are summed over Own, so a change of the
 * ridden mount by mounts alters neither. Prepare has to run first, since the others read and write
 * fields of that record.
 */
namespace Crownmere.Server;

/// <summary>The lord's stable. All his mounts make him better; he rides one of them, or none.</summary>
[Answers("RideAction")]
public sealed class RideActions(GameServer server) : ActionGroup(server)
{
    const string View = "Rideview", Grade = View + ".grade", On = View + ".on", Special = View + ".special", Worth = View + ".sword";

    JsonTree Normals => Server.Tables["tolvar_mount_FB"].GetSubJsonTree("normal")!;

    JsonTree Specials => Server.Tables["tolvar_mount_FB"].GetSubJsonTree("special")!;

    public override void Prepare(Player player)
    {
        // The record itself comes first, as the other defaults are fields inside it.
        player.Default(View, new JsonTree());
        player.Default(Grade, 0);
        player.Default(On, "");
        player.Default(Special, new JsonTree());
        player.Default(Worth, 0);
    }

    public override void MakeVeteran(Player player)
    {
        // Grade 3 brings the mounts of grades 1 and 2 as well, since Own counts all rows up to it.
        player.State.SetInt(Grade, 3);
        player.State.SetInt($"{Special}.{Specials.Keys.First()}", 1);
        player.State.SetString(On, Find(3).GetString("mount_id"));
    }

    public override void AddBuffs(Player player, JsonTree buffs)
    {
        foreach (var mount in Own(player))
            buffs.AddNumberic(Effects.Sum(Server.Tables["tolvar_mount_effect_FB"].GetSubJsonTree(mount.GetString("mount_id"))));
    }

    public override long Power(Player player) => Own(player).Sum(static mount => mount.GetInt64("sword"));

    public JsonTree? view(Player player, JsonTree request) => player.State.GetSubJsonTree(View);

    /// <summary>Raises the lord's mount by a grade, for what its present one asks. The first one is free of any.</summary>
    public JsonTree? inhance(Player player, JsonTree request) // sic
    {
        var grade = player.State.GetInt(Grade);
        // Looked up before anything is paid, so a lord whose next grade has no row is refused at
        // no cost.
        var next = Find(grade + 1);
        // The price stands in the row of the present grade: going from 3 to 4 pays the "advance"
        // of row 3.
        player.Pay(Find(Math.Max(1, grade)).GetSubJsonTree("advance") ?? throw new Refusal(Refusal.NotEnough));
        player.State.SetInt(Grade, grade + 1);
        player.State.SetString(On, next.GetString("mount_id"));
        Renew(player);
        return JsonTree.Create("grade", grade + 1, "on", next.GetString("mount_id"), "sword", player.State.GetInt(Worth));
    }

    /// <summary>Rides a mount of the line (type 1) or a special one (2), or lets the lord walk (3).</summary>
    public void mounts(Player player, JsonTree request)
    {
        var type = request.Number("type", LookRules.RideNormal, 3);
        var mount = type switch
        {
            LookRules.RideNormal => Find(request.Number("grade", 1, player.State.GetInt(Grade))).GetString("mount_id"),
            LookRules.RideSpecial => request.Id("mount_id"),
            _ => "",
        };
        // A mount of the line is bounded by the lord's grade above, but a special id comes
        // straight from the request, so it must be found among his own.
        if (type == LookRules.RideSpecial && !player.State.HaveOwnValue($"{Special}.{mount}"))
            throw new Refusal(Refusal.BadRequest);
        player.State.SetString(On, mount);
    }

    public JsonTree? exchange(Player player, JsonTree request)
    {
        var id = request.Id("mount_id");
        if (Specials.GetSubJsonTree(id) is not { } mount || player.State.HaveOwnValue($"{Special}.{id}"))
            throw new Refusal(Refusal.BadRequest);
        player.Pay(mount.GetSubJsonTree("exchange") ?? throw new Refusal(Refusal.NotEnough));
        player.State.SetInt($"{Special}.{id}", 1);
        player.State.SetString(On, id);
        Renew(player);
        return JsonTree.Create("sword", player.State.GetInt(Worth));
    }

    void Renew(Player player)
    {
        // Power reads the stable from the state, so callers store the new grade or mount before
        // they come here.
        player.State.SetInt(Worth, (int)Power(player));
        Server.Standing.Renew(player);
    }

    JsonTree Find(int grade) =>
        Normals.Values.OfType<JsonTree>().FirstOrDefault(row => row.GetInt("grade") == grade) ?? throw new Refusal(Refusal.BadRequest);

    /// <summary>
    /// All rows up to the lord's grade, then his special mounts. OfType drops a special id that has
    /// no row in the table.
    /// </summary>
    IEnumerable<JsonTree> Own(Player player) =>
        Normals.Values.OfType<JsonTree>().Where(row => row.GetInt("grade") <= player.State.GetInt(Grade))
            .Concat((player.State.GetSubJsonTree(Special)?.Keys ?? []).Select(Specials.GetSubJsonTree).OfType<JsonTree>());
}
