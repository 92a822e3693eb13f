/*
 * Opens the institute's screens with the real technology tables, one action for each named sample.
 * The tables and the institute's place are read only when an action runs, not when the dictionary
 * is built.
 */
namespace Crownmere;

/// <summary>The institute of a player who has just begun.</summary>
sealed class ResearchSamples : ISamples
{
    /// <summary>
    /// Keys of the technology table; the numbers and name keys passed beside them above match those
    /// in UIInstituteTech.s_fields.
    /// </summary>
    const string Army = "1", Economy = "2", Defence = "3", Drill = "DRILL";

    public Dictionary<string, Action> Screens => new()
    {
        ["InstituteTechUI"] = static () => UIInstituteTech.Show(Place),
        ["TechnologyTechUI"] = static () => UITechnologyTech.Show(1, "Institute_2", Field(Army), Place, null),
        ["TechnologyTechUI economy"] = static () => UITechnologyTech.Show(2, "Institute_3", Field(Economy), Place, null),
        ["TechnologyTechUI defence"] = static () => UITechnologyTech.Show(3, "Institute_1", Field(Defence), Place, null),
        ["TechnologyTechItemUI"] = static () => UITechnologyTechItem.Show(1, Drill, Field(Army).GetSubJsonTree(Drill), Place),
        ["TechnologyTechItemDetailUI"] = static () => UITechnologyTechItemDetail.Show(Drill, Field(Army).GetSubJsonTree(Drill)!),
    };

    static string Place => BuildingSamples.PlaceOf(EnumBuildName.Institute);

    /// <summary>
    /// The type must be in the table, since the callers use the result without a null check.
    /// </summary>
    static JsonTree Field(string type) => ZemCityController.GetTechnologyCfgByType(type)!;
}
