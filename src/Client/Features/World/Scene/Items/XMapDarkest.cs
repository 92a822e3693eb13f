/*
 * Fills a lair's item from its cell's record: "info.id" picks the row of "tolvar_lair", whose
 * "lair_monster" chooses between an animated monster and the still boss picture, and the same id
 * gives the name and the kind of level badge.
 */
namespace Crownmere;

/// <summary>The lair of monsters that only many lords together can beat.</summary>
public sealed class XMapDarkest : XMapItem
{
    const string Rebels = "lair9_1", NeverMirrored = "BS13";

    public override void SetItem(JsonTree? data)
    {
        var monster = xWidget<Sprite>("monster");
        // Set before the check, so that the tap handler follows the new record even when no row is
        // found.
        monster.SetListener(_ => UIWorldMap.OpenCell(data));
        var id = data?.GetString("info.id") ?? "";
        if (data is null || ConfigManager.GetConfig("tolvar_lair", id) is not { } row)
        {
            GlobalManager.LogError("tolvar_lair cfg is null " + id);
            return;
        }
        var stem = row.GetString("lair_monster");
        var animation = monster.GetComponent<SpriteAnimation>()!;
        // Switched both ways, since the item may have shown an animated lair before.
        animation.IsPlaying = stem != "";
        if (stem != "")
            animation.NamePrefix = stem + "_stand_";
        else
            monster.SetSpriteName(PictureOf(MAP_TP.BOSS));
        monster.MakePixelPerfect();
        // The same cell always shows the same side.
        monster.Flip = stem is not ("" or NeverMirrored) && ((int)pos.X * 31 + (int)pos.Y) % 4 < 2 ? Flip.Horizontally : Flip.None;

        xLabel("name").SetText(Localization.Get(id));
        // Takes its width from the name's label, so the name must be set first.
        FitPlate("lvBg", "rebelLvInfo");
        var isRebels = id == Rebels;
        xSubObject("lvBg").SetActive(!isRebels);
        xSubObject("rebelLvInfo").SetActive(isRebels);
        xLabel(isRebels ? "rebelLv" : "lv").SetText(data.GetString("lv"));
        xSubObject("beingMass").SetActive(data.GetInt("info.beingMass") > 0);
    }
}
