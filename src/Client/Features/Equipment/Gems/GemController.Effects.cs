namespace Crownmere;

/// <remarks>What gems are and do, by their ids.</remarks>
public sealed partial class GemController
{
    public static int GetLvById(string id) => GemRules.LevelOf(id);

    public static string GetNextLvId(string id) => GemRules.AtLevel(id, GetLvById(id) + 1);

    public static JsonTree GetGemEffect(string id) => GetGemEffect(Row(id));

    public static JsonTree GetGemEffect(JsonTree? gemCfg) => Effects.Sum(gemCfg);

    /// <summary>What a gem's table knows of it: "1.lv", "1.type" and "1.target_f", whom it helps.</summary>
    internal static JsonTree? Row(string id) => id == "" ? null : ConfigManager.GetConfig("tolvar_gem", id);

    /// <summary>A line for each thing that a gem does, on rows with the labels "NameLbl" and "ValueLbl".</summary>
    internal static void ShowEffects(XList list, string id)
    {
        var effects = GetGemEffect(id);
        list.Fill(effects.Keys, (row, key) =>
        {
            row.GetWidget<Label>("NameLbl").SetText(Localization.Get("buff_name_" + key));
            row.GetWidget<Label>("ValueLbl").SetText(PropertyFormatMgr.FormatPropValue(key, effects.GetFloat(key)));
        });
    }

    /// <summary>Shows the sockets of a piece, each of them named by its number.</summary>
    internal static void ShowSockets(GameObject sockets, LordEquipData piece)
    {
        var hasGems = Held().Count > 0;
        foreach (var place in sockets.Children)
        {
            var isOpen = EquipController.CheckEquipGemIsUnlock(piece, int.Parse(place.Name));
            var gem = piece.GemData.GetString(place.Name);
            place.GetElement("lock").SetActive(!isOpen);
            place.GetElement("add").SetActive(isOpen && gem == "");
            place.GetElement("add").SetPossible(hasGems);
            place.GetElement("icon").SetActive(isOpen && gem != "");
            if (gem != "")
                place.GetWidget<Sprite>("icon").SetSpriteName(gem);
        }
    }

    /// <summary>Forgets the gems whose sockets have closed. The server has put them into the bag.</summary>
    internal static void ForgetLoose(LordEquipData piece)
    {
        foreach (var socket in piece.GemData.GetKeysArray())
            if (!EquipController.CheckEquipGemIsUnlock(piece, int.Parse(socket)))
                Gems.GemTakeOffData(socket, "", piece.Idu!);
    }

    /// <summary>Gems of the bag with a count, the highest first.</summary>
    internal static List<string> Held(Predicate<string>? select = null) =>
        [.. Bag.GetBagItemIdsByType(enItemType.GEM, select).OrderByDescending(GetLvById)];

    /// <summary>Whether there are enough of a gem for one of the next level.</summary>
    internal static bool CanCompose(string id) => Bag.GetItemCount(id) >= GemRules.Ratio && GetLvById(id) is > 0 and < GEM_MAX_LV;
}
