/*
 * Shows the forge's tiles with their red dots and the smith's progress. The table s_tiles drives
 * the tiles: OnStart ties each button to its way, and UpdateRed lights a tile when one of its
 * nodes needs handling. Show opens the window if the Blacksmith is unlocked and otherwise tells
 * the player how to unlock it.
 */
namespace Crownmere;

/// <summary>The forge: what can be made there, what the lord has, and how far the smith is.</summary>
public sealed class UIForgeBuildingEntry : XUI
{
    const int Weapon = (int)ELordEquipType.WEAPON;

    /// <summary>The tiles, where they lead, and the red dots that call the player there.</summary>
    static readonly (string Tile, Action Way, Func<string[]> Dots)[] s_tiles =
    [
        ("AllEquip", UIForgeAllEquip.Show, static () =>
            ["B22.can_advance", "B22.can_forge", "B22.ancient_can_advance", "B22.ancient_can_forge"]),
        ("SpecialEquip", static () => UIForgeAllSpecialEquip.Show(0),
            static () => [.. Gear.ShowInB22SpecialKinds.SelectMany(static line =>
                new[] { $"B22.can_advance.ktq.{line}", $"B22.can_forge.kt.{line}" })]),
        ("Collection", static () => UILordEquipBagNew.Show(Weapon, "forge"), static () =>
            ["lord.equip.can_advance", "B22.mateial", "B22.can_advance"]),
        ("AncientEquip", static () => UILordAncientEquipBag.Show(Weapon, "forge"),
            static () => ["lord.ancientEquip.can_advance", "B22.ancientMateial", "B22.ancient_can_advance"]),
        ("GEM", static () => UIGemEquipList.Show("SetBtn"), static () => ["lord.gem"]),
        ("Suit", UIEquipSuitEffect.Show, static () => []),
    ];

    public UIForgeBuildingEntry() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show()
    {
        if (Features.CheckFeatureIsUnlock(EnumBuildName.Blacksmith))
            UIMgr.instance.ShowUI("ForgeBuildingEntryUI", JsonTree.Empty);
        else
            UIMgr.instance.ShowMessage(Features.GetUnlockTip(EnumBuildName.Blacksmith));
    }

    public override void OnStart()
    {
        // Each name must be that of a button in the layout. The loop variables are new in each
        // round, so every listener keeps its own way.
        foreach (var (tile, way, _) in s_tiles)
            xButton(tile).SetListener(_ => way());
        xWidget<UIGridEx>("Grid").Reposition();
        RefreshOn("maincity.building_list");
        // Goes through NextFrameOnce under one name, so that several nodes changing together lead
        // to one UpdateRed.
        foreach (var node in new[] { "lord.equip.can_advance", "lord.ancientEquip.can_advance", "B22", "lord.gem" })
            Guide.SetEventListener(node, this, _ => NextFrameOnce(nameof(UpdateRed), _ => UpdateRed()));
    }

    protected override void Refresh()
    {
        UpdateRed();
        // Refresh hands itself over as the callback, so "rest" can come back when the progress
        // reports a change.
        var isBusy = xWidget<XForgeTimeProgress>("ForgeTimeProgress").UpdateTimeProgress(Refresh);
        xSubObject("rest").SetActive(!isBusy);
    }

    void UpdateRed()
    {
        // The nodes are asked for at each update because those of the special lines depend on what
        // Gear lists at the time. A tile without nodes, such as Suit, is never lit.
        foreach (var (tile, _, dots) in s_tiles)
            xSubObject(tile).SetGuidePoint(Array.Exists(dots(), Guide.IsNeedHandle));
    }
}
