namespace Crownmere;

/// <remarks>Mirrors in the player's data what the server has done with his equipment.</remarks>
public sealed partial class EquipController
{
    public void SetEquipOnData(int site, string equipIdu, LordEquipData on, JsonTree equip) => PutOn(s_general, site, equipIdu, on, equip);

    public void SetAncientEquipOnData(int site, string equipIdu, LordEquipData on, JsonTree equip) =>
        PutOn(s_ancient, site, equipIdu, on, equip);

    public void SetEquipOffData(int site) => Player.UpdatePropertySet(new() { [$"lord.{s_general.Worn}.{site}"] = null });

    public void SetAncientEquipOffData(int site) => Player.UpdatePropertySet(new() { [$"lord.{s_ancient.Worn}.{site}"] = null });

    /// <param name="equips">Pieces by their own ids. What is no piece removes one.</param>
    public void AddEquipsToEquipBagData(JsonTree? equips)
    {
        var changes = new JsonTree();
        foreach (var (idu, piece) in equips ?? JsonTree.Empty)
            changes[$"lord.{Stored}.{idu}"] = piece as JsonTree;
        Player.UpdatePropertySet(changes);
    }

    public void SetEquipToEquipBagData(string equipIdu, JsonTree? equip) =>
        Player.UpdatePropertySet(new() { [$"lord.{Stored}.{equipIdu}"] = equip });

    public void RemoveEquipFromEquipBagData(string equipIdu) => SetEquipToEquipBagData(equipIdu, null);

    /// <summary>Puts a piece on; the one before goes back to the bag with all that it has.</summary>
    void PutOn(Outfit outfit, int site, string equipIdu, LordEquipData on, JsonTree equip)
    {
        equip.SetString("eq_idu", equipIdu);
        var changes = new JsonTree { [$"lord.{outfit.Worn}.{site}"] = equip };
        if (on.EquipJt?.Clone() is { } before)
        {
            before.Remove("eq_idu");
            changes[$"lord.{Stored}.{on.Idu}"] = before;
        }
        Player.UpdatePropertySet(changes);
    }
}
