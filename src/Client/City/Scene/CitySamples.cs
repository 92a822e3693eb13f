/*
 * Maps the name CityMenuUI to an action that opens the building menu on the sample target with
 * three fixed buttons.
 */
namespace Crownmere;

/// <summary>The menu that opens around a building.</summary>
sealed class CitySamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["CityMenuUI"] = static () => UICityMenu.Show(Samples.Target,
        [
            new("Details", "btn_xiangqingtanhao", null), new("Upgrade", "btn_shengjihuangjiantou", null), new("Help", "btn_bangzhu", null),
        ]),
    };
}
