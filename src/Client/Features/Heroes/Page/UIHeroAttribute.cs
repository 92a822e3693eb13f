/*
 * Lists a hero's computed values with icon, name, amount and rating. Show passes an id; OnShow
 * looks up the player's hero by it or falls back to the config row, lets HeroController work out
 * the values, and fills one line per key that PropertyFormatMgr admits.
 */
namespace Crownmere;

/// <summary>Who a hero is, and all his values with what they are worth in battle.</summary>
public sealed class UIHeroAttribute : XUI
{
    public UIHeroAttribute() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string hero_id) => UIMgr.instance.ShowUI("HeroAttributeUI", JsonTree.Create("id", hero_id));

    public override void OnStart() => xButton("AttributeDetailBtn").SetListener(static _ => UIHeroAttributeRule.Show());

    public override void OnShow(XEvent e)
    {
        var id = e.ps.GetString("id");
        var row = ConfigManager.GetRow("hero", id);
        xLabel("HeroDesc").SetTextKey(row.GetString("desc"));
        if (Heroes.GetHeroByID(id) is not { } hero)
        {
            // A hero whom the player lacks is built from the config row. The copy matters, since
            // the id is written into it and the table's row must stay as it is.
            hero = row.Clone();
            hero["id"] = id;
        }
        var values = HeroController.GetHeroProp(hero).GetSubJsonTree("n_cp")!;
        xWidget<XList>("AttributeList").Fill(values.GetKeysArray().Where(static key => PropertyFormatMgr.IsShowProp(key, false)),
            (line, key) =>
        {
            var value = values.GetFloat(key);
            var rate = PropertyFormatMgr.GetPropRate(key, value, hero.GetInt("lv", 1));
            line.GetWidget<Sprite>("icon").SetSpriteName(HeroChanges.SignOf(key));
            line.GetWidget<Label>("name").SetTextKey(key);
            line.GetWidget<Label>("value").SetText(PropertyFormatMgr.FormatPropValue(key, value));
            // A rating of "" or "0" leaves the label empty instead of showing "(0)".
            line.GetWidget<Label>("rate").SetText(rate is "" or "0" ? "" : $"{Tints.Better}({rate})[-]");
        });
    }
}
