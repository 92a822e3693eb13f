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
        {
            Group<Neighbours>().Recover(target);
            Group<MailActions>().Send(owner, "scout_city", null,
                [target.Name, $"{Sum(AtHome(target))}", .. s_goods.Select(good => $"{(long)(target.Count(good) * (1 - Hidden))}")]);
        }
        else
        {
            Group<MailActions>().Send(owner, "scout_field", null, target.Name, $"{Sum(Marches.Find(cell.MarchId)!.Soldiers)}");
        }
        Group<MailActions>().Send(target, "scouted", null, owner.Name);
    }

    static long Sum(JsonTree soldiers) => soldiers.GetKeys().Sum(id => soldiers.GetInt64(id));
}
