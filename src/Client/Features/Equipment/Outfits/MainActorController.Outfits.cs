/*
 * Saves, puts on and renames the lord's outfits through server requests. Each answer is written
 * into the player's "lord." properties before the caller's callback runs, so the callback already
 * sees the new state.
 */
namespace Crownmere;

/// <remarks>The outfits that the lord keeps ready.</remarks>
public sealed partial class MainActorController
{
    /// <summary>What an outfit changes in the lord's record.</summary>
    static readonly string[] s_outfit =
        ["sword", "lord_sword", "buff_info", "lord_buff", "update_buff", "quickEquipId", "equip_on", "equip_bag"];

    /// <summary>Keeps what the lord wears now as an outfit.</summary>
    public void SaveQuickEquip(int qk_id, UIEventCallback? cb) => Ask("LordAction.saveQuickEquip", JsonTree.Create("qk_id", qk_id), info =>
    {
        Player.UpdatePropertySet(new() { ["lord.preset"] = info.GetSubJsonTree("preset") });
        Guide.SetHandleState("lord.quickEquip", false);
        cb?.Invoke(info);
    });

    /// <summary>Puts an outfit on.</summary>
    public void QuickEquip(int qk_id, UIEventCallback? cb) => Ask("LordAction.quickEquip", JsonTree.Create("qk_id", qk_id), info =>
    {
        var changes = new JsonTree();
        // Copies just the fields that the answer contains, for example "buff_info" to
        // "lord.buff_info"; the others keep their values. They are gathered first and set in one
        // update.
        foreach (var name in s_outfit)
            if (info.ContainsKey(name))
                changes["lord." + name] = info[name];
        // An answer without such fields causes no update and no redraw, but the callback still
        // runs.
        if (!changes.IsEmpty())
        {
            Player.UpdatePropertySet(changes);
            UIMgr.instance.OnEvent("LordInfoUI", "UpdateViewByLord");
        }
        cb?.Invoke(info);
    });

    public void EquipRename(int qk_id, string name, UIEventCallback? cb) =>
        Ask("LordAction.equipRename", JsonTree.Create("name", name, "qk_id", qk_id), info =>
        {
            // Stores the name from the answer, not the one that was asked for.
            Player.SetString($"lord.equip_name.{qk_id}", info.GetString("name"), false);
            cb?.Invoke(info);
        });
}
