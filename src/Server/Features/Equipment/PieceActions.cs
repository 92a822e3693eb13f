namespace Crownmere.Server;

/// <summary>
/// What the lord wears: two sets of six pieces, and one bag for the rest of both. A worn piece knows its own id ("eq_idu"); in the bag
/// it is kept under that.
/// </summary>
[Answers("LordAction")]
public sealed class PieceActions(GameServer server) : ActionGroup(server)
{
    const string AncientWorn = "lord.ancient_equip_on", LastId = "last_piece";
    const string Heirloom = "EQ2_1";
    internal const string LordTooYoung = "msg_code_102", AtSmith = "msg_Forging_cant_wear";

    /// <summary>Where the lord wears something: each set and what it is called in requests.</summary>
    static readonly (string Place, int Type)[] s_sets = [(GearRules.Worn, GearRules.General), (AncientWorn, GearRules.Ancient)];

    public override void Prepare(Player player)
    {
        player.Default(GearRules.Worn, new JsonTree());
        player.Default(AncientWorn, new JsonTree());
        if (player.State.GetSubJsonTree(GearRules.Stored) is not null)
            return;
        player.Default(GearRules.Stored, new JsonTree());
        Give(player, Heirloom);
    }

    /// <summary>He wears good things, and better ones wait in his bag.</summary>
    public override void MakeVeteran(Player player)
    {
        for (var place = 1; place <= GearRules.Places; place++)
        {
            PutOn(player, Give(player, $"EQ{place}_{3 + place % 3}", place * 2));
            if (place != 6)
                PutOn(player, Give(player, $"AEQ{place}_{(place == 4 ? 6 : 1 + place % 3)}"));
            Give(player, $"HEQ{place}_{2 + place % 4}", place);
            Give(player, $"MEQ{place}_{1 + place % 5}");
        }
        player.State.SetInt(AncientWorn + ".4.slv", 3);
        player.State.SetSubJsonTree(AncientWorn + ".4.inct", Group<RefineActions>().Example());
        Group<GemActions>().Adorn(player);
        OutfitActions.Keep(player, 1);
        player.State.SetInt("lord.quickEquipId", 1);
        player.State.SetString("lord.equip_name.1", Group<Languages>().Say(Group<Languages>().Of(player), "page_war"));
        Give(player, "EQ1_5");
        Give(player, "AEQ6_2");
        Give(player, "AEQ2_4");
        Give(player, "AEQ4_2");
    }

    public override void AddBuffs(Player player, JsonTree buffs)
    {
        foreach (var piece in Clothes(player))
            GearRules.AddPiece(Server.Tables, piece, buffs);
    }

    public override long Power(Player player) => Clothes(player)
        .Sum(piece => (long)(Made(piece.GetString("id")).GetInt64("sword") * GearRules.Strength(Server.Tables, piece)));

    public JsonTree? setLordEquip(Player player, JsonTree request)
    {
        var idu = request.Id("equip_idu");
        var piece = player.State.GetSubJsonTree($"{GearRules.Stored}.{idu}") ?? throw new Refusal(Refusal.BadRequest);
        if (Group<ForgeActions>().IsWorkingOn(player, idu))
            throw new Refusal(AtSmith);
        if (player.State.GetInt("lord.lv") < Kind(piece.GetString("id")).GetInt("effect.need_lordlv"))
            throw new Refusal(LordTooYoung);
        PutOn(player, idu);
        return Standing(player);
    }

    public JsonTree? offLordEquip(Player player, JsonTree request)
    {
        var (place, type) =
            (request.Number("position", 1, GearRules.Places), request.Number("eq_type", GearRules.General, GearRules.Ancient));
        var worn = $"{s_sets.First(set => set.Type == type).Place}.{place}";
        if (player.State.GetSubJsonTree(worn) is null)
            throw new Refusal(Refusal.BadRequest);
        TakeOff(player, worn);
        return Standing(player);
    }

