namespace Crownmere;

/// <summary>
/// Whom a child would like to marry: the gender ("sex"), the level ("lv"), for whom the skill shall be ("type") and what it shall raise
/// ("buff").
/// </summary>
static class MarriageWish
{
    /// <summary>What a child wishes at first: anybody of the other gender who has come as far.</summary>
    public static JsonTree For(JsonTree child) => JsonTree.Create("sex", child.GetInt("Gender") == 1 ? 2 : 1,
        "lv", Clamp(child, child.GetInt("Level")), "type", 0, "buff", 0);

    /// <summary>The levels of those whom a child may wish for.</summary>
    public static (int Least, int Most) Levels(JsonTree child)
    {
        var stage = LoverController.StageOf(child);
        return (stage.GetInt("marry_lv_min"), stage.GetInt("lv_limit"));
    }

    public static int Clamp(JsonTree child, int level)
    {
        var (least, most) = Levels(child);
        return Math.Clamp(level, least, Math.Max(least, most));
    }

    public static string GenderOf(JsonTree wish) => wish.GetInt("sex") == 1 ? "ChildStatMan" : "ChildStatWoman";

    /// <summary>Lets the player choose the skill. What can be raised depends on whom it is for.</summary>
    public static void OfferSkills(XDropList soldiers, XDropList attributes, JsonTree wish, Action changed)
    {
        soldiers.Offer(LoverController.childSoldierType, wish.GetString("type"), type =>
        {
            wish["type"] = int.Parse(type);
            if (!Array.Exists(LoverController.GetChildSkillBuffType(wish.GetInt("type")), buff => buff.Key == wish.GetString("buff")))
                wish["buff"] = 0;
            OfferAttributes();
            changed();
        });
        OfferAttributes();

        void OfferAttributes() =>
            attributes.Offer(LoverController.GetChildSkillBuffType(wish.GetInt("type")), wish.GetString("buff"), buff =>
            {
                wish["buff"] = int.Parse(buff);
                changed();
            });
    }
}
