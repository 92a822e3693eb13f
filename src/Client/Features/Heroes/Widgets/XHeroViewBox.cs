/*
 * Draws a hero's icon, level and border from a table row, and can put a grey copy in place of the
 * icon. The setters switch on the parts they fill, and Clear switches all four off.
 */
namespace Crownmere;

/// <summary>A plain box with a hero's face and level, as a table has them.</summary>
public sealed class XHeroViewBox : XUIBehaviour
{
    static readonly string[] s_parts = ["level", "Border", "Icon", "icon_gray"];

    public void SetHero(string heroID) => SetHero(ConfigManager.GetRow("object", heroID));

    public void SetHero(JsonTree heroProp)
    {
        SetIcon(heroProp.GetString("icon"));
        xSubObject("level").SetActive(true);
        xLabel("level").SetText(BuildingStars.Level(heroProp.GetInt("level")));
        xSubObject("Border").SetActive(true);
    }

    public void SetIcon(string spriteName)
    {
        xSubObject("Icon").SetActive(true);
        xWidget<Sprite>("Icon").SetSpriteName(spriteName);
    }

    /// <summary>Shows the face without its colours.</summary>
    public void SetIconGray(bool b)
    {
        xSubObject("Icon").SetActive(!b);
        xSubObject("icon_gray").SetActive(b);
        // The copy takes its sprite from Icon, so the icon must be set before this is called.
        xWidget<Sprite>("icon_gray").SetSpriteName(xWidget<Sprite>("Icon").SpriteName);
        xWidget<Sprite>("icon_gray").Grey = true;
    }

    public void Clear()
    {
        // Only hides the parts; sprite and text stay until they are set again.
        foreach (var part in s_parts)
            xSubObject(part).SetActive(false);
    }
}
