/*
 * Fills one panel with a soldier's figure, name, bars and counts, joining his row in the table
 * "soldier" with what City knows about the player's army. UpdateView writes the whole panel in one
 * pass, while the static Count needs no panel and only builds the text.
 */
using Crownmere.Engine.Figures;

namespace Crownmere;

/// <summary>A soldier with his strength and how many of him there are. Its layout is the part "soldier_info".</summary>
public sealed class SelectSoldierView(GameObject panel)
{
    /// <summary>How many soldiers stand in the city, and how many there are in all.</summary>
    public static string Count(string soldier) =>
        $"{XUtil.ToFormatString(City.GetUpgradeSoliderCount(soldier), 1)} ({XUtil.ToFormatString(City.GetSoliderCount(soldier), 1)})";

    public void UpdateView(string selectSoldier, bool isGrey = false)
    {
        var soldier = ConfigManager.GetConfig("soldier", selectSoldier)!;
        var property = soldier.GetSubJsonTree("property")!;
        // The three entries belong to attack, defense and hit points in that order, and each one
        // is the full length of its bar.
        var most = City.GetSoldierMaxValue();
        // Grey touches only the figure; name, bars and counts stay as for any soldier.
        panel.GetWidget<FigureStand>("Icon").Row = isGrey ? SoldierFigures.Of(selectSoldier).InGrey() : SoldierFigures.Of(selectSoldier);
        panel.GetWidget<Label>("Name").SetTextKey(soldier.GetString("name"));
        panel.GetWidget<Label>("Strength").SetText(Localization.Get("teleport_function_78", soldier.GetInt("strength")));
        panel.GetWidget<Label>("DamageAdd").SetTextKey(soldier.GetInt("range") == 2 ? "longRange_suggest" : "infantry_suggest");
        panel.GetWidget<Label>("SoldierNum").SetText(Count(selectSoldier));
        ShowBar("SoldierAtk", property.GetInt("atk_p") + property.GetInt("atk_m"), most[0]);
        ShowBar("SoldierDefense", property.GetInt("def_p") + property.GetInt("def_m"), most[1]);
        ShowBar("SoldierHp", property.GetInt("hp_max"), most[2]);
        panel.GetWidget<Button>("DetailInfo").SetListener(_ => UISoldierDetail.Show(selectSoldier));
    }

    void ShowBar(string name, int value, int most)
    {
        // The cast must come before the division, as whole numbers would give 0 for each value
        // below most: 150 of 600 fills 0.25.
        panel.GetWidget<Slider>(name).Value = (float)value / most;
        panel.GetElement(name).GetWidget<Label>("Label").SetText(XUtil.ToFormatString(value, 1));
    }
}
