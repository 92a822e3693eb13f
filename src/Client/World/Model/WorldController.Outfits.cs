namespace Crownmere;

/// <remarks>Questions before the lord's clothes and talents change, on which armies that he keeps ready may count.</remarks>
public sealed partial class WorldController
{
    /// <summary>What kept armies call it, which preference spares the player the question, and what he is asked.</summary>
    static readonly Dictionary<string, (string Key, string Silenced, string Question)> s_changes = new()
    {
        ["saveEquip"] = ("e_id", "_save_equip_prefab", "legionOutside1"),
        ["genius"] = ("g_id", "_lordTech_prefab_change", "legionOutside2"),
        ["changeEquip"] = ("e_id", "_equip_prefab_change", "legionOutside3"),
    };

    /// <param name="profileType">"saveEquip", "genius" or "changeEquip".</param>
    /// <param name="profileId">The outfit or talent page that changes; "open" asks whatever the kept armies use.</param>
    public void CheckIsOpenMesageBoxByMarchProfile(string profileType, string profileId, UIEventCallback cb) // sic
    {
        var (key, silenced, question) = s_changes[profileType];
        if (profileId == "open" || profileId is not ("" or "0") && IsInKeptArmy(key, profileId))
            UIMgr.instance.AskDaily(Lord.uidk + silenced, Localization.Get(question), () => cb(JsonTree.Empty));
        else
            cb(JsonTree.Empty);
    }

    bool IsInKeptArmy(string key, string id) => new[] { "formatMarchProfile0", "formatMarchProfile1" }.Any(kept =>
        (Player.GetSubJsonTree(kept) ?? JsonTree.Empty).Values.OfType<string>().Any(army => JsonTree.Parse(army)?.GetString(key) == id));
}
