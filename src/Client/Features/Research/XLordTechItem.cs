using System.Globalization;

namespace Crownmere;

/// <summary>A technology on a tree: its picture, name and level. It lies dark while something that it needs isn't researched.</summary>
public sealed class XLordTechItem : XUIBehaviour
{
    const float HalfColumn = 82.5f;
    const int FirstRow = 684, RowHeight = 314;

    public ZemCityController? m_zemCtrl { get; private set; }

    /// <summary>Technologies by the levels that the player has; none before his first research.</summary>
    public JsonTree? curServerTechCfg { get; private set; }

    public bool isUpgrade { get; private set; } = true;

    /// <summary>Off for a technology that stands alone and stays where the layout puts it.</summary>
    public bool SetPos { get; set; } = true;

    Sprite m_icon => xWidget<Sprite>("Icon");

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
        var (level, last) = (CurServerTech?.GetInt(iconName) ?? 0, techData.Count - 1);
        // A level that the tables have lost shows as the last one that they know.
        var row = techData.GetTree(Math.Min(level, last).ToString(CultureInfo.InvariantCulture));
        if (SetPos)
        {
            ConfigPosTranToLocalPos(row.GetInt("pos.x"), row.GetInt("pos.y"), max_colunm, out var x, out var y);
            gameObject.LocalPosition = new(x, y, gameObject.LocalPosition.Z);
        }
        m_icon.SetSpriteName(iconName);
        xLabel("name").SetTextKey(row.GetString("name_key"));
        xWidget<Slider>("progressBar").Value = (float)level / Math.Max(1, last);
        xLabel("progressBar").SetText($"{level}/{last}");
        UpdataNeedTech(row);
        SetRedPoint(false);
    }

    public void UpdataNeedTech(JsonTree tech) // sic
    {
        var (all, oneOf) = (tech.GetSubJsonTree("need_tech"), tech.GetSubJsonTree("need_either_tech"));
        var isOpen = all is null && oneOf is null || ReturnIsUpgrade(all, oneOf);
        xSubObject("mask").SetActive(!isOpen);
        m_icon.SetGrey(!isOpen);
    }

    /// <summary>Whether all of the first and at least one of the second are researched.</summary>
    public bool ReturnIsUpgrade(JsonTree? needTech, JsonTree? need_either_tech) =>
        isUpgrade = needTech?.GetKeysArray().All(id => IsReached(needTech, id)) != false
            && need_either_tech?.GetKeysArray().Any(id => IsReached(need_either_tech, id)) != false;

    public void SetRedPoint(bool isShow) => gameObject.SetGuidePoint(isShow);

    bool IsReached(JsonTree needed, string id) => curServerTechCfg is not null && curServerTechCfg.GetInt(id) >= needed.GetInt(id);
}
