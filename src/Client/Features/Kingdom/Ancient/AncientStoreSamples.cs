/*
 * Fills the player's data with made-up values so that two store screens of the ancient realm have
 * something to show. Each entry of Screens first runs Bring, which writes coin counts, a season
 * and what has been bought, and then shows its screen, which finds the data in place.
 */
namespace Crownmere;

/// <summary>The stores of the ancient realm in its first season.</summary>
sealed class AncientStoreSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["AncientStoreUI"] = static () =>
        {
            Bring();
            UIAncientStore.Show();
        },
        ["AncientScoreStoreUI"] = static () =>
        {
            Bring();
            UIMgr.instance.ShowUI("AncientScoreStoreUI");
        },
    };

    static void Bring()
    {
        Player.SetInt("bagView.item_list.ACOIN", 830, true);
        Player.SetInt("bagView.item_list.BC", 1250, true);
        // The times hang on Now, so the season is two days old whenever a sample is opened.
        Player.UpdatePropertySet(new()
        {
            ["ancientView.ancient_kid"] = 90, ["ancientView.start_time"] = Now - 2 * Span.Day, ["ancientView.end_time"] = Now + 5 * Span.Day,
            ["ancientView.activity_num"] = 1, ["ancientView.ancient_store"] = JsonTree.Create("1", 4, "5", 8),
            ["ancientView.honorStoreView"] = JsonTree.Create(
                "config", ConfigManager.GetConfig("ancient_honor_store"), "honor_store", JsonTree.Create("2", 6, "3", 1), "honor_pack_num", 2),
        });
    }
}
