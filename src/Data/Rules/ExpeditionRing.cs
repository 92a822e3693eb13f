namespace Crownmere;

/// <summary>
/// The colours of the cells that players fill themselves on the heroes' expedition. They rise with the steps that were taken.
/// </summary>
public static class ExpeditionRing
{
    public const int Gold = 1, Violet = 2, Blue = 3;

    /// <param name="tag">The colour in which the cell began.</param>
    /// <param name="epic">The steps that count for golden prizes.</param>
    /// <param name="advanced">The steps that count for violet ones.</param>
    public static int QualityOf(ITables tables, int tag, int epic, int advanced) => tag switch
    {
        Violet when epic >= tables["tolvar_rule"].GetInt("heroevent_rate1") => Gold,
        Blue when advanced >= tables["tolvar_rule"].GetInt("heroevent_rate2") => Violet,
        _ => tag,
    };
}
