/*
 * Maps sample names to actions that open the gathering dialogs; the running sample uses an item
 * first and opens the dialog from the callback, and the army picker gets a made-up formation.
 */
namespace Crownmere;

/// <summary>Armies that gather by themselves.</summary>
sealed class GatheringSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["AutoCollectionUI"] = UIAutoCollect.Show,
        ["AutoCollectionUI running"] = static () => Gathering.ReqUseCollectItem("AUTO_GATHER1", static _ => UIAutoCollect.Show()),
        ["SelectArmyToMarchUI gathering"] = static () => UISelectArmyToMarch.ShowAutoCollectSet(2,
            JsonTree.Create("hero", JsonTree.Create("H2", 1), "soldier", JsonTree.Create("S1", 40)), static _ => { }),
        ["AutoCollectSettingUI"] = UIAutoCollectSetting.Show,
    };
}
