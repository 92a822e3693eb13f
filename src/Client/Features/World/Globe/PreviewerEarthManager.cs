namespace Crownmere;

/// <summary>
/// The globes of all kingdoms. They stand in a ring: from afar the player turns the ring and sees several, close by he turns one globe and
/// reads the names of its kingdoms.
/// </summary>
public sealed partial class PreviewerEarthManager : XUIBehaviour
{
    public enum State { None, MainView, MacroscopicView }

    /// <summary>How far the camera stands: at the beginning, close by, afar, and where one view becomes the other.</summary>
    const float initViewDis = -20, mainViewDis = -13, macroscopicViewDis = -22.3f, switchDis = -15.8f;

    const float initRotationAngle = 20, bornRotationTime = .8f, bornMoveTime = 2.2f;

    const float minUIScale = .5f, fieldAngle = 80, transAngle = 60;

    const int MineWar = 7;

    /// <summary>What names a globe, and a kingdom on it.</summary>
    public Template earth_item = null!, earth_kingdom_item = null!;

    /// <summary>The camera: its z says how far it stands.</summary>
    public GameObject CameraTf = null!;

    /// <summary>Each motion has an object of its own to run on.</summary>
    public GameObject m_scaleTween = null!, m_dragTween = null!, m_earthMoveTween = null!;

    /// <summary>The names lie here, around the middle of the picture.</summary>
    public GameObject UIRoot = null!;

    readonly List<PreviewerEarth> m_earthList = [];

    PreviewerEarth m_curEarth = null!;
    GlobePicture m_picture = null!;
    float m_ring;
    State m_curState;
    bool m_isMoved;
    (int First, int Last) m_range;

    float m_zoom
    {
        get => CameraTf.LocalPosition.Z;
        set => CameraTf.LocalPosition = new(0, 0, value);
    }

    /// <summary>Told which kingdoms the globe in front has, its war zone, and whether there are globes on both sides.</summary>
    public Action<string, string, bool, bool>? KingdomRangeCb { get; set; }

    /// <summary>The player's own kingdom.</summary>
    public int CurKid { get; private set; }

    protected override void Awake() => m_picture = GetComponent<GlobePicture>()!;

    public override void OnStart()
    {
        FollowDrags(gameObject);
        gameObject.SetListener(_ =>
        {
            var at = gameObject.ToLocal(Desktop.ToWorld(Touches.Current.Window));
            OnClick(new(at.X, at.Y));
        }, "NULL");
    }

    /// <summary>The kingdoms that show on globes. Those of the mine war don't, nor those that have become part of another.</summary>
    public static List<JsonTree> GetServerList(JsonTree data) =>
        data.GetSubJsonTreeList("server").FindAll(static server => server.GetInt("earth_hide") == 0 && server.GetInt("map_id") != MineWar);

    /// <summary>Puts the kingdoms on globes: each war zone begins a new one.</summary>
    /// <param name="servers">The kingdoms' records.</param>
    /// <param name="most">How many a globe takes; 0 for all of a zone.</param>
    public static List<JsonTree[]> Group(IEnumerable<JsonTree> servers, int most) =>
        [.. servers.Where(static server => !WorldController.HideInServer(server.GetInt("map_id")))
            .OrderBy(static server => server.GetInt("kid")).GroupBy(static server => server.GetInt("cross_zone"))
            .OrderBy(static zone => zone.Key)
            .SelectMany(zone => zone.Chunk(most > 0 ? Math.Min(most, GlobeShape.Places) : GlobeShape.Places))];

    /// <param name="data">The list of kingdoms, as the server gives it.</param>
    public void Show(JsonTree data)
    {
        Close();
        CurKid = Servers.GetCurKid();
        foreach (var kingdoms in Group(GetServerList(data), data.GetInt("earth_server")))
        {
            var name = earth_item.Build(UIRoot);
            name.GetWidget<Label>("Label").SetText(RangeOf(kingdoms[0].GetInt("kid"), kingdoms[^1].GetInt("kid"), " - "));
            var earth = new PreviewerEarth(m_earthList.Count, kingdoms, name);
            name.SetListener(_ => MoveTargetEarth(earth, false));
            m_earthList.Add(earth);
        }
        if (m_earthList.Count == 0)
            return;
        // Whoever comes from a kingdom that doesn't show begins at the first globe.
        m_curEarth = m_earthList.Find(earth => earth.Kingdoms.Contains(CurKid)) ?? m_earthList[0];
        (m_ring, targetAngle, m_zoom) = (m_curEarth.Angle, m_curEarth.Angle, initViewDis);
        UpdateKingdomRangeInfo(m_curEarth);
        InitCameraField();
    }

