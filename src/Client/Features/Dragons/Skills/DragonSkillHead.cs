namespace Crownmere;

/// <summary>The head of every screen about one skill of the dragon: its picture, its name, its level and its stars.</summary>
public sealed class DragonSkillHead : XUIBehaviour
{
    public void Show(string id)
    {
        var own = Dragon.SkillInfo(id);
        xWidget<Sprite>("icon").SetSpriteName(DragonController.SkillIcon(id));
        xLabel("name").SetTextKey(DragonController.SkillName(id));
        xLabel("lv").SetText(own is null ? Localization.Get("word_locked") : BuildingStars.Level(own.GetInt("lv")));
        xSubObject("stars").SetActive(own is not null);
        if (own is not null)
            DragonController.UpdateStar(xWidget<UIGridEx>("stars"), own.GetInt("star"));
    }
}
