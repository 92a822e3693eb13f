namespace Crownmere.Server;

/// <summary>Gems, which make armies stronger once they are set into what the lord wears.</summary>
[Answers("GemAction")]
public sealed class GemActions(GameServer server) : ActionGroup(server)
{
    /// <summary>Where a veteran's gear has no empty socket, and shines.</summary>
    const string Brilliant = "2";

    JsonTree Gems => Server.Tables["tolvar_gem"];

    public override void AddBuffs(Player player, JsonTree buffs)
    {
        foreach (var piece in player.State.GetSubJsonTreeList(GearRules.Worn))
            GearRules.AddGems(Server.Tables, piece, buffs);
    }

    public override long Power(Player player) =>
        player.State.GetSubJsonTreeList(GearRules.Worn).SelectMany(GearRules.GemsIn).Sum(gem => Gems.GetInt64(gem + ".1.sword"));

    /// <summary>
    /// Makes gems of a higher level. The request tells how many to use up for the next level ("gemBefNum"), or how many to make of
    /// which level.
    /// </summary>
    public JsonTree? gemCompose(Player player, JsonTree request)
    {
        var gem = request.Id("gemBef");
        var level = GemRules.LevelOf(gem);
        var (target, made) = request.ContainsKey("gemAftLv")
            ? (request.Number("gemAftLv", level + 1, GemRules.HighestLevel), request.Count("gemAftNum"))
            : (level + 1, request.Count("gemBefNum") / GemRules.Ratio);
        var (next, used) = (GemRules.AtLevel(gem, target), made * GemRules.Price(target - level));
        if (!Gems.ContainsKey(gem) || !Gems.ContainsKey(next) || made < 1 || request.Number("gemBefNum") % GemRules.Ratio != 0)
            throw new Refusal(Refusal.BadRequest);
        if (player.Count(gem) < used)
            throw new Refusal(Refusal.NotEnough);
        player.Change(gem, -used);
        player.Change(next, made);
        return JsonTree.Create("gemAft", JsonTree.Create(next, made));
    }

    /// <summary>Sets a gem into a socket or takes it out; without a socket all come out.</summary>
    public void gemSet(Player player, JsonTree request)
    {
        var (type, socket) = (request.Number("type", GemRules.SetIn, GemRules.TakeOut), request.Number("position", 0, GemRules.Sockets));
        var piece = PieceActions.Find(player, request.Id("equip_idu"));
        var gem = request.OptionalId("gem");
        var place = $"gem.{socket}";
        if (type == GemRules.SetIn)
        {
            if (socket == 0 || piece.GetString(place) != "" || !Gems.ContainsKey(gem) || !IsOpen(piece, socket))
                throw new Refusal(Refusal.BadRequest);
            if (player.Count(gem) < 1)
                throw new Refusal(Refusal.NotEnough);
            player.Change(gem, -1);
            piece.SetString(place, gem);
        }
        else if (socket == 0)
        {
            foreach (var one in GearRules.GemsIn(piece))
                player.Change(one, 1);
            piece["gem"] = new JsonTree();
        }
        else
        {
            if (gem == "" || piece.GetString(place) != gem)
                throw new Refusal(Refusal.BadRequest);
            player.Change(gem, 1);
            piece.Remove(place);
        }
        Server.Standing.Renew(player);
    }

    /// <summary>Gives all that a lord wears some gems.</summary>
    internal void Adorn(Player player)
    {
        foreach (var (place, worn) in player.State.GetSubJsonTree(GearRules.Worn)!)
            for (var socket = 1; socket <= GemRules.Sockets; socket++)
                if (worn is JsonTree piece && (place == Brilliant || (int.Parse(place) + socket) % 4 != 0) && IsOpen(piece, socket))
                    piece.SetString($"gem.{socket}", $"GEM{1 + (int.Parse(place) + socket) % 5}_{2 + socket}");
    }

    /// <summary>
    /// Puts the gems back into the bag whose sockets have closed with a piece's strength. The client forgets them itself.
    /// </summary>
    internal List<JsonTree> Loosen(Player player, JsonTree piece)
    {
        var changes = new List<JsonTree>();
        for (var socket = 1; socket <= GemRules.Sockets; socket++)
            if (piece.GetString($"gem.{socket}") is { Length: > 0 } gem && !IsOpen(piece, socket))
            {
                piece.Remove($"gem.{socket}");
                changes.Add(player.Change(gem, 1));
            }
        return changes;
    }

    bool IsOpen(JsonTree piece, int socket) => GemRules.IsOpen(Server.Tables, piece, socket);
}
