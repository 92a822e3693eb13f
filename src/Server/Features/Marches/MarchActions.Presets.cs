/*
 * Keeps a lord's ready armies in his notes, one tree per id under "presets", and answers each
 * change with all of them, turned round so that every part lists its values by id. Saving or
 * clearing a preset also copies the options of all presets into the player's state through
 * Prepare; renaming touches no options and skips that. heroMarchList starts from the same answer.
 */
namespace Crownmere.Server;

/// <remarks>Armies that lords keep ready.</remarks>
public sealed partial class MarchActions
{
    const string Presets = "presets", Name = "marchProfileName", HeroesOf = "heroMarchProfile", SoldiersOf = "soliderMarchProfile", // sic
        LordOf = "lordMarchProfile", OptionsOf = "formatMarchProfile", KnownOptions = OptionsOf + "0";

    const int LongestName = 16;

    /// <summary>Before a lord changes an outfit or talents, his game asks whether an army that he keeps ready goes with them.</summary>
    public override void Prepare(Player player) => player.State[KnownOptions] = PresetsOf(player)[OptionsOf];

    /// <summary>Keeps an army ready, or forgets it.</summary>
    public JsonTree? setHeroMarchProfile(Player player, JsonTree request)
    {
        // The upper bound grows with the VIP level: a hero_preset of 2 gives the range 1 to 3.
        var id = PresetId(player, request);
        if (request.Number("isClear") > 0)
        {
            player.Notes.Remove($"{Presets}.{id}");
            Prepare(player);
            return PresetsOf(player);
        }
        var heroes = request.Ids("heroList");
        var soldiers = new JsonTree();
        var options = new JsonTree();
        // Checked before anything is written, so a refused request leaves the stored preset as it
        // was.
        if (heroes.Exists(hero => !player.State.HaveOwnValue($"{HeroActions.Roster}.{hero}")))
            throw new Refusal(Refusal.BadRequest);
        var (army, format) = (request.Tree("soliderList"), request.Tree("format")); // sic
        foreach (var kind in army.GetKeys().Where(kind => Server.Tables.Row("soldier", kind).Count > 0))
            soldiers[kind] = army.Number(kind);
        // Only these three keys are kept, whatever else the client sends.
        foreach (var option in (string[])["g_id", "e_id", "f_id"])
            options[option] = format.Number(option);
        // The lord's part holds the hero at "lord.head" only if he is in the list: heroes 3 and 7
        // with head 7 give "7", with head 5 "".
        player.Notes.SetSubJsonTree($"{Presets}.{id}",
            JsonTree.Create(Name, "", HeroesOf, heroes, SoldiersOf, soldiers, OptionsOf, options.ToString(),
            LordOf, heroes.Find(hero => hero == player.State.GetString("lord.head")) ?? ""));
        // Must follow the write, or the state would get the old options.
        Prepare(player);
        return PresetsOf(player);
    }

    public JsonTree? setMarchProfileName(Player player, JsonTree request)
    {
        // The name is set on the stored tree itself, so a preset must exist first.
        var preset = player.Notes.GetSubJsonTree($"{Presets}.{PresetId(player, request)}") ?? throw new Refusal(Refusal.BadRequest);
        preset[Name] = request.Text("name", LongestName);
        return PresetsOf(player);
    }

    /// <summary>One more than the lord's VIP level gives him.</summary>
    int PresetId(Player player, JsonTree request) =>
        request.Number("id", 1,
            1 + Server.Tables["payment_vip_effect"].GetInt($"{player.State.GetInt("user_info.vip_lv")}.vip_effect.hero_preset"));

    /// <summary>The client knows each part of all presets by their numbers.</summary>
    static JsonTree PresetsOf(Player player)
    {
        var shown = new JsonTree();
        foreach (var part in (string[])[Name, HeroesOf, SoldiersOf, LordOf, OptionsOf])
        {
            // Presets 1 and 2 become one tree per part, such as names { 1: a, 2: b }.
            var values = new JsonTree();
            foreach (var (id, preset) in player.Notes.GetTree(Presets).Rows)
                values[id] = preset[part];
            shown[part] = values;
        }
        return shown;
    }
}
