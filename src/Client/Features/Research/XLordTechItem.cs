namespace Crownmere;

/// <summary>A technology of the institute, or a talent of the lord.</summary>
public sealed class XLordTechItem : TechNode
{
    const float HalfColumn = 82.5f;
    const int FirstRow = 684, RowHeight = 314;

    public ZemCityController? m_zemCtrl { get; private set; }

    /// <summary>Technologies by the levels that the player has; none before his first research.</summary>
    public JsonTree? curServerTechCfg { get; private set; }

    public bool isUpgrade { get; private set; } = true;

    /// <summary>Where a place of the tree's grid lies. Columns count from 1, rows from 0.</summary>
    public static void ConfigPosTranToLocalPos(int ix, int iy, int max_column, out float x, out float y) =>
        (x, y) = ((2 * ix - max_column - 1) * HalfColumn, FirstRow - RowHeight * iy);

    public static int GetMaxColunm(JsonTree techData) => techData.Values.OfType<JsonTree>() // sic
        .Select(static levels => (JsonTreeEx.GetFirstPair(levels)?.Value as JsonTree)?.GetInt("pos.x") ?? 0).DefaultIfEmpty().Max();

    /// <param name="iconName">The technology's id, which names its picture too.</param>
    /// <param name="techData">The rows of its levels.</param>
    public void SetInfo(string iconName, JsonTree techData, ZemCityController m_zem, JsonTree? CurServerTech, int max_colunm)
    {
        (m_zemCtrl, curServerTechCfg) = (m_zem, CurServerTech);
        var level = CurServerTech?.GetInt(iconName) ?? 0;
        UpdataNeedTech(Place(iconName, techData, level, max_colunm));
        ShowLevel(level, techData);
        SetRedPoint(false);
    }

    public void UpdataNeedTech(JsonTree tech) // sic
    {
        var (all, oneOf) = (tech.GetSubJsonTree("need_tech"), tech.GetSubJsonTree("need_either_tech"));
        Lock((all is not null || oneOf is not null) && !ReturnIsUpgrade(all, oneOf));
    }

    /// <summary>Whether all of the first and at least one of the second are researched.</summary>
    public bool ReturnIsUpgrade(JsonTree? needTech, JsonTree? need_either_tech) =>
        isUpgrade = needTech?.GetKeysArray().All(id => IsReached(needTech, id)) != false
            && need_either_tech?.GetKeysArray().Any(id => IsReached(need_either_tech, id)) != false;

    public void SetRedPoint(bool isShow) => gameObject.SetGuidePoint(isShow);

    bool IsReached(JsonTree needed, string id) => curServerTechCfg is not null && curServerTechCfg.GetInt(id) >= needed.GetInt(id);
}
