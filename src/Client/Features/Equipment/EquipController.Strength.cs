namespace Crownmere;

/// <remarks>Making a piece stronger, level by level: what it costs, how likely it is, and how far it goes.</remarks>
public sealed partial class EquipController
{
    public const string ForgingStone = "FS5";

    static JsonTree Levels => ConfigManager.GetTable("lord_eq_str");

    public static int GetDuanZaoShiNum() => Bag.GetItemCount(ForgingStone);

    /// <summary>The forging stones for a number of levels.</summary>
    public static int NeedDuanZaoShiNum(int startLv, int targetLv) => Enumerable.Range(startLv, Math.Max(0, targetLv - startLv + 1))
        .Sum(static level => Levels.GetInt($"{level}.need.{ForgingStone}"));

    public static long GoldFor(int startLv, int targetLv) => Enumerable.Range(startLv, Math.Max(0, targetLv - startLv + 1))
        .Sum(static level => Levels.GetInt64($"{level}.need.G"));

    /// <summary>Whether the player has what it takes to a level. He is told what is missing.</summary>
    public static bool CheckDuanZaoShiEnough(LordEquipData curEquip, int targetLv)
    {
        var need = StrengthRules.Price(Tables, curEquip.eq_lv, targetLv);
        foreach (var id in need.Keys.Where(id => (id == "G" ? Lord.gold : Bag.GetItemCount64(id)) < need.GetInt64(id)))
        {
            if (id == ForgingStone)
                OfferStones("equipmentUpDesc4", "VIP_tips7");
            else
                UIMgr.instance.ShowMessage(Localization.Get("boss_tips4", Localization.Get("item_name_" + id)));
            return false;
        }
        return true;
    }

    /// <param name="targetLv">0 for one attempt at the next level.</param>
    /// <param name="luckyStoneId">Improves the chance; may be empty.</param>
    public static void StrengthEquip(LordEquipData equip, int targetLv, string luckyStoneId, UIEventCallback? cb)
    {
        var request = JsonTree.Create("equip_idu", equip.Idu);
        if (targetLv > 0)
            request["lv"] = targetLv;
        if (luckyStoneId != "")
            request["item_id"] = luckyStoneId;
        Ask("LordAction.equipLvUp", request, cb);
    }

    /// <summary>Lets two pieces change their strength.</summary>
    public static void SetEqLvChange(LordEquipData from, LordEquipData to, UIEventCallback? cb) =>
        Ask("LordAction.setEqLvChange", JsonTree.Create("from_idu", from.Idu, "to_idu", to.Idu), info =>
        {
            UIMgr.instance.ShowMessage("changeEqiOk");
            StrengthRules.Exchange(from.EquipJt!, to.EquipJt!);
            GemController.ForgetLoose(from);
            GemController.ForgetLoose(to);
            // Gems whose sockets have closed are in the bag now.
            ZemItemController.FlowAddItem(info.GetSubJsonTreeList("syncItem"));
            cb?.Invoke(info);
        });

    /// <summary>Whether the player may go several levels at once.</summary>
    public static bool IsUnlockOneKeyStrengthen(bool showTip)
    {
        var levels = ConfigManager.GetTable("payment_vip_effect");
        var isOpen = IsOpen(Lord.vip_level);
        if (!isOpen && showTip)
            UIMgr.instance.ShowMessage(Localization.Get("word_activationVip", Enumerable.Range(0, levels.Count).FirstOrDefault(IsOpen)));
        return isOpen;

        bool IsOpen(int vip) => levels.GetInt($"{vip}.vip_effect.unlock_eq") > 0;
    }

    /// <summary>The highest level for now: it grows with the castle and with the kingdom's age.</summary>
    public static int MaxEquipLv() => StrengthRules.Highest(Tables, Servers.GetServerOpenDays(Lord.k), City.castleLevel);

    public static int MaxOneKeyLv() => MaxEquipLv();

    public static bool IsMaxLv(LordEquipData equip_data) => equip_data.eq_lv >= MaxEquipLv();

    /// <summary>The chance of reaching a level from the piece's own.</summary>
    public static float GetStrengthenSuccessFate(LordEquipData equip_data, int lv) =>
        !Levels.ContainsKey($"{lv}") ? 0 : equip_data.eq_bl >= BlessingsFor(equip_data.eq_lv) ? 1 : Levels.GetFloat($"{lv}.odds");

    /// <summary>The blessings that make an attempt at a level succeed.</summary>
    public static int BlessingsFor(int lv) => StrengthRules.Blessings(Tables, lv);

    public static float GetStrengthenBuffValue(int eq_lv) => Levels.GetFloat($"{eq_lv}.add");

    public static float GetStrengthenBuffAddValue(int eq_lv) => GetStrengthenBuffValue(eq_lv) - GetStrengthenBuffValue(eq_lv - 1);

    public static EquipTypeEnum GetEquipTypeEnum(string equip_id) =>
        CheckIsAncientEq(equip_id) ? EquipTypeEnum.Ancient : EquipTypeEnum.General;

    /// <summary>The level below which a piece doesn't fall; -1 when none is known.</summary>
    public static int GetSafeLv(int eqLv) => Levels.GetSubJsonTree($"{Math.Max(1, eqLv)}") is { } row
        && Servers.GetServerOpenDays(Lord.k) >= row.GetInt("openday")
        ? StrengthRules.Safe(Tables, Math.Max(1, eqLv), Lord.vip_level) : -1;

    /// <summary>The next level that will be safe; -1 when there is none.</summary>
    public static int GetNextSafeLv(int eqLv)
    {
        var (level, last) = (Math.Max(1, eqLv), MaxEquipLv());
        var safe = StrengthRules.Safe(Tables, level, Lord.vip_level);
        return Enumerable.Range(level + 1, Math.Max(0, last - level)).Select(static next => Levels.GetInt($"{next}.fail"))
            .FirstOrDefault(fail => fail > safe, -1);
    }

    /// <summary>Says that the forge lacks something, with the way to where it is sold.</summary>
    internal static void OfferStones(string text, string closed) =>
        UIMgr.instance.ShowOKCancelMessageBox(text, () => UIStoredValueNew.Show("forge", closed));
}
