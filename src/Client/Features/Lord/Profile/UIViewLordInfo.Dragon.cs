/*
 * Fills the dragon tab of the lord's window from dragon_data.dragon, which counts as no dragon
 * when missing or empty. OnTab calls ShowDragon, and OnShow decides by the same test whether the
 * tab is there.
 */
namespace Crownmere;

/// <remarks>The lord's dragon, when he has one.</remarks>
public sealed partial class UIViewLordInfo
{
    const int MostStars = 5;

    JsonTree? DragonData => viewData!.GetSubJsonTree("dragon_data.dragon") is { Count: > 0 } dragon ? dragon : null;

    void ShowDragon()
    {
        if (DragonData is not { } dragon)
            return;
        var (quality, star) = (dragon.GetInt("eq"), dragon.GetInt("star"));
        xWidget<DragonStage>("DragonInfo").Show(DragonController.GetModel(quality, star), enters: true);
        xLabel("labName").Color = XColorTable.BBCodeToColor(DragonController.GetQualityColor(quality, star));
        xLabel("labName").SetText($"{DragonController.GetQualityName(quality)}   {BuildingStars.Level(dragon.GetInt("lv"))}");
        // Three stars light sprites 1 to 3 and turn 4 and 5 off.
        for (var i = 1; i <= MostStars; i++)
            xWidget<Sprite>($"DragonStar{i}").SetSpriteName(i <= star ? "star_on" : "star_off");
    }
}
