namespace Crownmere;

/// <summary>The lord's mounts: one line of them that he raises grade by grade, and special ones that he trades for. He rides one.</summary>
public sealed class ZemMountController : XActorBehaviour
{
    const string Mounts = "Rideview", On = Mounts + ".on", Power = Mounts + ".sword";
    const string NormalDot = "lord.mount.normal", SpecialDot = "lord.mount.special";
    const int Dismount = 3;

    /// <summary>The model of the mount that the lord rides; empty for none.</summary>
    public static string mountResPath { get; private set; } = "";

    static JsonTree Table => ConfigManager.GetTable("tolvar_mount_FB");

    public override void OnStart()
    {
        Player.SetPropertyChangeEventListener(Mounts, this, OnMounts);
        Player.SetPropertyChangeEventListener("bagView.item_list", this, OnItems);
        UpdateResPath();
        UpdateRedPoints();
    }

    /// <summary>All mounts of a kind, "normal" or "special", by their keys.</summary>
    public static List<(string Key, JsonTree Row)> Rows(string kind) =>
        [.. Table.GetTree(kind).Rows];

    public static string GetMountResPath(string on_id) => Find(on_id)?.GetString("res_path") ?? "";

    public void GetMountView(UIEventCallback? cb) => Ask("RideAction.view", null, info =>
    {
        Player.UpdatePropertySet(new() { [Mounts] = info.Clone() });
        cb?.Invoke(info);
    });

    /// <summary>Raises the lord's mount by a grade.</summary>
    public void UpgradeNormalMount(UIEventCallback? cb) => Ask("RideAction.inhance", null, info => // sic
    {
        Player.UpdatePropertySet(new()
        {
            [Mounts + ".grade"] = info.GetInt("grade"), [On] = info.GetString("on"), [Power] = info.GetInt("sword"),
        });
        cb?.Invoke(info);
    });

    /// <param name="grade">The grade of a normal mount.</param>
    /// <param name="type">1 rides a normal mount, 2 a special one, 3 lets the lord walk.</param>
    public void UpgradeMountOn(string mount_id, string grade, int type, UIEventCallback? cb) => Ask("RideAction.mounts", type switch
    {
        1 => JsonTree.Create("grade", grade, "type", type),
        2 => JsonTree.Create("mount_id", mount_id, "type", type),
        _ => JsonTree.Create("type", type),
    }, info =>
    {
        Player.UpdatePropertySet(new() { [On] = type == Dismount ? "" : mount_id });
        cb?.Invoke(info);
    });

    /// <summary>Trades for a special mount, which the lord rides at once.</summary>
    /// <param name="cb">Gets all mounts anew.</param>
    public void ExchangeSpecialMount(string mount_id, UIEventCallback? cb) =>
        Ask("RideAction.exchange", JsonTree.Create("mount_id", mount_id), info =>
        {
            Player.UpdatePropertySet(new() { [On] = mount_id, [Power] = info.GetInt("sword") });
            if (cb is not null)
                GetMountView(cb);
        });

    /// <summary>What all mounts of the line give together, up to a grade.</summary>
    public static JsonTree GetNormalMountCp(int grade) =>
        Sum(Rows("normal").Where(mount => mount.Row.GetInt("grade") <= grade).Select(static mount => mount.Row.GetString("mount_id")));

    public static JsonTree GetSpecialMountCp(string mountId) => Sum([mountId]);

    static JsonTree Sum(IEnumerable<string> mounts)
    {
        var sum = new JsonTree();
        foreach (var mount in mounts)
            sum.AddNumberic(Effects.Sum(ConfigManager.GetConfig("tolvar_mount_effect_FB", mount)));
        return sum;
    }

    static JsonTree? Find(string id) =>
        Rows("normal").Concat(Rows("special")).LastOrDefault(mount => mount.Row.GetString("mount_id") == id).Row;

    void OnMounts(XEvent e)
    {
        UpdateRedPoints();
        UpdateResPath();
    }

    void OnItems(XEvent e) => UpdateRedPoints();

    void UpdateResPath()
    {
        var (old, on) = (mountResPath, Player.GetString(On));
        mountResPath = on == "" ? "" : GetMountResPath(on);
        if (mountResPath != "" || on == "" && old != "")
            PlayerEvents.FireEvent("update_ride_resPath");
    }

    /// <summary>Dots on the next grade and on special mounts whose price is in the bag.</summary>
    void UpdateRedPoints()
    {
        if (Player.GetSubJsonTree(Mounts) is not { } own)
            return;
        var (grade, line) = (own.GetInt("grade"), Rows("normal"));
        foreach (var (_, row) in line)
            Guide.SetHandleState($"{NormalDot}.{row.GetInt("grade")}",
                row.GetInt("grade") == grade
                && row.GetSubJsonTree("advance") is { Count: > 0 } price && Bag.HasAll(price)
                && line.Exists(next => next.Row.GetInt("grade") == grade + 1));
        foreach (var (_, row) in Rows("special"))
            Guide.SetHandleState($"{SpecialDot}.{row.GetString("grade")}",
                !own.HaveOwnValue("special." + row.GetString("grade")) && Bag.HasAll(row.GetSubJsonTree("exchange")));
    }
}

public static partial class Game
{
    public static ZemMountController Stable => GlobalManager.main_actor.GetComponent<ZemMountController>()!;
}
