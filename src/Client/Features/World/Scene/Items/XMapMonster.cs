/*
 * Fills the map item of a monster from its cell's record, and remembers in mType which type it
 * drew last, so that a refresh changes only texts and health until the type changes or OnDisable
 * forgets it.
 */
namespace Crownmere;

/// <summary>A monster that one lord alone can beat, perhaps after several tries.</summary>
public sealed class XMapMonster : XMapItem
{
    const int None = -1, Whole = 100;

    int mType = None;

    public override void SetItem(JsonTree? data)
    {
        var monster = xWidget<Sprite>("monster");
        monster.SetListener(_ => UIWorldMap.OpenCell(data));
        if (data is null)
            return;
        var type = data.GetInt("info.type");
        // The direction is random, so without this check a mere refresh could turn the monster
        // round.
        if (mType != type)
        {
            mType = type;
            monster.SetSpriteNameAndAdjust($"BS{type}_stand_01");
            monster.GetComponent<SpriteAnimation>()!.NamePrefix = $"BS{type}_stand_";
            monster.Flip = GlobalManager.random.Next(0, 2) == 0 ? Flip.Horizontally : Flip.None;
        }
        xLabel("lv").SetText(data.GetString("lv"));
        xLabel("name").SetText(Localization.Get($"monster_{type}"));
        FitPlate("lvBg");
        var health = data.GetInt("info.hp");
        // The health is a percentage: 45 sets the bar to 0.45. Without the cast the division would
        // give 0 for all below 100.
        xWidget<Slider>("hp_progress").Value = health / (float)Whole;
        xLabel("hp_progress").SetText($"{health}%");
    }

    protected override void OnDisable()
    {
        mType = None;
        base.OnDisable();
    }
}
