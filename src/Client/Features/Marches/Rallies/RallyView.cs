namespace Crownmere;

/// <summary>What all screens show of a rally: its two sides, and how far it has come.</summary>
static class RallyView
{
    const string Lair = "190";

    /// <summary>One side with its picture and its name: a lord, a lair, a wonder or a building.</summary>
    /// <param name="part">Has a "head", a "lair" and a "name".</param>
    /// <param name="side">The rally's "publisher" or "beAttack".</param>
    public static void ShowSide(GameObject part, JsonTree side)
    {
        var (picture, name) = Thing(side);
        part.GetElement("head").SetActive(picture == "");
        part.GetElement("lair").SetActive(picture != "");
        part.GetWidget<Sprite>("lair").SetSpriteName(picture);
        if (picture == "")
            part.GetWidget<XLordHeadIcon>("head").SetHead2(
                side.GetString("head"), side.GetString("uid"), side.GetInt("pHead"), side.GetString("headBox"), side.GetString("lordShow"));
        part.GetWidget<Label>("name").SetText(name);
    }

    /// <summary>What stands there in place of a lord, if anything, and what the side is called.</summary>
    static (string Picture, string Name) Thing(JsonTree side)
    {
        if (side.GetString("bossId") is { Length: > 0 } lair)
            return (Lair, $"{Localization.Get(lair)} {BuildingStars.Level(side.GetInt("bossLv"))}");
        if (side.GetString("wonder") is { Length: > 0 } id && WorldController.GetWonderCfg(id) is { } wonder)
            return (wonder.GetString("pic_icon"), Localization.Get(wonder.GetString("name_key")));
        var (tag, site) = (side.GetString("SgName"), side.GetString("buildId"));
        return ZemUnionController.GetUnionBuildingCfgById(site) is { } building
            ? (building.GetString("icon"), XPlayerName.WithTag(tag, ZemUnionController.GetUnionBuildingName(site)))
            : ("", XPlayerName.WithTag(tag, side.GetString("name")));
    }

    /// <summary>The time until it leaves, and then until it arrives.</summary>
    /// <param name="part">Has a "rally_slider", a "countdown" and a "tip".</param>
    /// <param name="rally">The rally.</param>
    /// <param name="over">Called when the time is over.</param>
    public static void ShowTime(GameObject part, JsonTree rally, Action over)
    {
        var leader = rally.GetSubJsonTree("publisher")!;
        var isGo = rally.GetInt("publisher.isGo") == 1;
        var left = Math.Max(0, leader.GetInt("endTime") - Now);
        var all = isGo ? leader.GetInt("endTime") - leader.GetInt("startTime") : leader.GetInt("lastTime");
        part.GetWidget<XProgressSlideBar>("rally_slider").StartProgress(left, Math.Max(left, all), false);
        part.GetWidget<XCountdown>("countdown").StartCountdown(left, left > 0 ? () => over() : null);
        part.GetWidget<Label>("tip").SetTextKey(isGo ? "Maincity_72" : "Maincity_1_95");
    }
}
