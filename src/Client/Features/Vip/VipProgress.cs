namespace Crownmere;

/// <summary>
/// The player's VIP level and how far the next one is, on whatever has the labels "VIP", "value" and "nextScore" and the bar
/// "VipExpProcess".
/// </summary>
static class VipProgress
{
    public static void Show(GameObject on)
    {
        var levels = ConfigManager.GetTable("payment_vip_effect");
        var level = Lord.vip_level;
        var score = Player.GetInt64("user_info.vip_score");
        var isLast = !levels.ContainsKey($"{level + 1}");
        var need = levels.GetInt64($"{(isLast ? level : level + 1)}.need_score");
        var shown = isLast ? need : score;
        on.GetWidget<Label>("VIP").SetInt(level);
        on.GetWidget<Slider>("VipExpProcess").Value = need < 1 ? 1 : Math.Clamp((float)shown / need, 0, 1);
        on.GetWidget<Label>("value").SetText(XUtil.OutOf(shown, need));
        on.GetWidget<Label>("nextScore").SetText(isLast ? ""
            : $"{Localization.Get("VIPPoint_Need", level + 1)}{Tints.BetterOnDark}{XUtil.ToFormatString(need - score, 1)}[-]");
    }
}
