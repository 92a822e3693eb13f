namespace Crownmere;

/// <summary>What all screens show of a rally: its two sides, and how far it has come.</summary>
static class RallyView
{
    /// <summary>One side with its picture and its name: a lord, or a lair.</summary>
    /// <param name="part">Has a "head", a "lair" and a "name".</param>
    /// <param name="lord">The rally's "publisher" or "beAttack".</param>
    public static void ShowSide(GameObject part, JsonTree lord)
    {
        var lair = lord.GetString("bossId");
        part.GetElement("head").SetActive(lair == "");
        part.GetElement("lair").SetActive(lair != "");
        if (lair == "")
            part.GetWidget<XLordHeadIcon>("head").SetHead2(lord.GetString("head"), lord.GetString("uid"), lord.GetInt("pHead"), lord.GetString("headBox"), lord.GetString("lordShow"));
        var alliance = lord.GetString("SgName") is { Length: > 0 } tag ? $"[{tag}]" : "";
        part.GetWidget<Label>("name").SetText(lair == "" ? Markup.Escape(alliance + lord.GetString("name"))
            : $"{Localization.Get(lair)} {Localization.Get("Lv_tips")}{lord.GetInt("bossLv")}");
    }

    /// <summary>The time until it leaves, and then until it arrives.</summary>
    /// <param name="part">Has a "rally_slider", a "countdown" and a "tip".</param>
    /// <param name="rally">The rally.</param>
    /// <param name="over">Called when the time is over.</param>
    public static void ShowTime(GameObject part, JsonTree rally, Action over)
    {
        var (leader, isGo) = (rally.GetSubJsonTree("publisher")!, rally.GetInt("publisher.isGo") == 1);
        var left = Math.Max(0, leader.GetInt("endTime") - Now);
        var all = isGo ? leader.GetInt("endTime") - leader.GetInt("startTime") : leader.GetInt("lastTime");
        part.GetWidget<XProgressSlideBar>("rally_slider").StartProgress(left, Math.Max(left, all), false);
        part.GetWidget<XCountdown>("countdown").StartCountdown(left, left > 0 ? () => over() : null);
        part.GetWidget<Label>("tip").SetTextKey(isGo ? "Maincity_72" : "Maincity_1_95");
    }
}
