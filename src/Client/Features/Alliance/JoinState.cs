namespace Crownmere;

/// <summary>What a player without an alliance can do about one: join it at once, apply, or take his application back.</summary>
static class JoinState
{
    /// <summary>Whether the lord is strong enough.</summary>
    public static bool IsStrongEnough(JsonTree alliance) => Lord.sword >= alliance.GetInt64("power_limit");

    public static bool NeedsApproval(JsonTree alliance) => alliance.GetString("wait") == "1";

    /// <summary>Lets a button say and do what is possible.</summary>
    public static void Show(Button button, JsonTree alliance, Action join, Action withdraw)
    {
        var (needsApproval, hasApplied) = (NeedsApproval(alliance), alliance.GetInt("join") != 0);
        button.SetButtonSpriteName(needsApproval && hasApplied ? "button_crimson" : "button_teal");
        button.SetTextKey(!needsApproval ? "word_join" : hasApplied ? "word_withdraw" : "word_apply");
        button.SetListener(_ => (needsApproval && hasApplied ? withdraw : join)());
        button.gameObject.SetPossible(hasApplied
            || alliance.GetInt("member") < alliance.GetInt("maxmember") && alliance.GetInt("s_id") == WorldMap.GetHomeKid());
    }
}
