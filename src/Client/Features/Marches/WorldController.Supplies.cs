namespace Crownmere;

/// <remarks>
/// A lord whose army holds a place can send more soldiers to it, one army after the other. Until they are there they are told of apart.
/// </remarks>
public sealed partial class WorldController
{
    /// <summary>Those on their way, by the keys of <see cref="union_building_info"/>.</summary>
    readonly JsonTree m_supply_soldiers = new();

    public List<JsonTree> GetSupplyTroopList(int k, int x, int y) => m_supply_soldiers.GetSubJsonTreeList(GetUnionBuildingDataKey(k, x, y));

    /// <summary>Whether the player can strengthen an army of his: 0 when none stays there, 2 while others are on their way.</summary>
    public int CanSupply(int x, int y)
    {
        var there = marchQueueList.FindAll(march => IsTo(march, x, y)).ConvertAll(static march => march.GetEnum<MarchTo>("marchTo"));
        return !there.Contains(MarchTo.MARCH_TO_STAY) ? 0 : there.Contains(MarchTo.MARCH_TO_OUT) ? 2 : 1;
    }

    /// <summary>The player's armies that hold a place.</summary>
    /// <param name="data">Who is there: "publisher" and "participant".</param>
    public static List<JsonTree> CheckCanSupplayTroops(JsonTree data) => // sic
        data.GetSubJsonTreeList("participant").Prepend(data.GetSubJsonTree("publisher")).OfType<JsonTree>()
            .Where(static army => army.GetString("uid") == Lord.uidk && army.GetInt("endTime") < Now).ToList();

    /// <summary>What must be known of those armies before more soldiers can be chosen for them.</summary>
    /// <param name="data">Who is there.</param>
    /// <returns>"soldiers", the ids of their "heroes", and whether the player "leads" all who are there.</returns>
    public static JsonTree GetSupplyTroopsFormation(JsonTree data)
    {
        var armies = CheckCanSupplayTroops(data);
        return JsonTree.Create("soldiers", armies.Sum(static army => army.GetInt("sum")),
            "heroes", armies.SelectMany(static army => army.GetSubJsonTreeList("hero")).Select(static hero => hero.GetString("k")).ToList(),
            "leads", data.GetString("publisher.uid") == Lord.uidk);
    }

    /// <summary>How many soldiers march together before heroes lead more.</summary>
    public static int GetDefaultTroopsNums() => ArmyRules.Soldiers(City.CastleRow, Buffs.GetTotalBuffValue(BuffKeys.MARCH_SIZE));

    /// <summary>How many more soldiers can go. All who are there together are never more than one army under the same heroes.</summary>
    /// <param name="room">What the others leave. Whoever leads them needs no room.</param>
    /// <param name="supply">By <see cref="GetSupplyTroopsFormation"/>.</param>
    /// <param name="heroes">Those who go along now.</param>
    public static int GetSupplyTroopsMaxNums(int room, JsonTree supply, IEnumerable<string> heroes)
    {
        var own = GetDefaultTroopsNums() + SoldiersOf(heroes);
        var most = Math.Min(own, own + SoldiersOf(supply.GetStringList("heroes")) - supply.GetInt("soldiers"));
        return Math.Max(0, supply.GetBool("leads") ? most : Math.Min(most, room));

        static int SoldiersOf(IEnumerable<string> heroes) =>
            heroes.Select(Heroes.GetHeroByID).OfType<JsonTree>().Sum(HeroController.GetHeroArmyLimit);
    }

    /// <summary>All that are on their way to a place.</summary>
    internal void UpdateSupplyTroops(int k, int x, int y, List<JsonTree> armies)
    {
        foreach (var army in armies)
        {
            var soldiers = army.GetSubJsonTreeList("formation.soldier");
            army.Merge(JsonTree.Create("soldier", soldiers, "sum", soldiers.Sum(static kind => kind.GetInt("v")),
                "startTime", army.GetInt("sTime"), "endTime", army.GetInt("eTime")));
        }
        var key = GetUnionBuildingDataKey(k, x, y);
        if (armies.Count > 0)
            m_supply_soldiers[key] = armies;
        else
            m_supply_soldiers.Remove(key);
        if (union_building_info.GetSubJsonTree(key) is { } building)
            TellOfBuilding(building);
    }

    void OnACK_FILL_SOLDIER(XEvent e)
    {
        UpdateSupplyTroops(e.ps.GetInt("k"), e.ps.GetInt("x"), e.ps.GetInt("y"), e.ps.GetSubJsonTreeList("marchList"));
        UIMgr.instance.OnEvent("WonderGarrisonUI", nameof(UIWonderGarrison.RefershSupplyData));
    }
}
