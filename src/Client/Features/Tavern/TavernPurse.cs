namespace Crownmere;

/// <summary>What draws are paid with, and how much of it the player has.</summary>
static class TavernPurse
{
    const int Letter = 1, Seal = 3, Star = 9;

    /// <param name="type">A row of the table "f_hero_call".</param>
    public static (string Item, int Count) CostOf(int type)
    {
        var row = ConfigManager.GetRow("f_hero_call", $"{type}");
        return (row.GetString("cost_type"), row.GetInt("cost_num"));
    }

    /// <summary>Whether such a draw costs nothing now. Only single ones ever do.</summary>
    /// <param name="lottery">The tavern's state.</param>
    public static bool IsFree(int type, JsonTree? lottery) => type switch
    {
        Seal => lottery?.GetInt("free_one") > 0,
        Star => new MythicCallView(lottery).HasFreeDraw,
        _ => false,
    };

    public static bool TakesLetters(int type) => CostOf(type).Item == CostOf(Letter).Item;

    /// <summary>Shows letters, seals, diamonds and stars. A tap leads to more of them.</summary>
    public static void Show(XTopResInfo bar, bool hasStars)
    {
        var (letter, seal, star) = (CostOf(Letter).Item, CostOf(Seal).Item, CostOf(Star).Item);
        bar.SetResIcon(ZemItemController.GetItemIcon(letter), ZemItemController.GetItemIcon(seal), "D",
            hasStars ? ZemItemController.GetItemIcon(star) : null);
        bar.SetResValue(Bag.GetItemCount64(letter), Bag.GetItemCount64(seal),
            Player.GetInt64("user_info.score.D"), Bag.GetItemCount64(star));
        bar.Item1.SetListener(_ => UIFriendList.Show());
        bar.Item2.SetListener(_ => UIBuyItems.ShowUI(seal));
        bar.Item3.SetListener(static _ => UIStoredValueNew.Show());
        bar.Item4.SetListener(_ => UIGetItem.Show("Item", star));
    }
}
