namespace Crownmere;

/// <summary>What rulers may do for another lord wherever they meet him: give him a title, or a reward.</summary>
static class Favours
{
    const int King = 1;

    /// <summary>The king honours the lords of his kingdom.</summary>
    /// <param name="screen">Where they meet.</param>
    /// <param name="kingdom">Where the other lord is at home.</param>
    /// <param name="uid">Who he is.</param>
    /// <param name="title">The button for titles.</param>
    /// <param name="reward">The button for rewards.</param>
    public static void OfKing(XUI screen, int kingdom, string uid, string title, string reward)
    {
        // A war may have led him far away.
        var home = Servers.GetCurKid();
        Lead(screen, Lord.titleID == King && kingdom == home && !GlobalManager.SELF_IN_ANCIENT, home, uid,
            (title, UIKingdomTitle.Show), (reward, UIKingdomReward.Show));
    }

    /// <summary>The ruler of the ancient realm honours its lords.</summary>
    public static void OfRealm(XUI screen, bool isPossible, string uid, string title, string reward) =>
        Lead(screen, isPossible && WorldController.IsHoly() && GlobalManager.SELF_IN_ANCIENT, Lord.k, uid,
            (title, UIKingdomTitle.ShowAncientTitle), (reward, UIKingdomReward.ShowAncientRewards));

    /// <summary>The kingdom that a lord comes from, wherever his city stands now.</summary>
    /// <param name="lord">What his profile, the chat or his alliance tells of him.</param>
    public static int HomeOf(JsonTree lord) => lord.GetInt("perKid") is > 0 and var home ? home : lord.GetInt("k");

    static void Lead(XUI screen, bool isRuler, int realm, string uid,
        params ReadOnlySpan<(string Button, Action<int, bool, string> Open)> ways)
    {
        // Nobody honours himself.
        foreach (var (button, open) in ways)
            screen.xSubObject(button).LeadTo(!isRuler || uid == Lord.uidk ? null : () =>
            {
                screen.CloseUI();
                open(realm, true, uid);
            });
    }
}
