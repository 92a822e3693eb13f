namespace Crownmere;

/// <remarks>The materials of the forge. Four of a kind make one of the next, and one falls into four.</remarks>
public sealed partial class EquipController
{
    List<string>? m_ancientEqMateialList; // sic

    /// <summary>What only ancient pieces are made of.</summary>
    public List<string> AncientEqMateialList =>
        m_ancientEqMateialList ??= [.. ConfigManager.GetTable("lord_eq_advance") // sic
        .Values.OfType<JsonTree>().Where(static row => row.GetInt("type") == GearRules.Ancient)
        .SelectMany(static row => row.GetSubJsonTree("need_item")?.Keys ?? []).Distinct()];

    /// <summary>A material with all that it is made of and all that it becomes, from the simplest on.</summary>
    public static List<string> GetItemIds(string itemId)
    {
        List<string> chain = [itemId];
        while (Material(chain[0]).GetString("pre_eq_id") is { Length: > 0 } below)
            chain.Insert(0, below);
        while (Material(chain[^1]).GetString("next_eq_id") is { Length: > 0 } above)
            chain.Add(above);
        return chain;
    }

    public static int GetMateialCanSyncOrSplit(string id) => GetMateialCanSyncOrSplit(id, out _, out _); // sic

    /// <summary>What can be done with a material: 1 make the next of it, 2 split it, 3 both, 0 neither.</summary>
    public static int GetMateialCanSyncOrSplit(string id, out string next_eq_id, out string pre_eq_id)
    {
        var row = Material(id);
        if (id != "" && row.IsEmpty())
            GlobalManager.LogException(new KeyNotFoundException("mateial not found, mateial_id:" + id));
        (next_eq_id, pre_eq_id) = (row.GetString("next_eq_id"), row.GetString("pre_eq_id"));
        return (next_eq_id == "" ? 0 : 1) + (pre_eq_id == "" ? 0 : 2);
    }

    /// <summary>Whether so many of a material make one of the next.</summary>
    public static bool CheckMateialCanSync(string item, long count) => // sic
        count >= ForgeMaterials.Ratio && GetMateialCanSyncOrSplit(item) != 2;

    /// <summary>How many of a material can be made.</summary>
    /// <param name="isSyntheticMaxNum">From all that lies below it, not from the next lower one alone.</param>
    public static int GetCanSyntheticMaterialNums(string itemId, bool isSyntheticMaxNum)
    {
        var chain = GetItemIds(itemId);
        var place = chain.IndexOf(itemId);
        var worth = chain.Take(place).Skip(isSyntheticMaxNum ? 0 : place - 1).Sum(static id => Bag.GetItemCount64(id) * Worth(id));
        return place < 1 ? 0 : (int)(worth / Worth(itemId));
    }

    /// <summary>What would be used up for some of a material.</summary>
    /// <param name="skipZero">Leaves out what there is nothing of.</param>
    public static JsonTree SyntheticNeedMaterial(string itemId, int num, bool skipZero)
    {
        var used = ForgeMaterials.Used(Tables, Bag.GetItemCount64, itemId, num, out _);
        foreach (var id in used.GetKeysArray())
            if (skipZero && used.GetInt64(id) == 0)
                used.Remove(id);
        return used;
    }

    /// <summary>Makes some of a material from lower ones.</summary>
    public void ItemCompose(string item_id, int item_num, UIEventCallback? cb, bool show_message)
    {
        UIMgr.instance.PlaySound("sound/compose_5");
        Change("ItemAction.lordItemCompose", item_id, item_num, show_message, info =>
        {
            if (!GlobalManager.IS_NEW_MAP)
                Bag.RemoveItemData(Material(item_id).GetString("pre_eq_id"), item_num * ForgeMaterials.Ratio);
            cb?.Invoke(info);
        });
    }

    /// <summary>Splits some of a material.</summary>
    public void ItemDecompose(string item_id, int item_num, UIEventCallback? cb, bool show_message) =>
        Change("ItemAction.lordItemDecompose", item_id, item_num, show_message, info =>
        {
            Bag.RemoveItemData(item_id, item_num);
            cb?.Invoke(info);
        });

    public void CheckLordEquipMateialRedPoint() // sic
    {
        var ready = Bag.GetBagItemIdsByType(enItemType.LORD_EQ_MATERIAL, static id => CheckMateialCanSync(id, Bag.GetItemCount64(id)));
        Guide.SetHandleState("B22.ancientMateial", ready.Exists(AncientEqMateialList.Contains));
        Guide.SetHandleState("B22.mateial", ready.Exists(id => !AncientEqMateialList.Contains(id)));
    }

    static void Change(string action, string item_id, int item_num, bool show_message, UIEventCallback then)
    {
        if (item_num > 0)
            Ask(action, JsonTree.Create("item_id", item_id, "item_num", item_num), then);
        else if (show_message)
            UIMgr.instance.ShowMessage("Maincity_135");
    }

    static JsonTree Material(string id) => ConfigManager.GetRow("lord_eq_material", id);

    /// <summary>What a material is worth in those of the first level.</summary>
    static long Worth(string id) => (long)Math.Pow(ForgeMaterials.Ratio, Material(id).GetInt("quality") - 1);
}
