/*
 * Picks screen, bubble and running work by the id of the building that stands here. Bubbles call
 * Enter directly, so they lead to the same screen as entering the building. Cut stones pass from
 * work to bubble when their end time is reached.
 */
namespace Crownmere;

/// <summary>A place for buildings that have neither menu nor levels: a tap leads straight to what they are for.</summary>
public sealed class OtherItem : WorkingItem
{
    const string LoversHouse = "B35";

    /// <summary>
    /// Holds only screens that open without a place; the one for Soldiers_Cave needs idu and is
    /// handled in Enter.
    /// </summary>
    static readonly Dictionary<string, Action> s_screens = new()
    {
        [EnumBuildName.War_chariot] = UIHeroReset.Show,
        [EnumBuildName.Boat] = UIShipShop.Show,
        [EnumBuildName.TransormLab] = UIAlchemy.Show,
        [EnumBuildName.Diamond_factory] = UIDiamondFactory.Show,
        [LoversHouse] = static () => UIFunctionButton.OpenWindow(EnumBuildName.Manor, null),
    };

    protected override string PlotChoice => "outward_resources_building";

    protected override string[] Watched => ["ladyInfo.FindNum", "maincity.combine_diamond"];

    protected override string[] RedDots => ["boatView"];

    /// <summary>
    /// With no stones being cut, the comparison with null is false, so the factory shows no bubble.
    /// </summary>
    protected override Tip? Wish => m_build_id switch
    {
        LoversHouse when Lovers.GetCurFind() > 0 => new("btn_feizi", Enter),
        EnumBuildName.Boat when HasRed("boatView") => new("icon_SailBoat@Wood", Enter),
        EnumBuildName.Diamond_factory when City.CombineDiamond?.GetInt("end_time") <= Now => new("res_diamond", Enter),
        _ => null,
    };

    /// <summary>Raw stones that are being cut.</summary>
    protected override Work? OwnWork => m_build_id == EnumBuildName.Diamond_factory && City.CombineDiamond is { } stones
        ? new(stones.GetInt("end_time"), ConfigManager.GetRow("diamond_factory", stones.GetString("type")).GetInt("time"),
            "res_diamond", Refresh)
        : null;

    /// <summary>
    /// The worker element is switched both ways at each build, so it does not stay lit when another
    /// building shows here.
    /// </summary>
    protected override void Build()
    {
        base.Build();
        ResourcesCondition();
        var light = gameObject.GetElement("worker");
        light.SetActive(m_build_id == EnumBuildName.Diamond_factory);
        if (light.ActiveSelf)
            light.GetComponent<BuildingSpriteAnimation>()!.StartAnim("B12_effect_", 1, 6, true, true);
    }

    /// <summary>
    /// A building that is neither the cave nor in the table does nothing here.
    /// </summary>
    protected override void Enter()
    {
        if (m_build_id == EnumBuildName.Soldiers_Cave)
            UIRefugeBuildingInfo.Show(idu);
        else if (s_screens.TryGetValue(m_build_id, out var open))
            open();
    }
}
