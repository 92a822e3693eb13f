namespace Crownmere;

/// <summary>Fills the box that says what became of one side's soldiers.</summary>
static class LossBox
{
    /// <param name="total">"soldier_num", "hurt", "dead" and "destrength", the power that was lost.</param>
    /// <param name="isOurs">Names the side as the player's.</param>
    /// <param name="isMine">The reader fought there.</param>
    public static void Show(GameObject box, JsonTree? total, bool isOurs, bool isMine)
    {
        total ??= JsonTree.Empty;
        box.GetComponent<Sprite>().SetSpriteName(isMine ? "side_own" : "side_enemy");
        box.GetWidget<Label>("Power").SetText(Localization.Get(isOurs ? "mail_function_231"
            : "mail_function_235") + LostPower(total));
        var (all, hurt, dead) = (total.GetInt64("soldier_num"), total.GetInt64("hurt"), total.GetInt64("dead"));
        foreach (var (label, count) in new[] { ("TotalSoldierNum", all), ("HurtSoldierNum", hurt), ("DeathSoldierNum", dead),
            ("RemainSoldierNum", all - hurt - dead) })
            box.GetWidget<Label>(label).SetText(total.GetInt("pk_man", 1) == 0 ? "?" : XUtil.ToFormatString(count, 1));
    }

    static string LostPower(JsonTree total) =>
        Localization.Get("teleport_function_36", XUtil.ToFormatString(-total.GetInt64("destrength"), 1));
}
