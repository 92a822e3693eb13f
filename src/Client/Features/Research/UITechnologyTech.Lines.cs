namespace Crownmere;

/// <remarks>
/// The lines from each technology to those that it needs: straight ones within a row or column, else a bar half way between the
/// rows with a piece up and a piece down. Technologies with one need in common share the piece that leaves it, and a technology's
/// own needs share the piece that reaches it. Other trees are drawn with them too.
/// </remarks>
public sealed partial class UITechnologyTech
{
    public const string LINE = "progresslanxian", LINE_ACTIVATED = "progress_huangxian", LINE_EITHER_ACTIVATED = "progress_hongxian";

    const int BesideRow = 30, BarEnds = 15;

    /// <summary>A technology and one of its needs, by their places in the grid and on the tree.</summary>
    readonly record struct Link((int Column, int Row) Own, (int Column, int Row) Need, int Columns, bool IsEither, bool IsMet, bool IsOnly)
    {
        public Vector2 From => Place(Need);

        public Vector2 To => Place(Own);

        public bool IsStraight => Own.Column == Need.Column || Own.Row == Need.Row;

        Vector2 Place((int Column, int Row) at)
        {
            XLordTechItem.ConfigPosTranToLocalPos(at.Column, at.Row, Columns, out var x, out var y);
            return new(x, y);
        }
    }

    public static void LineList(JsonTree techCfgList, XList lineList, JsonTree? serverTech, XList pointList, int max_colunm)
    {
        lineList.Clear();
        lineList.Resize(FindDragLineNum(techCfgList));
        pointList.Clear();
        var (next, prepared) = (0, lineList.count);
        foreach (var (id, _) in techCfgList)
        {
            foreach (var kind in (ReadOnlySpan<string>)["need_tech", "need_either_tech"])
            {
                var needs = techCfgList.GetTree($"{id}.0.{kind}");
                foreach (var need in needs.GetKeysArray().Where(need => JudgeTechType(techCfgList, need)))
                {
                    var link = new Link(Cell(techCfgList, id), Cell(techCfgList, need), max_colunm, kind == "need_either_tech",
                        CheckLineActivity(serverTech, needs.GetInt(need), need), needs.Count == 1);
                    if (link.IsStraight)
                        DrawStraight(lineList[next++], link);
                    else
                    {
                        DrawElbow(lineList, lineList[next], lineList[next + 1], link);
                        SetPoint(pointList, link.To.X, link.From.X, (link.To.Y + link.From.Y) / 2, link.IsMet);
                        next += 2;
                    }
                }
            }
        }
        for (; next < prepared; next++)
            lineList[next].gameObject.SetActive(false);
    }

    /// <summary>How many pieces to prepare; a few may stay unused.</summary>
    public static int FindDragLineNum(JsonTree curTypeTech)
    {
        var count = 0;
        foreach (var (id, _) in curTypeTech)
        {
            foreach (var kind in (ReadOnlySpan<string>)["need_tech", "need_either_tech"])
            {
                var needs = curTypeTech.GetTree($"{id}.0.{kind}");
                count += needs.GetKeysArray().Where(need => JudgeTechType(curTypeTech, need))
                    .Sum(need => needs.Count == 1 && JudgePos(Position(curTypeTech, id), Position(curTypeTech, need)) ? 1 : 2);
            }
        }
        return count;
    }

    public static bool JudgeTechType(JsonTree curTypeTech, string curTechId) => curTypeTech.IsSubJsonTree(curTechId);

    /// <summary>Whether two places share a column or a row.</summary>
    public static bool JudgePos(JsonTree curTechPos, JsonTree needTechPos) =>
        curTechPos.GetInt("x") == needTechPos.GetInt("x") || curTechPos.GetInt("y") == needTechPos.GetInt("y");

    public static bool HasLine(XList lineList, string v) => lineList.children.Exists(line => line.gameObject.Name == v);

