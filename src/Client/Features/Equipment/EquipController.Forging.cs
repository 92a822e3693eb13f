namespace Crownmere;

/// <remarks>What the smith works on. A piece lies in the bag already while he makes it.</remarks>
public sealed partial class EquipController
{
    /// <summary>Names the smith's work where others name a building.</summary>
    internal const string ForgeWork = "forging";

    const int ShownApart = 2;

    /// <summary>What the smith makes: a first piece, or the next of its line out of one that the lord has.</summary>
    const int NewPiece = 1, NextOfLine = 2;

    List<int>? _ShowInB22SpecialKinds;

    /// <summary>The lines that have their own place in the forge.</summary>
    public List<int> ShowInB22SpecialKinds => _ShowInB22SpecialKinds ??= GetEquipKindIdsByShow(ShownApart);

    public static List<int> GetEquipKindIdsByShow(int show) => GetEquipKindIds((_, row) => row.GetInt("show") == show);

    public static List<int> GetEquipKindIds(Func<int, JsonTree, bool>? check = null) =>
        [.. ConfigManager.GetTable("lord_eq")
            .Where(row => row.Value is JsonTree line && check?.Invoke(int.Parse(row.Key), line) != false)
            .Select(static row => int.Parse(row.Key))];

    /// <summary>What is known of a line of equipment.</summary>
    public static JsonTree KindRow(ELordEquipKind kind) => ConfigManager.GetRow("lord_eq", $"{(int)kind}");

    /// <summary>The forge's record; empty when there is none.</summary>
    public static JsonTree GetB22BuildData() => City.GetBuildById(EnumBuildName.Blacksmith) ?? new();

    /// <summary>Whole seconds of the smith's work in the player's forge.</summary>
    public static int GetRealForgeTime(int config_time) => ForgeRules.Seconds(config_time,
        ZemCityController.GetBuildingCfg(EnumBuildName.Blacksmith, City.GetBuildLv(EnumBuildName.Blacksmith)) ?? JsonTree.Empty,
        Buffs.GetTotalBuffValue("10_forging_time"));

    /// <summary>Whether the smith is at work.</summary>
    /// <param name="equip">The piece that he makes.</param>
    public bool GetBuildForgingData(out LordEquipData equip) => GetBuildForgingData(out equip, out _, out _, out _);

    /// <param name="equip">The piece that he makes.</param>
    /// <param name="sec">How long it still takes.</param>
    /// <param name="end_time">When it is done.</param>
    /// <param name="count_time">How long it takes in all.</param>
    public bool GetBuildForgingData(out LordEquipData equip, out int sec, out int end_time, out int count_time)
    {
        var forge = GetB22BuildData();
        (equip, sec, end_time, count_time) = (default, 0, forge.GetInt("eq_f_t"), 0);
        if (end_time <= Now)
            return false;
        var idu = forge.GetString("eq_f_idu");
        var piece = GetEquipByIduInBag(idu);
        (equip, sec) = (new(idu, piece.Id, piece.EquipJt, piece.ItemCfg), end_time - Now);
        count_time = GetRealForgeTime(equip.AdvanceConfig.GetInt("forging_time"));
        return true;
    }

    /// <summary>Lets the smith make the first piece of a line.</summary>
    /// <param name="type"><see cref="WithGold"/> or <see cref="WithDiamonds"/>.</param>
    public void EquipForging(int type, string id, UIEventCallback? cb, bool show_message)
    {
        if (!CheckEquipCanUpgrade(id, out var refusal, type, false, false))
        {
            if (show_message)
                UIMgr.instance.ShowMessage(refusal);
            return;
        }
        Ask("ItemAction.equipForging", JsonTree.Create("type", type, "eq_id", id), (error, info) =>
        {
            if (IsRefused(error, info))
                return;
            if (type == WithDiamonds && show_message)
                UIMgr.instance.ShowMessage("word_ForgingDone");
            SetEquipForgeDataToBuild(NewPiece, info.GetString("eq_idu"), id, info.GetInt("end_time"));
            cb?.Invoke(info);
        });
    }

    /// <summary>Notes what the smith has begun.</summary>
    /// <param name="type"><see cref="NewPiece"/> or <see cref="NextOfLine"/>.</param>
    public void SetEquipForgeDataToBuild(int type, string eq_idu, string id, int end_time)
    {
        var changes = new JsonTree { [At("eq_f_idu")] = eq_idu, [At("eq_f_t")] = end_time > Now ? end_time : 0 };
        if (type == NextOfLine)
            changes[$"lord.{Stored}.{eq_idu}.id"] = GetLordEquipInCfg(id).NextLvEquipId;
        else
            changes[$"lord.{Stored}.{eq_idu}"] = JsonTree.Create("id", id);
        Player.UpdatePropertySet(changes);
        WatchForge("");
    }

    /// <summary>Notes when the smith will be done.</summary>
    public void SetEquipForgeTimeToBuild(int end_time)
    {
        Player.UpdatePropertySet(new() { [At("eq_f_t")] = end_time > Now ? end_time : 0 });
        WatchForge("word_ForgingDone");
    }

    /// <summary>Offers what makes the smith faster.</summary>
    public void SpeedBtnOnClick(UIEventCallback? cb, bool show_message)
    {
        if (GetBuildForgingData(out _, out _, out var end, out var total))
            UIUseSpeedItem.Show((int)enItemType.FORGE_SPEED, end, total, ForgeWork, item => UseSpeedItemForForging(item.GetString("itemId"),
                item.GetInt("use_num"), cb, (int)enItemType.FORGE_SPEED, ForgeWork, show_message), null, false, true);
    }

    public void UseSpeedItemForForging(string itemId, int use_num, UIEventCallback? cb, int type, string obj, bool show_message) =>
        Bag.UseSpeedItems(itemId, use_num, obj, info =>
        {
            var end = info.GetInt("extra.endTime");
            if (show_message && Now >= end)
                UIMgr.instance.ShowMessage("word_ForgingDone");
            SetEquipForgeTimeToBuild(end);
            cb?.Invoke(info);
        }, type);

    /// <summary>Whether the lord has a piece already (1), or a better one of its line (2).</summary>
    public int CheckCanEquipForging(string id)
    {
        if (AdvanceRow(id) is not { } row)
            return 0;
        var line = GetEquipByPos(id, row.GetInt("pos"), row.GetInt("type"));
        var best = line.Skip(line.IndexOf(id)).LastOrDefault(HasEquip);
        return best is null ? 0 : best == id ? 1 : 2;
    }

    /// <summary>Whether the smith has refused. He says until when he is busy, should the player's clock not know.</summary>
    bool IsRefused(string error, JsonTree reply)
    {
        if (error == StillBusy && GetB22BuildData().GetString("eq_f_idu") != "")
            SetEquipForgeTimeToBuild(reply.GetInt("info.end_time"));
        return error != HttpController.Ok;
    }

    /// <summary>Ends the work in the player's data when its time has come.</summary>
    /// <param name="message">What he is told then; may be empty.</param>
    void WatchForge(string message) => TimerMgr.instance.SetEndTimeTimer(this, "Forging", GetB22BuildData().GetInt("eq_f_t"), () =>
    {
        if (message != "")
            UIMgr.instance.ShowMessage(message);
        Player.UpdatePropertySet(new() { [At("eq_f_t")] = 0 });
    });

    static string At(string field) => $"maincity.building_list.{City.GetBuildIduById(EnumBuildName.Blacksmith)}.{field}";
}
