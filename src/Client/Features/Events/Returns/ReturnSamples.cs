/*
 * Opens the return screen on each of its four tabs with made-up data. Each entry goes through
 * Show, which stores the tree from Welcome as a property of the player before it opens the screen.
 */
namespace Crownmere;

/// <summary>A lord who has come back three days ago, after two weeks.</summary>
sealed class ReturnSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["ComeBackActivityUI"] = static () => Show("Login"),
        ["ComeBackSevenDayTaskUI"] = static () => Show("SevenDay"),
        ["ComeBackRebateUI"] = static () => Show("Rebate"),
        ["ComeBackStoredValueUI"] = static () => Show("StoredValueGift"),
    };

    static void Show(string tab)
    {
        Player.UpdatePropertySet(new() { ["playerReturnTask"] = Welcome() });
        UIMgr.instance.ShowUI("ComeBackActivityUI", JsonTree.Create("tabName", tab));
    }

    static JsonTree Welcome()
    {
        // Two days gone and five to go make a span of seven days, with today as the third, which
        // agrees with login_days.
        var view = JsonTree.Create("s_t", Now - 2 * Span.Day, "e_t", Now + 5 * Span.Day, "m_t", Now + 5 * Span.Day, "login_days", 3,
            "loss_day", 14, "unlock", 3, "score", 90, "box", JsonTree.Create("1", 1),
            "payment", JsonTree.Create("121", 0, "122", 0, "123", 0));
        // An "r" of 1 is what UIComeBackActivity.IsTaken takes as claimed, here for 1, 2, 21 and
        // 121.
        foreach (var (id, done, state) in new[] { ("1", 0, 1), ("2", 0, 1), ("21", 640, 1), ("22", 640, 0), ("23", 640, 0), ("121", 1, 1),
            ("122", 24, 0), ("123", 7, 0) })
            view.SetSubJsonTree("task." + id, JsonTree.Create("n", done, "r", state));
        return view;
    }
}
