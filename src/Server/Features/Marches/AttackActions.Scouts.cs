using ZemPb3;

namespace Crownmere.Server;

/// <remarks>Scouts see who stands there, and what there is to take.</remarks>
public sealed partial class AttackActions
{
    void PayScout(Player owner, int level)
    {
        owner.Pay(JsonTree.Create("G", level * Server.Tables["tolvar_rule"].GetInt("consume_r")));
        owner.Push(ZemMsgNo.ACK_ITEM_DATA_SYNC, JsonTree.Create("resItem", new List<JsonTree> { owner.Change("G", 0) }));
    }

    void Scout(Player owner, Player target, MapCellData cell)
    {
        if (IsCity(cell))
            Group<Neighbours>().Recover(target);
        Group<ArmyReports>().TellScout(owner, target, cell, IsCity(cell) ? AtHome(target) : Marches.Find(cell.MarchId)!.Soldiers);
    }
}