    public void Close()
    {
        foreach (var earth in m_earthList)
            earth.Clear();
        m_earthList.Clear();
        KillTween(m_scaleTween, m_dragTween, m_earthMoveTween);
        (m_curState, m_range) = (State.None, default);
        canClick = canScale = canDrag = isScaling = isDragStart = false;
        ignoreScale = true;
        m_picture.Globes.Clear();
    }

    public override void OnRenderFrameUpdate()
    {
        if (!m_isMoved || m_earthList.Count == 0)
            return;
        m_isMoved = false;
        ChangeView();
        Draw();
    }

    /// <summary>Fills a kingdom's label anew, when something about it has changed.</summary>
    public void UpdateKingdomInfo(int kid)
    {
        if (EarthOf(kid) is { } earth && earth.LabelOf(kid) is { } label)
            Fill(label, earth.ServerOf(kid));
    }

    /// <summary>What the server says of a kingdom; null when it has no place on the globes.</summary>
    public JsonTree? RecordOf(int kid) => EarthOf(kid)?.ServerOf(kid);

    PreviewerEarth? EarthOf(int kid) => m_earthList.Find(earth => earth.Kingdoms.Contains(kid));

    /// <summary>The camera comes near, while the player's own kingdom turns to the front.</summary>
    void InitCameraField()
    {
        var facing = Facing(m_curEarth, m_curEarth.Kingdoms.Contains(CurKid) ? CurKid : m_curEarth.Kingdoms[0]);
        var from = Quaternion.CreateFromAxisAngle(Vector3.UnitY, initRotationAngle * MathF.PI / 180) * facing;
        TurnTo(m_curEarth, from, facing, bornRotationTime, null);
        Run(m_scaleTween, bornMoveTime, initViewDis, mainViewDis, z => m_zoom = z, () =>
        {
            m_curState = State.MainView;
            Release();
        }).Ease = Ease.EaseOut;
    }

    void ChangeView()
    {
        if (m_curState == State.MacroscopicView && m_zoom > switchDis)
            m_curState = State.MainView;
        else if (m_curState == State.MainView && ignoreScale && m_zoom <= switchDis)
            m_curState = State.MacroscopicView;
        if (m_curState != State.MacroscopicView)
            return;
        var nearest = GetNearestEarth();
        if (nearest != m_curEarth)
        {
            m_curEarth = nearest;
            UpdateKingdomRangeInfo(nearest);
        }
    }

    void Draw()
    {
        var isFar = m_curState == State.MacroscopicView;
        m_picture.Globes.Clear();
        foreach (var earth in m_earthList.OrderByDescending(earth => PlaceOf(earth).Length()))
        {
            var place = PlaceOf(earth);
            var isInSight = Math.Abs(GlobeShape.Project(place).X) < m_picture.Width / 2f + GlobeShape.DiscRadius(place.Length());
            if (isInSight)
                m_picture.Globes.Add((place, earth.Turn));
            earth.ShowEarthUI(isInSight && (isFar || m_curState == State.None && earth != m_curEarth), place);
            if (earth == m_curEarth && !isFar)
                earth.ShowKingdomUI(place, UIScale, fieldAngle, transAngle, MakeLabel);
            else
                earth.HideKingdoms();
        }
        m_picture.MarkChanged();
    }

    /// <summary>From 0 for the view of all globes to 1 for that of a single one.</summary>
    float Nearness => Math.Clamp((m_zoom - macroscopicViewDis) / (mainViewDis - macroscopicViewDis), 0, 1);

    /// <summary>Labels shrink with the globe.</summary>
    float UIScale => Maths.Lerp(minUIScale, 1, Nearness);

    Vector3 PlaceOf(PreviewerEarth earth) => earth.Place(m_ring, m_zoom, Nearness);

    void UpdateKingdomRangeInfo(PreviewerEarth earth)
    {
        var range = (earth.Kingdoms[0], earth.Kingdoms[^1]);
        if (range == m_range)
            return;
        m_range = range;
        KingdomRangeCb?.Invoke(RangeOf(range.Item1, range.Item2, "-"), earth.WarZone, earth.Id != 0, earth.Id != m_earthList.Count - 1);
    }

    static string RangeOf(int first, int last, string between) => first == last ? $"K{first}" : $"K{first}{between}K{last}";
}
