namespace Crownmere;

/// <summary>
/// The lord's equipment. He wears two sets of six pieces, an ordinary and an ancient one; what he doesn't wear of both lies in one bag.
/// All of it stands in the player's data, and this class answers questions about it and changes it.
/// </summary>
public sealed partial class EquipController : XActorBehaviour
{
    public const string BETTER_EQUIP_HINT_KEY = "_better_equip_hint", SHOW_BETTER_EQUIP_BOX_KEY = "_show_better_equip_box";

    const string BagItems = "bagView.item_list";

    /// <summary>What the pieces of the two sets are kept and marked by.</summary>
    /// <param name="Worn">Their place in the lord's record.</param>
    /// <param name="Node">The root of their red dots.</param>
    /// <param name="Wire">How requests name the set.</param>
    /// <param name="Forge">The root of the red dots in the forge.</param>
    sealed record Outfit(string Worn, string Node, int Wire, string Forge);

    static readonly Outfit s_general = new("equip_on", "lord.equip", GearRules.General, "B22."),
        s_ancient = new("ancient_equip_on", "lord.ancientEquip", GearRules.Ancient, "B22.ancient_");

    /// <summary>The lines of equipment, by the numbers of the table "lord_eq".</summary>
    public enum ELordEquipKind
    {
        None = -1, All, Simple, XXXSpecial, HolyEquip, Equip_4, Equip_5, Equip_6, Equip_7, Equip_8, Equip_9, Equip_10,
    }

    /// <summary>The two sets.</summary>
    public enum EquipTypeEnum
    {
        General = 1, Ancient = 2,
    }

    public JsonTree? m_lord_equip_bags => Player.GetSubJsonTree("lord.equip_bag");

    public JsonTree? m_lord_equip_on => Player.GetSubJsonTree("lord.equip_on");

    public JsonTree? m_lord_ancient_equip_on => Player.GetSubJsonTree("lord.ancient_equip_on");

    public override void OnStart()
    {
        Player.SetPropertyChangeEventListener("lord.equip_bag", this, _ =>
        {
            CheckWearDots();
            UpdateSevenDayTask();
        });
        // The smith lets go of a piece, or the lord grows into it.
        OnNews(CheckWearDots, "maincity.building_list", "lord.lv");
        OnNews(CheckLordEquipMateialRedPoint, BagItems);
        OnNews(CheckAllEquipCanAdvance, BagItems, "user_info.score.G", "lord.lv", "lord.equip_bag", "lord.equip_on",
            "lord.ancient_equip_on", "maincity.building_list");
        NextFrame(_ =>
        {
            CheckWearDots();
            CheckLordEquipMateialRedPoint();
            CheckAllEquipCanAdvance();
            WatchForge("");
        });
    }

    /// <summary>A piece that is finer than all others counts for a newcomer's tasks.</summary>
    void UpdateSevenDayTask()
    {
        var grades = (m_lord_equip_bags ?? JsonTree.Empty).Values.OfType<JsonTree>()
            .Select(static piece => ConfigManager.GetRow("lord_eq_advance", piece.GetString("id")).GetInt("grade")).ToList();
        var best = grades.DefaultIfEmpty().Max();
        if (best > 0 && grades.Count(grade => grade == best) == 1)
            TaskController.Reach(Deed.FineGear, best);
    }

    void CheckWearDots()
    {
        CheckLordEquipRedPoint();
        CheckLordAncientEquipRedPoint();
    }

    /// <summary>Does something once in the frame after any of the data has changed.</summary>
    void OnNews(Action work, params ReadOnlySpan<string> paths)
    {
        foreach (var path in paths)
            Player.SetPropertyChangeEventListenerNextFrameOnce(path, work.Method.Name, this, _ => work());
    }
}

public static partial class Game
{
    public static EquipController Gear => GlobalManager.main_actor.GetComponent<EquipController>()!;
}
