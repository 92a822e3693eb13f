namespace Crownmere;

/// <summary>
/// A march on the world map: arrows along its way in the colour that its lord has for the player, and the army that walks there. Where it
/// stands follows from the clock alone.
/// </summary>
public sealed partial class XArmyLine : XUIBehaviour
{
    /// <summary>So many seconds before its arrival an attacking army is there and fights.</summary>
    const int animTime = 5;

    /// <summary>Rebels come from afar: so much of their way shows at each end.</summary>
    const float rebelGradualDis = 300;

    /// <summary>Hunters don't fight in front of their prey but beside it, where they come from.</summary>
    const float Beside = 80;

    /// <summary>Who sets out or comes home stands beside his castle, not before it; upwards that is beyond its towers.</summary>
    const float Gate = 75, Towers = 60;

    /// <summary>So near his castle his name would cover it.</summary>
    const float Near = 200;

    const string Rebels = "lair9_1";

    static readonly string[] s_trails = ["line_1", "line_2", "lineStart", "lineEnd"];

    List<MarchPathInfo> m_pathList = [];
    MarchPathInfo? m_piece;
    bool triggerRebelGradual;
    MapPlate? m_plate;

    /// <summary>The march as the map's list has it.</summary>
    public JsonTree marchInfo { get; private set; } = JsonTree.Empty;

    /// <summary>Where the army stands on the map's plane.</summary>
    public Vector2 ArmyPos => new(xSubObject("armyPanel").LocalPosition.X, xSubObject("armyPanel").LocalPosition.Y);

    /// <summary>Its name on the map.</summary>
    internal MapPlate Plate => m_plate ??= gameObject.GetComponentInChildren<MapPlate>(inactiveToo: true)!;

    internal bool IsSeen => xWidget<Widget>("armyPanel").Alpha > 0;

    /// <summary>How much it matters to the player that he can read whose it is.</summary>
    internal PlateRank Rank => Owner == Lord.uidk || IsHostile || MapRelations.IsOwn(marchInfo.GetString("gid"))
        || MapRelations.IsOwn(marchInfo.GetString("dstGid")) ? PlateRank.Army : PlateRank.Stranger;

    /// <summary>Its name would cover the castle from which it comes or to which it returns, and which bears the same.</summary>
    bool IsHome => !IsRebel && Castle is { } castle && Vector2.Distance(ArmyPos, castle) < Near;

    Vector2? Castle => To switch
    {
        MarchTo.MARCH_TO_OUT => m_pathList[0].startPos,
        MarchTo.MARCH_TO_BACK => m_pathList[^1].endPos,
        _ => null,
    };

    MARCH_TP Kind => marchInfo.GetEnum<MARCH_TP>("tp");

    MarchTo To => marchInfo.GetEnum<MarchTo>("to");

    bool IsRebel => marchInfo.GetString("rebelId") == Rebels;

    string Owner => marchInfo.GetString(IsRebel ? "dstUid" : "uid");

    public override void OnStart()
    {
        xSubObject("army").SetListener(_ => OnTap());
        Plate.LeadTo(OnTap);
    }

    /// <summary>Shows another march, or another state of this one.</summary>
    public void UpdateLine(JsonTree march, List<MarchPathInfo> path)
    {
        (marchInfo, m_piece) = (march, null);
        triggerRebelGradual = IsRebel && Vector2.Distance(path[0].startPos, path[^1].endPos) > 2 * rebelGradualDis;
        foreach (var end in (string[])["lineStart", "lineEnd"])
            xSubObject(end).SetActive(triggerRebelGradual);
        var texture = ResourceManager.LoadTexture("texture/" + LineName());
        foreach (var line in s_trails)
            xWidget<ArrowTrail>(line).Texture = texture;
        if (triggerRebelGradual)
        {
            Lay("lineStart", path[0].startPos, path[0].endPos, 0);
            Lay("lineEnd", path[^1].endPos, path[^1].endPos * 2 - path[^1].startPos, 0);
        }
        ShowName();
        UpdateEmoji();
        UpdateLineClip(path);
        UpdatePos();
    }

    /// <summary>The map has moved, and other parts of the way are in view.</summary>
    public void UpdateLineClip(List<MarchPathInfo> path)
    {
        m_pathList = path;
        var seen = triggerRebelGradual ? [] : path.Where(static piece => piece.inter is not null).ToList();
        for (var i = 0; i < 2; i++)
        {
            var line = $"line_{i + 1}";
            xSubObject(line).SetActive(i < seen.Count);
            if (i < seen.Count && seen[i].inter is var (a, b))
            {
                Lay(line, (a + b) / 2, b, Vector2.Distance(seen[i].startPos, a));
                xWidget<ArrowTrail>(line).Width = (int)MathF.Round(Vector2.Distance(a, b));
            }
        }
    }

    /// <summary>Puts the army where it is now.</summary>
    public void UpdatePos()
    {
        if (To is MarchTo.MARCH_TO_OUT or MarchTo.MARCH_TO_BACK)
            Walk();
        xSubObject("namePlate").SetActive(!OtherManager.HideMarchName && !IsHome);
    }

