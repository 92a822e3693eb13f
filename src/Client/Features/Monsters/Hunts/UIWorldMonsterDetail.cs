/*
 * Describes one monster type: Show packs the type into the screen's parameters, and OnShow reads
 * it back to fill three labels by text key.
 */
namespace Crownmere;

/// <summary>What is told of a kind of monster, and how it is hunted.</summary>
public sealed class UIWorldMonsterDetail : XUI
{
    public UIWorldMonsterDetail() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(int monsterType) => UIMgr.instance.ShowUI("WorldMonsterDetailUI", JsonTree.Create("monsterType", monsterType));

    public override void OnShow(XEvent e)
    {
        var type = e.ps.GetInt("monsterType");
        // A type without a config row gets an empty key here, so the screen still opens.
        xLabel("MonsterName").SetTextKey(WorldController.GetMonsterCfg(type, 1)?.GetString("name_key") ?? "");
        xLabel("MonsterDesc").SetTextKey(ZemMonsterController.GetMonsterDesc(type));
        xLabel("MonsterCondition").SetTextKey(type == UIWorldMonster.Boss ? "monster_world_rule1" : "dungeon_function_9");
    }

    public override void OnClickScreen() => CloseUI();
}
