namespace Crownmere;

/// <remarks>
/// Imprints: signs of power on the dragon's scales, one in each of ten positions. They are cast grade by grade, worn, reinforced and
/// smelted again. An imprint is named by its item and its level, "SEAL1_2#5".
/// </remarks>
public sealed partial class DragonController
{
    /// <summary>The feature that opens them.</summary>
    public const string Seals = "SEAL";

    internal const string Worn = Dragon + ".ipt", Stored = Dragon + ".i_bag";
    internal const string Castings = "lair_seal_advance", Reinforcements = "lair_seal_buff";

    const string Cast = Dragon + ".i_lk";

    JsonTree? Store => Player.GetSubJsonTree(Stored);

    /// <summary>The highest grade that was ever cast for a position.</summary>
    public int GetImprintUnlockGrade(int pos) => Player.GetInt($"{Cast}.{pos}");

    /// <summary>The "id" and "lv" of the imprint that a position wears, or of the strongest one in store for it.</summary>
    public JsonTree? GetImprint(int pos)
    {
        if (Player.GetString($"{Worn}.{pos}") is { Length: > 0 } worn)
            return ImprintName.Split(worn) is { } imprint ? JsonTree.Create("id", imprint.Id, "lv", imprint.Level) : null;
        return Entries(Store).Where(entry => entry.GetInt("pos") == pos).MaxBy(static entry => entry.GetInt("lv")) is { } stored
            ? JsonTree.Create("id", stored.GetString("id"), "lv", stored.GetInt("lv")) : null;
    }

    public static bool HasImprintInBag(int curPos, JsonTree? i_bag) =>
        Entries(i_bag).Any(entry => entry.GetInt("pos") == curPos && entry.GetInt("num") > 0);

    /// <summary>Whether the store has something better than what a position wears.</summary>
    public static bool HasAdvancedImprintInBag(string itemId, int lv, int pos, JsonTree? i_bag) =>
        ConfigManager.GetConfig(Castings, itemId) is { Count: > 0 } row && Entries(i_bag).Any(entry =>
            entry.GetInt("pos") == pos && entry.GetInt("num") > 0
            && (entry.GetInt("grade"), entry.GetInt("lv")).CompareTo((row.GetInt("grade"), lv)) > 0);

    /// <summary>The imprint of a grade for a position.</summary>
    public static string? GetImprintId(int pos, int grade) => ConfigManager.GetTable(Castings)
        .FirstOrDefault(row => row.Value is JsonTree imprint && imprint.GetInt("pos") == pos && imprint.GetInt("grade") == grade).Key;

    /// <summary>Grades follow each other, and what is worn must be as strong as it gets before the next one is cast.</summary>
    public bool CanCastingImprint(int pos, JsonTree? cfg)
    {
        if (cfg is null || cfg.GetInt("grade") != GetImprintUnlockGrade(pos) + 1)
            return false;
        var isReady = GetImprint(pos) is { } imprint ? imprint.GetInt("lv") >= TopLevel(imprint.GetString("id")) : cfg.GetInt("grade") == 1;
        return isReady && HasAll(cfg.GetSubJsonTree("need_item"));
    }

    public bool CanCastingAdvancedImprint(int pos, int adGrade) =>
        GetImprintId(pos, adGrade) is { } id && CanCastingImprint(pos, ConfigManager.GetConfig(Castings, id));

    public static bool CanUpgradeImprint(string itemId, int lv) =>
        HasAll(ConfigManager.GetConfig(Reinforcements, $"{itemId}.{lv + 1}.1")?.GetSubJsonTree("need"));

    /// <summary>The highest level of an imprint. One that no table knows can't be cast over.</summary>
    public static int TopLevel(string itemId) =>
        ConfigManager.GetConfig(Reinforcements, itemId) is { Count: > 0 } levels ? levels.Count - 1 : int.MaxValue;

    public void MyImprint(UIEventCallback? cb) => AskForImprints("myImprint", null, info =>
    {
        Player.UpdatePropertySet(new() { [Worn] = info["ipt"], [Cast] = info["i_lk"], [Stored] = info["i_bag"] });
        CheckDragonImprintRed();
        cb?.Invoke(info);
    });

