/*
 * Stages a fight that goes on until the screen closes. Stage clears the last field, builds the
 * next and fills m_teams with units and their bars. OnRenderFrameUpdate then starts a blow on each
 * beat, and Hit shows its effect on the victim a little later. Clear must take down both the scene
 * and the bars, before a new field and on closing.
 */
using Crownmere.Engine.Figures;

namespace Crownmere;

/// <summary>
/// Two teams who strike at each other for ever on a battlefield of the game. Nobody wins: it is only there to be looked at.
/// </summary>
public sealed class UIGalleryBattle : XUI
{
    /// <summary>
    /// The least time between two blows. It is shorter than the 0.6 that a hit takes to land, so
    /// the next blow can start before the last one has struck.
    /// </summary>
    const float Beat = 0.45f;

    static readonly string[] s_fields = ["jingjichang", "glade", "autumn", "ruins", "snowfield", "frozenwood", "desert", "dunes",
        "underworld", "skillpreview"];

    /// <summary>Model, column and row of the field; those beyond the middle look at the others.</summary>
    static readonly (string Model, float X, float Z)[] s_units =
    [
        ("captain", 0, -1.2f), ("raider", 2.6f, -1.6f), ("lancer", -2.6f, -1.4f), ("ranger", 3, -5.4f), ("sage", -2.6f, -6),
        ("seraph", 0.4f, -5.6f),
        ("marrow", 0, 1.2f), ("wolf", -2.6f, 1.4f), ("ogre", 2.6f, 1.6f), ("hunter", 3, 5.6f), ("drake", -2.8f, 5.6f),
        ("frost", 0.4f, 5.8f),
    ];

    /// <summary>
    /// Keeps the order of s_units, where six units with a negative row come first and six with a
    /// positive row follow. The choice of a victim builds on these two halves.
    /// </summary>
    readonly List<(GameObject Unit, HudUIBehavior Hud)> m_teams = [];
    GameObject? m_scene;
    int m_field, m_beats;
    /// <summary>
    /// One value for all units: each hit lowers it and writes it to the bar of whoever was struck.
    /// </summary>
    float m_life = 1;
    double m_next;

    public override void OnStart() => xButton("next").SetListener(_ => Stage(m_field + 1));

    public override void OnShow(XEvent e) => Stage(0);

    public override void OnClose(XEvent e) => Clear();

    public override void OnRenderFrameUpdate()
    {
        // Without a scene there are no teams either, and the remainder by m_teams.Count below
        // would divide by zero.
        if (m_scene is null)
            return;
        // An attack or a blow taken ends in its last pose, so units whose clip is over go back to
        // standing.
        foreach (var (unit, _) in m_teams)
            if (unit.GetComponent<FigureModel>() is { IsOver: true })
                Show(unit, "Idle");
        if (Time.Now < m_next)
            return;
        m_next = Time.Now + Beat;
        // Steps of 5 through twelve units reach each of them once in twelve beats, and the victim
        // is half the list further on, in the other team. Beat 0 gives striker 0 and victim 6,
        // beat 1 gives 5 and 11, beat 2 gives 10 and 4.
        var (striker, victim) = (m_teams[m_beats * 5 % m_teams.Count], m_teams[(m_beats * 5 + m_teams.Count / 2) % m_teams.Count]);
        m_beats++;
        Show(striker.Unit, $"Attack{m_beats % 3 + 1}");
        CallLater(0.6f, () => Hit(victim.Unit, victim.Hud));
    }

    /// <summary>
    /// The length of the clip is looked up through the unit's name, so a unit must keep a name that
    /// ModelLook knows, and its table must hold the clip.
    /// </summary>
    static void Show(GameObject unit, string clip) =>
        unit.GetComponent<FigureModel>()?.Play(clip, ClipTable.Of(ModelLook.Of(unit.Name).Id)![clip].clipLength, clip == "Idle");

    void Stage(int field)
    {
        Clear();
        // Wraps around: after the tenth field, number 10 becomes 0 again.
        m_field = field % s_fields.Length;
        // The new scene is recognised as the first root that was not there before the build, so
        // the roots are noted first.
        var before = World.Roots.ToList();
        ResourceManager.Load<Scene>(s_fields[m_field])?.Build();
        m_scene = World.Roots.Except(before).FirstOrDefault();
        foreach (var (model, x, z) in s_units)
        {
            if (GlobalManager.CreatePrefab(m_scene, model) is not { } unit
                || XStyleMgr.AddWidget<HudUIBehavior>(GlobalManager.hudRoot, "Hud") is not { } hud)
                continue;
            // The sign of z decides the side, the direction faced, the ring and the colour of the
            // bar, so no row in s_units may be 0.
            unit.Position = SceneRenderer.FromSeen(new(x, 0, -z));
            unit.SetForward(new(0, 0, -z));
            unit.GetComponent<FigureModel>()!.Ring = z < 0 ? SceneFigure.Own : SceneFigure.Enemy;
            hud.Follow(unit.Find(AnimationController.ATTACH_TOP_NAME));
            foreach (var (bar, part) in new[] { (hud.bloodBar, 1), (hud.angerBar, 0.2f) })
            {
                bar?.gameObject.SetActive(true);
                bar?.SetTargetValue(part, false);
            }
            hud.bloodBar?.SetBarForegroundSprite(z < 0 ? "image_cao_lv" : "image_cao_hong");
            m_teams.Add((unit, hud));
        }
        Aim(SceneCamera.Around(new(0, 0, -0.8f), -28, 42, 30));
    }

    static void Aim(SceneCamera view)
    {
        var camera = GlobalManager.mainCamera;
        camera.FieldOfView = view.Lens;
        // Only X and Z are taken from the converted point; the height is put back as the view
        // gives it.
        camera.gameObject.Position = SceneRenderer.FromSeen(view.Position) with { Y = view.Position.Y };
        camera.gameObject.LookAt(SceneRenderer.FromSeen(view.Target) with { Y = view.Target.Y });
    }

    void Hit(GameObject unit, HudUIBehavior hud)
    {
        // The field may have been cleared between the blow and its landing.
        if (unit.Destroyed)
            return;
        Show(unit, "Damage");
        unit.GetComponent<FigureModel>()!.Strike();
        // Falls by 0.07 with each hit, from 1 to 0.16 in twelve hits; the thirteenth fills it up
        // again.
        m_life = m_life > 0.2f ? m_life - 0.07f : 1;
        hud.bloodBar?.SetTargetValue(m_life, true);
        // When m_beats is a multiple of 4 as the hit lands, it shows the large critical number.
        // Otherwise the number lies between 100 and 999: 3 beats give 111 + 100, so "-211".
        hud.flowCtrl?.AddText(m_beats % 4 == 0 ? "-1840" : $"-{m_beats * 37 % 900 + 100}",
            m_beats % 4 == 0 ? "flow_crit" : "flow_dmg", "white", m_beats % 4 == 0 ? 34 : 24, 0);
    }

    void Clear()
    {
        // The bars hang under hudRoot and not in the scene, so destroying the scene would leave
        // them behind.
        foreach (var (_, hud) in m_teams)
            XStyleMgr.DestroyWidget(hud.gameObject);
        m_teams.Clear();
        m_scene?.Destroy();
        m_scene = null;
    }
}
