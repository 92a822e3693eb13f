namespace Crownmere;

/// <summary>The treasury: a place for a crystal of each of three kinds. Four of a level can be fused into one of the next.</summary>
public sealed class TreasureController : XActorBehaviour
{
    const string Places = "crystal";

    /// <summary>The kinds of crystals, in the order of their places.</summary>
    static readonly string[] s_kinds = ["CSL1", "CSL2", "CSL3"];

    /// <summary>The crystals that are set; "" for an empty place.</summary>
    public List<string> Crystals => Player.GetStringList(Places) is { Count: > 0 } crystals ? crystals : ["", "", ""];

    public override void OnStart()
    {
        foreach (var path in (ReadOnlySpan<string>)[Places, "bagView.item_list", "maincity.building_list"])
            Player.SetPropertyChangeEventListenerNextFrameOnce(path, nameof(CheckCrystalRedPotint), this, _ => CheckCrystalRedPotint());
        CrystalView(null);
    }

    /// <summary>The castle level that opens a place.</summary>
    public static int GetUnLockLv(int slot) => ConfigManager.GetTable("crystal_unlock").GetInt($"{slot}");

    public static int GetCrystalMaxLv(int slot) => slot < 0 || slot >= s_kinds.Length ? GemRules.HighestLevel
        : ConfigManager.GetTable("tolvar_crystal").GetKeys()
            .Where(id => id.StartsWith(s_kinds[slot] + "_", StringComparison.Ordinal))
            .Select(GemRules.LevelOf).DefaultIfEmpty().Max();

    /// <summary>The crystals of the bag that fit into a place, the best first.</summary>
    public static List<JsonTree> Held(int slot) => [.. (slot switch
    {
        0 => Items.GetJusticeCyrstalList(),
        1 => Items.GetBraveCyrstalList(),
        _ => Items.GetVeneryCystalList(),
    }).OrderByDescending(static crystal => crystal.GetInt("sort"))];

    public static bool CanFuse(JsonTree crystal, int slot) =>
        crystal.GetInt("count") >= GemRules.Ratio && GemRules.LevelOf(crystal.GetString("id")) < GetCrystalMaxLv(slot);

    public void CrystalView(UIEventCallback? cb) => Send("GemAction.crystalView", null, cb);

    public void CrystalSet(string id, UIEventCallback? cb) =>
        Send("GemAction.crystalSet", JsonTree.Create("op", GemRules.SetIn, "id", id), cb);

    public void CrystalUnSet(string id, UIEventCallback? cb) =>
        Send("GemAction.crystalSet", JsonTree.Create("op", GemRules.TakeOut, "id", id), cb);

    /// <param name="num">How many are used up.</param>
    public static void CrystalCompose(int num, string id, UIEventCallback? cb) =>
        Ask("GemAction.crystalCompose", JsonTree.Create("num", num, "bef", id), cb);

    /// <summary>Red dots of the places that can have a better crystal, and one for crystals that can be fused.</summary>
    public void CheckCrystalRedPotint() // sic
    {
        var canFuse = false;
        for (var slot = 0; slot < s_kinds.Length; slot++)
        {
            var held = City.castleLevel < GetUnLockLv(slot) ? [] : Held(slot);
            var current = slot;
            canFuse |= held.Exists(crystal => CanFuse(crystal, current));
            var set = ZemItemController.GetItemCfg(Crystals.ElementAtOrDefault(slot))?.GetInt("sort") ?? -1;
            Guide.SetHandleState($"{Places}.{slot}", held.Count > 0 && held[0].GetInt("sort") > set);
        }
        Guide.SetHandleState(Places + ".canCompound", canFuse);
    }

    void Send(string action, JsonTree? request, UIEventCallback? cb) => Ask(action, request, info =>
    {
        UpdateCrystalData(info.GetStringList(Places));
        cb?.Invoke(info);
    });

    void UpdateCrystalData(List<string> crystal) =>
        Player.UpdatePropertySet(new() { [Places] = crystal.Count > 0 ? crystal : ["", "", ""] });
}

public static partial class Game
{
    public static TreasureController Treasury => GlobalManager.main_actor.GetComponent<TreasureController>()!;
}