    [Command("<piece>: gives everybody a piece of equipment, such as EQ1_3, to find at the next log-in")]
    public string piece(string arguments)
    {
        if (!Server.Tables["lord_eq_advance"].ContainsKey(arguments))
            return $"There is no piece {arguments}";
        foreach (var player in Server.Players.TakePresent())
            Give(player, arguments);
        return "";
    }

    /// <summary>Puts a new piece into the lord's bag and gives its own id.</summary>
    internal string Give(Player player, string id, int strength = 0)
    {
        player.Notes.AddInt(LastId, 1);
        var idu = $"P{player.Notes.GetInt(LastId)}";
        var piece = JsonTree.Create("id", id);
        if (strength > 0)
            piece["lv"] = strength;
        player.State.SetSubJsonTree($"{GearRules.Stored}.{idu}", piece);
        return idu;
    }

    /// <summary>How many ordinary pieces the lord wears, or has in all, whose kind has at least so much of a value.</summary>
    internal int Number(Player player, bool inAll, string value, int least) => player.State.GetSubJsonTreeList(GearRules.Worn)
        .Concat(inAll ? player.State.GetSubJsonTreeList(GearRules.Stored) : [])
        .Count(piece => Kind(piece.GetString("id")).GetInt(value) >= least);

    /// <summary>The grade of the finest piece that he has.</summary>
    internal int BestGrade(Player player) =>
        All(player).Select(piece => Made(piece.GetString("id")).GetInt("grade")).DefaultIfEmpty().Max();

    /// <summary>Takes a piece out of the lord's bag for good.</summary>
    internal static JsonTree Take(Player player, string idu)
    {
        var piece = player.State.GetSubJsonTree($"{GearRules.Stored}.{idu}") ?? throw new Refusal(Refusal.BadRequest);
        player.State.Remove($"{GearRules.Stored}.{idu}");
        return piece;
    }

    /// <summary>Puts what is worn at a place back into the bag.</summary>
    internal static void TakeOff(Player player, string worn)
    {
        var piece = player.State.GetSubJsonTree(worn)!;
        player.State.Remove(worn);
        player.State.SetSubJsonTree($"{GearRules.Stored}.{piece.GetString("eq_idu")}", piece);
    }

    /// <summary>Puts a piece of the bag on; what was there goes back.</summary>
    internal void PutOn(Player player, string idu)
    {
        var piece = Take(player, idu);
        var id = piece.GetString("id");
        var worn = Made(id).GetInt("type") == GearRules.Ancient ? AncientWorn : GearRules.Worn;
        var place = $"{worn}.{Kind(id).GetInt("effect.site")}";
        if (player.State.GetSubJsonTree(place) is { } before)
        {
            player.State.SetSubJsonTree($"{GearRules.Stored}.{before.GetString("eq_idu")}", before);
            before.Remove("eq_idu");
        }
        piece["eq_idu"] = idu;
        player.State.SetSubJsonTree(place, piece);
    }

    /// <summary>The lord's power after a change of clothes. The client moves the piece itself.</summary>
    JsonTree Standing(Player player)
    {
        Server.Standing.Renew(player);
        return JsonTree.Create("lord_sword", player.State.GetInt64("lord.sword"));
    }

    /// <summary>A piece of the lord, worn or not.</summary>
    internal static JsonTree Find(Player player, string idu) => player.State.GetSubJsonTree($"{GearRules.Stored}.{idu}")
        ?? Clothes(player).FirstOrDefault(piece => piece.GetString("eq_idu") == idu) ?? throw new Refusal(Refusal.BadRequest);

    /// <summary>All that a lord has, worn or not.</summary>
    internal static IEnumerable<JsonTree> All(Player player) => Clothes(player).Concat(player.State.GetSubJsonTreeList(GearRules.Stored));

    static IEnumerable<JsonTree> Clothes(Player player) => s_sets.SelectMany(set => player.State.GetSubJsonTreeList(set.Place));

    JsonTree Kind(string id) => Server.Tables["item"].GetSubJsonTree(id)!;

    JsonTree Made(string id) => Server.Tables["lord_eq_advance"].GetSubJsonTree(id)!;
}
