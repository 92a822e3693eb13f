/*
 * Maps sample names to actions that open the gathering screens; the running variant sends a
 * collect request first and opens its screen from the callback.
 */
namespace Crownmere;

/// <summary>Armies that gather by themselves.</summary>
sealed class GatheringSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["AutoCollectionUI"] = UIAutoCollect.Show,
        ["AutoCollectionUI running"] = static () => Gathering.ReqUseCollectItem("AUTO_GATHER1", static _ => UIAutoCollect.Show()),
        ["AutoCollectSettingUI"] = UIAutoCollectSetting.Show,
    };
}