    void Walk()
    {
        var (start, end) = (marchInfo.GetInt64("startTime"), marchInfo.GetInt64("endTime"));
        var (whole, walk) = (Math.Max(1, end - start), Math.Max(1, end - start - (FightsAtEnd ? animTime : 0)));
        var time = (float)(Math.Clamp((TimeMgr.instance.GetTimeStampMilli2() - start) / walk, 0, 1) * whole);
        var piece = m_pathList.Find(piece => time <= piece.needTime) ?? m_pathList[^1];
        if (m_piece is null || (piece.startPos, piece.endPos) != (m_piece.startPos, m_piece.endPos))
        {
            m_piece = piece;
            UpdateArmyAnimation(AngleOf(piece.endPos - piece.startPos));
        }
        var share = piece.pathTime > 0 ? Math.Clamp(1 - (piece.needTime - time) / piece.pathTime, 0, 1) : 1;
        var at = Vector2.Lerp(piece.startPos, piece.endPos, share);
        xSubObject("armyPanel").LocalPosition = new(at + Ahead(at) + Aside(at), 0);
        UpdateArmyPanelAlpha(time / whole * Vector2.Distance(m_pathList[0].startPos, m_pathList[^1].endPos));
    }

    /// <summary>Where an army sets out it is soon overtaken by its own time, and at home it waits for that.</summary>
    Vector2 Ahead(Vector2 at)
    {
        var (first, last) = (m_pathList[0], m_pathList[^1]);
        var way = To == MarchTo.MARCH_TO_OUT ? first.endPos - first.startPos : last.startPos - last.endPos;
        if (Castle is not { } castle || way == default) return default;
        way = Vector2.Normalize(way);
        var gate = Math.Min(Gate + Towers * Math.Max(0, way.Y), Vector2.Distance(first.startPos, last.endPos) / 2);
        return way * Math.Max(0, gate - Vector2.Distance(castle, at));
    }

    /// <summary>Hunters leave the straight line when they come near.</summary>
    Vector2 Aside(Vector2 at)
    {
        var last = m_pathList[^1];
        if (To != MarchTo.MARCH_TO_OUT || Kind is not (MARCH_TP.MARCH_TP_MONSTER or MARCH_TP.MARCH_TP_MONSTER_NEW))
            return default;
        var side = Facing(AngleOf(last.endPos - last.startPos)).IsMirrored ? Beside : -Beside;
        return new(side * Math.Max(0, 1 - Vector2.Distance(at, last.endPos) / (2 * Beside)), 0);
    }

    /// <summary>Rebels fade on their way and come into sight again before they arrive.</summary>
    void UpdateArmyPanelAlpha(float gone)
    {
        var left = Vector2.Distance(m_pathList[0].startPos, m_pathList[^1].endPos) - gone;
        xWidget<Widget>("armyPanel").Alpha = !triggerRebelGradual ? 1
            : gone > rebelGradualDis && left > 2 * rebelGradualDis ? 0
            : Math.Min(1, gone <= rebelGradualDis ? 1.2f - gone / rebelGradualDis : 1.5f - left / (2 * rebelGradualDis));
    }

    void ShowName()
    {
        var name = XPlayerName.WithTag(marchInfo.GetString("gName"), marchInfo.GetString("name"));
        xLabel("name").SetText($"[{MapRelations.OfMarch(marchInfo, Owner)}]{name}[-]");
        xWidget<Widget>("namePlate").Width = xLabel("name").Width + 24;
    }

    /// <summary>The name and what the army says stay readable from further off.</summary>
    /// <param name="arrows">How large the arrows of its way are.</param>
    public void ScaleSigns(float scale, float arrows)
    {
        foreach (var line in s_trails)
            xWidget<ArrowTrail>(line).Size = arrows;
        Plate.Scale(scale);
        xSubObject("ContainerEmoji").LocalScale = new(scale, scale, 1);
    }

    void UpdateEmoji()
    {
        var picture = UIArmyMarchDetail.S_ARMY_EMOJI.GetString(marchInfo.GetString("emoji"));
        xSubObject("ContainerEmoji").SetActive(picture != "" && !OtherManager.HideMarchEmo);
        xWidget<Sprite>("emoji").SetSpriteName(picture);
    }

    string LineName() => (Owner == Lord.uidk, IsRebel) switch
    {
        (true, true) => triggerRebelGradual ? "army_line_rebel_self" : "army_line_1",
        (true, false) => "army_line_3",
        _ when triggerRebelGradual => "army_line_rebel",
        _ when MapRelations.IsOwn(marchInfo.GetString("gid")) => "army_line_4",
        _ when MapRelations.IsOfEnemyKingdom(marchInfo) || IsHostile => "army_line_1",
        _ => "army_line_2",
    };

    bool IsHostile => marchInfo.GetString("dstUid") == Lord.uidk && To == MarchTo.MARCH_TO_OUT
        && Kind is MARCH_TP.MARCH_TP_OCCUPY or MARCH_TP.MARCH_TP_SCOUT or MARCH_TP.MARCH_TP_ATK_PLAYER or MARCH_TP.MARCH_TP_MASS_PUBLISH;

    /// <summary>Puts a trail at a place, turned towards another one.</summary>
    void Lay(string line, Vector2 at, Vector2 to, float before)
    {
        var go = xSubObject(line);
        (go.LocalPosition, go.LocalAngles) = (new(at, 0), new(0, 0, AngleOf(to - at)));
        xWidget<ArrowTrail>(line).Before = before;
    }

    /// <summary>Degrees from the right, against the clock.</summary>
    static float AngleOf(Vector2 way) => (MathF.Atan2(way.Y, way.X) * 180 / MathF.PI + 360) % 360;
}
