namespace Crownmere;

/// <summary>One piece of the lord's equipment: its own id and values, and the row of its kind in the table "item".</summary>
public readonly partial struct LordEquipData(string? idu, string id, JsonTree? equipJt, JsonTree itemCfg)
{
    public string? Idu => idu;

    public string Id => id;

    public JsonTree ItemCfg => itemCfg;

    /// <summary>The piece's own values; none for a kind that the player doesn't have.</summary>
    public JsonTree? EquipJt => equipJt;
}
