namespace Crownmere;

/// <remarks>Questions before the lord's clothes and talents change, on which armies that he keeps ready may count.</remarks>
public sealed partial class WorldController
{
    /// <summary>Where the player's data say with what outfit and talents the armies go that he keeps ready.</summary>
    public const string KeptArmies = "formatMarchProfile0";

    static readonly string[] s_kept = [KeptArmies, "formatMarchProfile1"];

    /// <summary>What kept armies call it, which preference spares the player the question, and what he is asked.</summary>
    static readonly Dictionary<string, (string Key, string Silenced, string Question)> s_changes = new()
    {
        ["saveEquip"] = ("e_id", "_save_equip_prefab", "legionOutside1"),
        ["genius"] = ("g_id", "_lordTech_prefab_change", "legionOutside2"),
        ["changeEquip"] = ("e_id", "_equip_prefab_change", "legionOutside3"),
    };

    /// <param name="profileType">"saveEquip", "genius" or "changeEquip".</param>
    /// <param name="profileId">The outfit or talent page that changes; "open" asks everybody who keeps an army or an outfit.</param>
    public void CheckIsOpenMesageBoxByMarchProfile(string profileType, string profileId, UIEventCallback cb) // sic
    {
        var (key, silenced, question) = s_changes[profileType];
        if (profileId == "open" ? KeepsAny() : profileId is not ("" or "0") && IsInKeptArmy(key, profileId))
            UIMgr.instance.AskDaily(Lord.uidk + silenced, Localization.Get(question), () => cb(JsonTree.Empty));
        else
            cb(JsonTree.Empty);
    }

    /// <summary>A newcomer who puts on his first sword has nothing that the question could be about.</summary>
    bool KeepsAny() => s_kept.Append("lord.preset").Any(kept => Player.GetSubJsonTree(kept) is { Count: > 0 });

    bool IsInKeptArmy(string key, string id) => s_kept.Any(kept =>
        Player.GetTree(kept).Values.OfType<string>().Any(army => JsonTree.Parse(army)?.GetString(key) == id));
}
