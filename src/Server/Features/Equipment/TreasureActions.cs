/*
 * Keeps three crystal ids in the player's state, one place per kind, with an empty string for an
 * open place. A crystal is either in this list or among the player's counted items: crystalSet
 * moves it between the two, while crystalCompose works on the counted items alone. AddBuffs and
 * Power read only the list, and crystalSet stores it before it asks for the standing to be
 * renewed.
 */
namespace Crownmere.Server;

/// <summary>The treasury: three places for crystals, one of each kind, which make all armies stronger.</summary>
[Answers("GemAction")]
public sealed class TreasureActions(GameServer server) : ActionGroup(server)
{
    const string Places = "crystal", AllArmies = "29_";

    /// <summary>
    /// The index of a prefix is also the index in the saved list and the key in "crystal_unlock",
    /// so the order matters.
    /// </summary>
    static readonly string[] s_kinds = ["CSL1_", "CSL2_", "CSL3_"];

    JsonTree Crystals => Server.Tables["tolvar_crystal"];

    public override void Prepare(Player player) => player.Default(Places, new List<string> { "", "", "" });

    public override void MakeVeteran(Player player) => player.State[Places] = new List<string> { "CSL1_4", "CSL2_3", "" };

    public override void AddBuffs(Player player, JsonTree buffs)
    {
        foreach (var id in player.State.GetStringList(Places))
            foreach (var effect in Crystals.GetSubJsonTree(id + ".1.effect")?.Keys ?? [])
                buffs.AddFloat(AllArmies + effect, Crystals.GetFloat($"{id}.1.effect.{effect}"));
    }

    public override long Power(Player player) => player.State.GetStringList(Places).Sum(id => Crystals.GetInt64(id + ".1.sword"));

    public JsonTree? crystalView(Player player, JsonTree request) => JsonTree.Create(Places, player.State.GetStringList(Places));

    /// <summary>Sets a crystal into the place of its kind, in exchange for the one there, or takes it out.</summary>
    public JsonTree? crystalSet(Player player, JsonTree request)
    {
        var (operation, id) = (request.Number("op", GemRules.SetIn, GemRules.TakeOut), request.Id("id"));
        var place = Array.FindIndex(s_kinds, id.StartsWith);
        // Works on a copy; the player's state changes only once all checks have passed.
        var set = player.State.GetStringList(Places).ToList();
        // An id of no known kind gives place -1, which must be ruled out before set[place] is
        // read.
        if (place < 0 || !Crystals.ContainsKey(id) || operation == GemRules.TakeOut && set[place] != id
            || CityOf(player).Level(City.Castle) < Server.Tables["crystal_unlock"].GetInt($"{place}"))
            throw new Refusal(Refusal.BadRequest);
        if (operation == GemRules.SetIn && player.Count(id) < 1)
            throw new Refusal(Refusal.NotEnough);
        var changes = new List<JsonTree>();
        // Also serves taking out, where the checks made sure that set[place] is the requested id.
        if (set[place] != "")
            changes.Add(player.Change(set[place], 1));
        if (operation == GemRules.SetIn)
            changes.Add(player.Change(id, -1));
        set[place] = operation == GemRules.SetIn ? id : "";
        player.State[Places] = set;
        Server.Standing.Renew(player);
        return JsonTree.Create(Places, set, "syncItem", changes);
    }

    /// <summary>Fuses crystals: four become one of the next level.</summary>
    public JsonTree? crystalCompose(Player player, JsonTree request)
    {
        var (id, used) = (request.Id("bef"), request.Count("num"));
        var next = GemRules.AtLevel(id, GemRules.LevelOf(id) + 1);
        // The top level has no next row and is refused. Only whole groups pass, so 8 crystals give
        // exactly 2.
        if (!Crystals.ContainsKey(id) || !Crystals.ContainsKey(next) || used % GemRules.Ratio != 0)
            throw new Refusal(Refusal.BadRequest);
        if (player.Count(id) < used)
            throw new Refusal(Refusal.NotEnough);
        return JsonTree.Create("syncItem",
            new List<JsonTree> { player.Change(id, -used), player.Change(next, used / GemRules.Ratio) });
    }
}
