using ZemPb3;

namespace Crownmere.Server;

/// <summary>An army that has left its city.</summary>
public sealed class March : Record
{
    /// <summary>The id of the lord whose army it is.</summary>
    public string Owner => State.GetString("owner");

    public MARCH_TP Kind => (MARCH_TP)State.GetInt("kind");

    /// <summary>It comes as an enemy, if only to look around.</summary>
    public bool IsHostile => IsScout || Kind is MARCH_TP.MARCH_TP_ATK_PLAYER or MARCH_TP.MARCH_TP_MASS_PUBLISH;

    public bool IsScout => Kind == MARCH_TP.MARCH_TP_SCOUT;

    /// <summary>It goes to a lair, or with a rally that does. Nobody breaks a truce there.</summary>
    public bool IsForLair => State.GetInt("mapTp") == (int)MAP_TP.BOSS;

    public MarchTo Phase => (MarchTo)State.GetInt("phase");

    /// <summary>When it left its city for the first time.</summary>
    public long Since => State.GetInt64("since");

    /// <summary>When its present phase began.</summary>
    public long Start => State.GetInt64("start");

    /// <summary>When its present phase ends.</summary>
    public long End => State.GetInt64("end");

    public int K => State.GetInt("k");

    /// <summary>Its way from the city to the target.</summary>
    public List<(int X, int Y)> Path
    {
        get => State.GetSubJsonTreeList("path").ConvertAll(static cell => (cell.GetInt("x"), cell.GetInt("y")));
        set => State.SetSubJsonTreeList("path", value.ConvertAll(static cell => JsonTree.Create("x", cell.X, "y", cell.Y)));
    }

    public (int X, int Y) Target => Path[^1];

    /// <summary>Those who can fight, by their ids.</summary>
    public JsonTree Soldiers => State.GetSubJsonTree("soldiers")!;

    /// <summary>The wounded whom it brings home.</summary>
    public JsonTree Wounded => State.GetSubJsonTree("wounded")!;

    public List<string> Heroes => State.GetStringList("heroes");

    /// <summary>How its soldiers stand; 0 as at home.</summary>
    public int Formation => State.GetInt("formation");

    /// <summary>The rally that it belongs to: the id of its leader's march.</summary>
    public string Rally => State.GetString("massId");

    /// <summary>It hasn't left its city yet.</summary>
    public bool IsWaiting => State.GetBool("waits");

    /// <summary>It marches with a rally, whose leader decides for all.</summary>
    public bool IsBound => State.GetBool("bound");

    /// <summary>Its soldiers aren't from its city, and don't come home.</summary>
    public bool IsLent => State.GetBool("lent");

    public bool HasLord => State.GetInt("lord") != 0;

    /// <summary>The picture that it carries, if any.</summary>
    public string Emoji
    {
        get => State.GetString("emoji");
        set => State["emoji"] = value;
    }

    /// <summary>Those who fight with it for pay, by their ids. They are in nobody's books, and carry nothing away.</summary>
    public JsonTree Hired
    {
        get => State.GetTree("hired");
        set => State["hired"] = value;
    }

    /// <summary>The pages of talents and outfits that were chosen for it; 0 for those that its lord uses himself.</summary>
    public (int Talents, int Outfit) Pages
    {
        get => (State.GetInt("talents"), State.GetInt("outfit"));
        set => (State["talents"], State["outfit"]) = value;
    }

    /// <summary>
    /// What its lord's talents and clothes gave it when it set out; null for those that he doesn't dress, and for the armies of old saves.
    /// </summary>
    public JsonTree? Kit
    {
        get => State.GetSubJsonTree("kit");
        set => State["kit"] = value;
    }

    /// <summary>What it brings home.</summary>
    public JsonTree Goods => State.GetSubJsonTree("goods")!;

    /// <summary>The class that receives it where it goes, an <see cref="ITarget"/>.</summary>
    public string Receiver => State.GetString("target");

    /// <summary>Notes where it goes, as its lord's list names it.</summary>
    public void GoTo(MapCellData cell, ITarget receiver)
    {
        foreach (var (key, value) in JsonTree.Create("target", receiver.GetType().Name, "mapTp", cell.Tp, "mapInfoId", NameOf(cell),
            "lv", cell.Lv, "buildId", cell.Info.BuildId))
            State[key] = value;
    }

    /// <summary>It goes where the others of its rally go.</summary>
    public void GoWith(March leader)
    {
        foreach (var key in (ReadOnlySpan<string>)["target", "mapTp", "mapInfoId", "lv", "buildId", "dstName"])
            State[key] = leader.State.GetString(key);
        // Its own lord is not whom they visit.
        State.Remove("dstUid");
    }

    /// <summary>Whether a cell still holds what it was sent to.</summary>
    public bool IsFor(MapCellData cell) => (cell.Tp, NameOf(cell)) == (State.GetInt("mapTp"), State.GetString("mapInfoId"));

    /// <summary>Great beasts have a row each, by which they are called.</summary>
    static string NameOf(MapCellData cell) => cell.Info.NpcId > 0 ? $"{cell.Info.NpcId}" : cell.Info.Id;
}