    /// <param name="dress">1 when the position wears an imprint, which the new one replaces.</param>
    public void MakeImprint(string itemId, int dress, UIEventCallback? cb) =>
        AskForImprints("makeImprint", JsonTree.Create("imprint", itemId, "dress", dress), info =>
        {
            Player.UpdatePropertySet(new()
            {
                [Stored] = UpdateSyncImpToBag(info.GetSubJsonTreeList("syncImp")), [Cast] = info["i_lk"], [Worn] = info["ipt"],
            });
            CheckDragonImprintRed();
            cb?.Invoke(info);
            FlowAddItem(info);
        });

    /// <param name="type">1 to put one on, 2 to take it off, 3 to wear another one.</param>
    public void SetImprint(int type, int pos, string id, UIEventCallback? cb) =>
        AskForImprints("setImprint",
            type == 2 ? JsonTree.Create("type", type, "pos", pos) : JsonTree.Create("type", type, "pos", pos, "imprint", id),
            info =>
            {
                StoreWorn(info);
                cb?.Invoke(info);
            });

    /// <param name="id">The imprint at the level that the server knows.</param>
    /// <param name="lv">The level that it shall have.</param>
    public void UpImprint(string id, int pos, int lv, UIEventCallback? cb) =>
        AskForImprints("upImprint", JsonTree.Create("imprint", id, "pos", pos, "lv", lv), info =>
        {
            StoreWorn(info);
            cb?.Invoke(info);
        });

    /// <param name="imprints">How many of each are smelted.</param>
    public void CleanImprint(JsonTree imprints, UIEventCallback? cb) =>
        AskForImprints("cleanImprint", JsonTree.Create("imprints", imprints), info =>
        {
            Player.UpdatePropertySet(new()
            {
                [Stored] = UpdateSyncImpToBag(info.GetSubJsonTreeList("syncImp")), [Cast] = info["i_lk"],
            });
            CheckDragonImprintRed();
            cb?.Invoke(info);
            ZemItemController.FlowAddItem(info.GetSubJsonTreeList("syncItem"));
            UIMgr.instance.ShowMessage("exploit");
        });

    static void AskForImprints(string action, JsonTree? request, UIEventCallback then) =>
        Ask("DragonAction." + action, request, then);

    void StoreWorn(JsonTree info)
    {
        var changes = new JsonTree { [Worn] = info["ipt"], [Stored] = UpdateSyncImpToBag(info.GetSubJsonTreeList("syncImp")) };
        if (info.ContainsKey("total_sword"))
            changes["lord.sword"] = info.GetInt64("total_sword");
        Player.UpdatePropertySet(changes);
        CheckDragonImprintRed();
    }

    /// <summary>The store with the new numbers of what has changed in it.</summary>
    JsonTree UpdateSyncImpToBag(List<JsonTree> syncImp)
    {
        var store = Store ?? new JsonTree();
        foreach (var news in syncImp)
        {
            var key = $"{news.GetString("id")}#{news.GetInt("lv")}";
            if (!store.ContainsKey(key))
                store[key] = JsonTree.Create("id", news.GetString("id"), "grade", news.GetInt("grade"), "lv", news.GetInt("lv"),
                    "pos", news.GetInt("pos"), "num", news.GetInt("num"));
            else if (news.GetInt("num") < 1)
                store.Remove(key);
            else
                store.GetSubJsonTree(key)!["num"] = news.GetInt("num");
        }
        return store;
    }

    /// <summary>Lets what was cast fly to the bag.</summary>
    static void FlowAddItem(JsonTree info)
    {
        var gains = new JsonTree();
        foreach (var (list, id) in (ReadOnlySpan<(string, string)>)[("syncItem", "itemId"), ("syncImp", "id")])
            foreach (var gain in info.GetSubJsonTreeList(list).Where(static entry => entry.GetInt("diff") > 0))
                gains.AddInt(gain.GetString(id), gain.GetInt("diff"));
        if (info.ContainsKey("syncImp") && !gains.IsEmpty())
            UITaskReward.ShowGetRewardsFlowToTopLeft(gains, title: "dragonSignCastSu");
    }

    static IEnumerable<JsonTree> Entries(JsonTree? store) => (store ?? JsonTree.Empty).Values.OfType<JsonTree>();

    static bool HasAll(JsonTree? need) =>
        need is { Count: > 0 } && Bag.HasAll(need);
}
