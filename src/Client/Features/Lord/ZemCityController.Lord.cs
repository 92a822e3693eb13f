/*
 * Sends the lord's requests to the server and brings the player's local data into line with the
 * replies. Name checks only hand the reply to the caller. Changes go through Ask, whose handler
 * updates the local data first and then calls cb, so cb already finds the new values. The
 * equipment counts read the lord's local data and send no request.
 */
namespace Crownmere;

/// <remarks>The lord's names, stamina and equipment.</remarks>
public sealed partial class ZemCityController
{
    /// <summary>Asks whether a lord may have a name.</summary>
    public void CheckLordName(string name, UIEventCallback? cb) =>
        CheckName("LordAction.checkName", JsonTree.Create("name", name, "type", 1), cb);

    /// <summary>
    /// Shares its action with CheckLordName; only type, 2 instead of 1, tells the two apart.
    /// </summary>
    public void CheckPlayerName(string name, UIEventCallback? cb) =>
        CheckName("LordAction.checkName", JsonTree.Create("name", name, "type", 2), cb);

    public void CheckChildName(string name, UIEventCallback? cb) =>
        CheckName("OffspringAction.checkName", JsonTree.Create("name", name), cb);

    public void ChangeLordName(string name, UIEventCallback? cb) => ChangeName("LordAction.changeName", "lord.name", name, cb);

    public void ChangeLordNickName(string name, UIEventCallback? cb) => ChangeName("LordAction.changeNickName", "lord.nickName", name, cb);

    public void SetSex(int sex, UIEventCallback? cb) => Ask("LordAction.setSex", JsonTree.Create("sex", sex), info =>
    {
        Player.SetInt("lord.sex", sex, true);
        cb?.Invoke(info);
    });

    /// <summary>Uses stamina items of the bag (type 0), or buys one and uses it (type 1).</summary>
    public void AddLordStamina(string item_id, int type, int item_num, bool isBuy, UIEventCallback? cb) =>
        Ask("LordAction.addLordStamina", JsonTree.Create("item_id", item_id, "type", type, "item_num", item_num, "isBuy", isBuy), info =>
        {
            Bag.RemoveItemData(item_id, item_num);
            // These values are taken from the reply, not added up here; without "re_st" in it, the
            // present time is used.
            Player.UpdatePropertySet(new()
            {
                ["stamina"] = info.GetInt("stamina"),
                ["re_st"] = info.GetInt("re_st", Now),
                ["user_info.p_i_l"] = info.GetInt("p_i_l"),
                ["user_info.p_i_num"] = info.GetInt("p_i_num"),
            });
            cb?.Invoke(info);
        });

    /// <summary>
    /// n is the gain and not the new total, so calling this twice for one gain counts it twice.
    /// </summary>
    public void AddLordExpData(int n) => Set("lord.exp", Player.GetInt("lord.exp") + n);

    /// <summary>Worn equipment for lords of at least a level.</summary>
    public int GetLordEquipNumByLv(int lv) => CountEquipment("equip_on", "effect.need_lordlv", lv);

    /// <summary>Worn equipment of at least a quality.</summary>
    public int GetLordEquipNumByQuality(int quality) => CountEquipment("equip_on", "quality", quality);

    /// <summary>Equipment of at least a quality, worn or in the bag.</summary>
    public int GetAllLordEquipNumByQuality(int quality) =>
        GetLordEquipNumByQuality(quality) + CountEquipment("equip_bag", "quality", quality);

    static void CheckName(string action, JsonTree request, UIEventCallback? cb) =>
        ZemBridge.instance.Request(action, request, (_, _, _, info) => cb?.Invoke(info), showLoading: false);

    /// <summary>
    /// path is where the name stands in the local data; it is written only once the reply handler
    /// runs.
    /// </summary>
    void ChangeName(string action, string path, string name, UIEventCallback? cb) => Ask(action, JsonTree.Create("name", name), info =>
    {
        Set(path, name);
        cb?.Invoke(info);
    });

    /// <summary>
    /// A missing lord or place counts as 0. A piece without a config row yields null, and null
    /// &gt;= least is false, so it is left out even when least is 0. Qualities 2, 4 and 5 with
    /// least 4 give 2.
    /// </summary>
    int CountEquipment(string place, string column, int least) => (lord?.GetSubJsonTree(place) ?? JsonTree.Empty).Values.OfType<JsonTree>()
        .Count(piece => ZemItemController.GetItemCfg(piece.GetString("id"))?.GetInt(column) >= least);
}