    public static bool CheckLineActivity(JsonTree? serverTech, int tech, string tech_id) =>
        serverTech?.GetString(tech_id) is { Length: > 0 } && serverTech.GetInt(tech_id) >= tech;

    public static void SetLineSp(Sprite? icon, bool activity_line)
    {
        icon.SetSpriteName(activity_line ? LINE_ACTIVATED : LINE);
        icon.SetGrey(!activity_line);
    }

    public static void SetEitherLineSp(Sprite? icon, bool activity_line)
    {
        if (icon is null)
            return;
        icon.SetSpriteName(activity_line ? LINE_ACTIVATED : LINE_EITHER_ACTIVATED);
        icon.Depth = activity_line ? 2 : -2;
    }

    /// <summary>Sets a stone on both ends of a bar.</summary>
    public static void SetPoint(XList pointList, float curPosX, float targetPosX, float y, bool activity_line)
    {
        foreach (var x in (ReadOnlySpan<float>)[curPosX, targetPosX])
        {
            var point = (Sprite)pointList.AddElement(false)!;
            point.gameObject.LocalPosition = new(x, y, 0);
            point.SetSpriteName(activity_line ? "image_zhuangshi_2" : "image_zhuangshi_1");
            point.Depth += activity_line ? 1 : 0;
        }
    }

    static void DrawStraight(Widget line, Link link)
    {
        var (from, to) = (link.From, link.To);
        var isLevel = from.X != to.X;
        Draw(line, link, Name(link.Need, link.Own), (from + to) / 2 + new Vector2(0, isLevel ? BesideRow : 0),
            isLevel ? Length(from.X, to.X) : Length(from.Y, to.Y), Pivot.Center, -1);
        if (isLevel)
            Lay(line);
    }

    static void DrawElbow(XList lineList, Widget bar, Widget second, Link link)
    {
        var (from, to) = (link.From, link.To);
        var half = Length(from.Y, to.Y) / 2;
        Draw(bar, link, Name(link.Need, link.Own), (from + to) / 2, Length(from.X, to.X) + BarEnds, Pivot.Center, -2);
        Lay(bar);

        // A need of its own is left by a piece that others may use too; several needs meet in the piece that reaches the technology.
        Upright(second, Name(link.Need, link.Own), !link.IsOnly);
        var name = link.IsOnly || link.IsEither
            ? Name(link.Need, (link.Need.Column, link.Own.Row))
            : Name((link.Own.Column, link.Need.Row), link.Own);
        if (link.IsEither || !HasLine(lineList, name))
            Upright(lineList.AddElement(false)!, name, link.IsOnly);

        void Upright(Widget line, string name, bool leavesNeed) =>
            Draw(line, link, name, leavesNeed ? from : to, half, leavesNeed ? Pivot.Top : Pivot.Bottom, -1);
    }

    static void Draw(Widget line, Link link, string name, Vector2 at, int length, Pivot pivot, int depth)
    {
        line.gameObject.Name = name;
        line.Pivot = pivot;
        line.gameObject.LocalPosition = new(at, line.gameObject.LocalPosition.Z);
        line.Height = length;
        if (link.IsEither)
            SetEitherLineSp(line as Sprite, link.IsMet);
        else
        {
            line.Depth = depth;
            SetLineSp(line as Sprite, link.IsMet);
        }
    }

    static void Lay(Widget line) => line.gameObject.LocalAngles = new(0, 0, 90);

    static string Name((int Column, int Row) from, (int Column, int Row) to) =>
        $"x{from.Column}y{from.Row}-x{to.Column}y{to.Row}";

    static int Length(float a, float b) => (int)MathF.Round(Math.Abs(a - b));

    static JsonTree Position(JsonTree technologies, string id) => technologies.GetTree(id + ".0.pos");

    static (int, int) Cell(JsonTree technologies, string id) =>
        (Position(technologies, id).GetInt("x"), Position(technologies, id).GetInt("y"));
}
