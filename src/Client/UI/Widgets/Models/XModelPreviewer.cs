using Crownmere.Engine.Figures;
using SkiaSharp;

namespace Crownmere;

/// <summary>
/// Shows a figure, alone or on its mount: <c>previewer.PreviewModel(path, scale, "")</c>. The player turns it by dragging; taps let it
/// show what it can do. The camera stands so that the figure fills the widget, so there are no heights and places to set.
/// </summary>
public partial class XModelPreviewer : SpecialBox, ITouched
{
    const string Idle = "Idle";

    /// <summary>Room around the figure, as a share of its height.</summary>
    const float Air = 1.35f, AirAside = 1.2f, AirAsideLarge = 1.5f, Lens = 30;

    /// <summary>More room above a young dragon, whose large head goes up when it roars.</summary>
    const float AirAbove = 0.3f;

    /// <summary>How far wings, weapons and raised arms reach to the sides and above the feet, as shares of the height.</summary>
    const float ReachAside = 0.95f, ReachUp = 1.6f;

    /// <summary>So much ground shows behind the feet.</summary>
    const float Behind = 60;

    /// <summary>How far figures turn aside by themselves: long bodies look flat from the front.</summary>
    const float Aside = 15, AsideLong = 40;

    /// <summary>How much longer than high such bodies are.</summary>
    const float Long = 1.5f;

    /// <summary>Where a rider sits, as a share of the mount's height.</summary>
    const float Saddle = 0.42f;

    /// <summary>Returns to standing when an animation ends.</summary>
    public bool NeedIdle = true;

    public bool needAudio = true;

    /// <summary>Called when an animation has ended and the figure stands again.</summary>
    public StdCallbackFunc? animFinishCb;

    readonly SceneView m_scene = new() { Outline = 1.6f };
    SceneFigure? m_figure, m_ride;
    (string Setting, string Path, float Scale, string Ride, bool Unarmed) m_request;

    /// <summary>The picture of the place where the figure stands: its ground begins behind the feet.</summary>
    public Sprite? backdrop { get; set; }

    /// <summary>Somebody is there.</summary>
    public bool IsShown => m_figure is not null;

    /// <summary>Where the feet show, in the widget's own space.</summary>
    public Vector3 Feet => Seen(0);

    /// <summary>How the next figure is turned; only its heading counts.</summary>
    public Vector3 ModelRotation { get; set; }

    public float rotateFactor { get; set; } = 1;

    public bool isCanRotate { get; set; } = true;

    /// <summary>Taps are ignored.</summary>
    public bool shield_click { get; set; }

    /// <summary>The animation that a figure begins with, if it has it.</summary>
    public string prefixAnimName { get; set; } = "";

    /// <summary>Weapon and shield stay away, as at a wedding or in a prison.</summary>
    public bool Unarmed { get; set; }

    /// <summary>Begins with one of the animations that taps show.</summary>
    public bool randomPreAnim { get; set; }

    protected override void Awake() => Make = box =>
    {
        // A page that begins to grow from nothing has no room yet that a camera could be aimed at.
        if (m_figure is null || box.Width <= 0 || box.Height <= 0)
            return null;
        // Not the height in the window, which grows while a page opens, nor that of a hero who grows himself.
        var high = m_scene.Figures.Max(static figure => figure.Row.Height * (figure.Row.Body is Body.Beast or Body.Dragon ? Long : 1));
        (m_scene.Alpha, m_scene.Detail) = (FinalAlpha, SceneView.DetailFor(Seen(high * m_request.Scale).Y - Feet.Y));
        Aim(box);
        return m_scene;
    };

    /// <summary>Who can neither be turned nor tapped lets taps through to what lies behind.</summary>
    protected override void Start()
    {
        if (isCanRotate || !shield_click)
            Collider.Ensure(gameObject);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (!GlobalManager.m_isQuiting)
            __StopPreview();
    }

    protected override void Update()
    {
        if (backdrop is not null)
            backdrop.FloorAt = backdrop.Sides.Top - backdrop.gameObject.ToLocal(gameObject.ToWorld(Feet)).Y - Behind;
        if (m_figure is null)
            return;
        PlayOn();
        ShowEffects();
    }

    public void PreviewModel(string res_path, float scale, string ride_path = "") => PreviewModel("preview", res_path, scale, ride_path);

    public void PreviewModel(string res_path, float scale, Vector3 modelRotation, string ride_path = "", string previewSetting = "preview")
    {
        ModelRotation = modelRotation;
        PreviewModel(previewSetting, res_path, scale, ride_path);
    }

