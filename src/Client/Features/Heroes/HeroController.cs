using System.Collections;

namespace Crownmere;

/// <summary>The player's heroes: who is with him, how they grow and how strong they are. The server keeps their records.</summary>
public sealed partial class HeroController : XActorBehaviour, IEnumerable<JsonTree>
{
    const string Roster = "heroView.had";

    /// <summary>The heroes seen last; 0 until there are any.</summary>
    int m_curHeroCount;

    /// <summary>All heroes of the player, by their id.</summary>
    public JsonTree ownHero => Player.GetSubJsonTree(Roster) ?? new();

    public int ownHerosCount => ownHero.Count;

    public int hero_count => ownHerosCount;

    public override void OnStart()
    {
        InitIndex();
        Player.SetPropertyChangeEventListener(Roster, this, UpdateOwnHeros);
        UpdateOwnHeros(XEvent.Empty);
        WatchForRedDots();
    }

    /// <summary>Tells of a change in the number of heroes.</summary>
    public void UpdateOwnHeros(XEvent e)
    {
        var (before, now) = (m_curHeroCount, ownHerosCount);
        m_curHeroCount = now;
        if (before != 0 && before != now)
            gameObject.FireEvent("hero_count_change");
    }

    /// <summary>A hero's values, worked out from his record and the tables; none when the player lacks him.</summary>
    public JsonTree? GetHeroByID(string heroID) => GetHeroServerDataByID(heroID) is { } record ? GetHeroProp(record) : null;

    /// <summary>A hero's record as the server keeps it.</summary>
    public JsonTree? GetHeroServerDataByID(string heroID) => ownHero.GetSubJsonTree(heroID);

    /// <summary>A hero as the table has him.</summary>
    public static JsonTree GetMasterHeroByID(JsonTree hero, string rideID) => new() { prototype = HeroRow(hero.GetString("id")) };

    public bool IsOwnHero(string heroID) => ownHero.ContainsKey(heroID);

    public bool IsOwnHeroByUID(string heroUID) => ownHero.IsSubJsonTree(heroUID);

    /// <summary>The values of all heroes that suit.</summary>
    public List<JsonTree> GetOwnHeros(Predicate<JsonTree>? pred)
    {
        List<JsonTree> heroes = [];
        foreach (var id in ownHero.GetKeysArray())
        {
            if (GetHeroByID(id) is not { } hero)
                GlobalManager.LogError($"hero {id}is Null");
            else if (pred?.Invoke(hero) ?? false)
                heroes.Add(hero);
        }
        return heroes;
    }

    /// <summary>Whether a hero's blows are magic.</summary>
    public static bool HasWits(JsonTree hero) => hero.GetInt("hero_type") == 2;

    public List<JsonTree> GetHeroByType(int type) => GetOwnHeros(hero => hero.GetInt("hero_type") == type);

    public List<JsonTree> GetHeroBySoldierType(int soldier_type) => GetOwnHeros(hero => hero.GetInt("soldier_type") == soldier_type);

    /// <summary>All heroes that there are in the game so far, as rows of the table "object".</summary>
    public static List<JsonTree> GetAllHeros(Predicate<JsonTree> pred) =>
    [
        .. ConfigManager.GetTable("object").Select(static row => row.Value).OfType<JsonTree>().Where(row =>
            row.GetString("type") == "hero" && row.GetBool("main_actor") && IsHeroOpen(row.GetString("id")) && pred(row)),
    ];

    public static bool IsHeroOpen(string hero_id) => ConfigManager.GetConfig("hero_open", hero_id)?.GetBool("open") ?? true;

    /// <summary>The hero whom a kind of soul stone belongs to.</summary>
    public static JsonTree? GetHeroCfgByStoneId(string stone_id)
    {
        foreach (var (id, value) in ConfigManager.GetTable("hero"))
        {
            if (value is not JsonTree row || row.GetString("type") != "hero" || row.GetString("soulstone") != stone_id)
                continue;
            var hero = row.Clone();
            hero["id"] = id;
            return hero;
        }
        return null;
    }

    public JsonTree? GetHeroByStoneId(string stone_id) =>
        GetHeroCfgByStoneId(stone_id) is { } row ? GetHeroByID(row.GetString("id")) : null;

    /// <summary>Whether an item is the soulstone of a hero who has come and needs no more of them.</summary>
    public bool HasAllStones(string item) =>
        GetHeroByStoneId(item) is { } hero && Soulstones.IsFull(Tables, hero, Bag.GetItemCount(item));

    /// <summary>The records of all heroes.</summary>
    public IEnumerator<JsonTree> GetEnumerator() => ownHero.Select(static hero => hero.Value).OfType<JsonTree>().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    static JsonTree HeroRow(string id) => ConfigManager.GetRow("hero", id);
}

public static partial class Game
{
    public static HeroController Heroes => GlobalManager.main_actor.GetHeroController();
}

public static partial class GameObjectComponentEx
{
    public static HeroController GetHeroController(this GameObject go) => go.GetComponent<HeroController>()!;
}
