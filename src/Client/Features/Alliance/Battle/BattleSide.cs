namespace Crownmere;

/// <summary>What tells an alliance in its battles: banner, kingdom, tag and name.</summary>
static class BattleSide
{
    public static string TagOf(JsonTree alliance) => Markup.Escape($"#{alliance.GetInt("gKid")}[{alliance.GetString("gSName")}]");

    public static void ShowNames(GameObject block, JsonTree alliance)
    {
        block.GetWidget<Sprite>("UnionFlag").SetSpriteName(alliance.GetString("g_img"));
        block.GetWidget<Label>("UnionName").SetText(TagOf(alliance));
        block.GetWidget<Label>("UnionFullName").SetText(Markup.Escape(alliance.GetString("gName")));
    }

    /// <summary>A lord's face; nothing while there is no lord to show.</summary>
    public static void ShowLord(GameObject block, JsonTree lord, bool isShown)
    {
        block.GetElement("LordHeadNew").SetActive(isShown);
        if (isShown)
            RankEntry.ShowFace(block, lord);
    }

    /// <summary>How much of all points are one side's. Without any they are equal.</summary>
    public static float ShareOf(long own, long other) => own + other < 1 ? 0.5f : (float)((double)own / (own + other));

    /// <summary>The member of a record by alliance that is the player's own, and the other one.</summary>
    public static (JsonTree Own, JsonTree Other) Split(JsonTree sides) => (sides.GetTree(Alliance.gid),
        sides.GetTree(sides.GetKeys().FindLast(static gid => gid != Alliance.gid) ?? ""));
}
