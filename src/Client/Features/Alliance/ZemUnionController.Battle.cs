namespace Crownmere;

/// <remarks>The battle of the alliances, for which a city may move to another kingdom.</remarks>
public sealed partial class ZemUnionController
{
    const short REQ_MOVE_OUT_UNION_BATTLE = 1411, ACK_MOVE_IN_IN_UNION_BATTLE = 1413; // sic

    public JsonTree? unionBattleView => Player.GetSubJsonTree("UnionBattle");

    /// <summary>The player's city stands in the kingdom of his opponents.</summary>
    public bool IsMyCastleMoveInUnionBattleOtherCountry() =>
        unionBattleView?.GetSubJsonTree("pre_pos") is { } home && home.GetString("k") != unionBattleView.GetString("def_kid");

    /// <summary>Moves the city back to where it came from.</summary>
    public void MoveOutOtherCountry(int k, int x, int y, Action cb) => gameObject.GetComponent<ZemSocketController>()?.SendMsg(
        REQ_MOVE_OUT_UNION_BATTLE, JsonTree.Create("k", k, "x", x, "y", y), ACK_MOVE_IN_IN_UNION_BATTLE, this, _ => cb());
}
