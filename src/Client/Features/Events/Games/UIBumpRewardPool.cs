namespace Crownmere;

/// <summary>The rewards that lie on the table of the pairs, with a mark on those that were won.</summary>
public sealed class UIBumpRewardPool : XUIBehaviour
{
    public void Show(JsonTree rewards)
    {
        var cards = ZemActivityController.GetPairMatchData()?.GetIntList("show") ?? [];
        var waiting = ZemActivityController.GetLastOpenedIndex().ConvertAll(index => cards[index]);
        xWidget<XList>("pool").Fill(rewards.GetKeys(), (cell, id) =>
        {
            var item = rewards.GetSubJsonTree(id)!.GetKeys()[0];
            cell.GetWidget<XZemViewBox>("vb").SetItem(item, rewards.GetInt64($"{id}.{item}"));
            cell.GetElement("won").SetActive(ZemActivityController.HasRewardBeenAwarded(id) && !waiting.Contains(int.Parse(id)));
        });
    }
}