    /// <summary>Shows a figure unless it is there already. The callback comes a frame later, when the screen is still open.</summary>
    public void PreviewModel(string previewSetting, string res_path, float scale, string ride_path, bool need_shadow = true,
        StdCallbackFunc? loadEndCallBack = null)
    {
        if (m_request == (previewSetting, res_path, scale, ride_path, Unarmed))
            return;
        __StopPreview();
        m_request = (previewSetting, res_path, scale, ride_path, Unarmed);
        if (res_path == "")
            return;
        var look = ModelLook.Of(res_path);
        m_figure = new(Unarmed ? look with { Right = Arm.None, Left = Arm.None } : look) { Scale = scale * Growth };
        m_scene.Figures.Add(m_figure);
        if (ride_path != "")
        {
            m_ride = new(ModelLook.Of(ride_path)) { Scale = scale };
            m_scene.Figures.Add(m_ride);
            m_figure.Position = new(0, m_ride.Row.Height * scale * Saddle, 0);
        }
        Turn(ModelRotation.Y + (ride_path != "" || m_figure.Row.Body is Body.Beast or Body.Dragon ? AsideLong : Aside));
        Begin();
        MarkChanged();
        CallLater(0, () =>
        {
            if (IsActive)
                loadEndCallBack?.Invoke();
        });
    }

    public void ChangeEulerAngles(Vector3 r) => Turn(r.Y);

    public void __StopPreview()
    {
        m_scene.Figures.Clear();
        m_scene.Effects.Clear();
        m_effects.Clear();
        (m_figure, m_ride, m_request) = (null, null, default);
        (m_fxID, m_fx_hue_id) = ("", "");
        MarkChanged();
    }

    public void OnDrag(Vector2 delta)
    {
        if (isCanRotate && m_figure is not null)
            Turn(m_figure.Heading + delta.X * rotateFactor);
    }

    public void OnClick()
    {
        if (!shield_click && demoAnimList.Count > 0)
            PlayAnimation(demoAnimList[m_curDemoAnimIndex++ % demoAnimList.Count]);
    }

    /// <summary>Where a point above the middle of the ground shows, in the widget's own space.</summary>
    Vector3 Seen(float height)
    {
        var (left, bottom, right, top) = Sides;
        var box = new SKRect(left, -top, right, -bottom);
        var point = CameraFor(box).ToScreen(new(0, height, 0), box);
        return new(point.X, -point.Y, 0);
    }

    void Turn(float heading)
    {
        foreach (var figure in m_scene.Figures)
            figure.Heading = heading;
    }

    /// <summary>The figure has its size from the widget, and its picture has room for what leaves that.</summary>
    void Aim(SKRect box)
    {
        var camera = CameraFor(box);
        m_scene.Box = Glory ? RoomForGlory(box) : RoomAround(box, camera);
        m_scene.Camera = camera.Widen(box, m_scene.Box);
    }

    SKRect RoomAround(SKRect box, SceneCamera camera)
    {
        var high = m_scene.Figures.Max(static figure => figure.Position.Y + figure.Row.Height * figure.Scale);
        var top = camera.ToScreen(new(0, high * ReachUp, 0), box).Y;
        var aside = camera.ToScreen(new(high * ReachAside, high / 2, 0), box).X - box.MidX;
        return new(Math.Min(box.Left, box.MidX - aside), Math.Min(box.Top, top), Math.Max(box.Right, box.MidX + aside), box.Bottom);
    }

    /// <summary>
    /// Stands so far away that the figure fills the widget, whatever its shape. The scale then makes it larger or smaller.
    /// </summary>
    SceneCamera CameraFor(SKRect box)
    {
        var high = (m_figure?.Row.Height ?? 1) + (m_ride?.Row.Height ?? 0) * Saddle;
        if (Glory)
            return AimAtGlory(high);
        var aside = m_figure?.Row.Body is Body.Giant or Body.Dragon ? AirAsideLarge : AirAside;
        var above = m_figure?.Row is { Body: Body.Dragon, HeadSize: > 1 } young ? high * (young.HeadSize - 1) * AirAbove : 0;
        var seen = Math.Max(high * Air + above, high * aside * box.Height / box.Width);
        var far = seen / 2 / MathF.Tan(Lens * MathF.PI / 360);
        return new(new(0, high * 0.6f + above / 2 + far * 0.12f, far), new(0, high * 0.5f + above / 2, 0), Lens);
    }
}
