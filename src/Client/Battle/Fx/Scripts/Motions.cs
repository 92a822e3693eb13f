namespace Crownmere;

// Small behaviours for templates of effects: a layout adds them by name and sets their properties.

/// <summary>Turns its object as the main camera is turned, or only as far as that looks aside.</summary>
public sealed class BillbroadScript : Component // sic
{
    public enum BILLBROADTYPE { LOOKATCAMERA, LOOKATY }

    public BILLBROADTYPE m_billboradType { get; set; } // sic

    protected override void Update()
    {
        if (GlobalManager.mainCamera is { } camera)
            gameObject.Rotation = m_billboradType == BILLBROADTYPE.LOOKATCAMERA ? camera.gameObject.Rotation
                : Maths.Rotation(new(0, Maths.Angles(camera.gameObject.Rotation).Y, 0));
    }
}

/// <summary>Flies straight ahead for a while after each time it is switched on, then switches its object off.</summary>
public sealed class Fly : Component
{
    double m_startFlyTime;

    public float speed { get; set; } = 10;

    public float delay { get; set; } = 1;

    public float flyTime { get; set; } = 2;

    protected override void OnEnable() => m_startFlyTime = Time.Now + delay;

    protected override void FixedUpdate()
    {
        if (Time.Now < m_startFlyTime)
            return;
        if (Time.Now >= m_startFlyTime + flyTime)
            gameObject.SetActive(false);
        else
            gameObject.Position += gameObject.Forward * (speed * Time.FixedStep);
    }
}

/// <summary>Turns about its own axes, in degrees a second.</summary>
public sealed class RotateXYZ : Component
{
    public float XSpeed { get; set; }

    public float YSpeed { get; set; }

    public float ZSpeed { get; set; }

    protected override void Update() => gameObject.LocalRotation *= Maths.Rotation(new Vector3(XSpeed, YSpeed, ZSpeed) * Time.Delta);
}

/// <summary>Circles another object and turns about one or more axes, in degrees a second.</summary>
public sealed class Rots : Component
{
    /// <summary>What it circles, and about which axis.</summary>
    public GameObject? _obj { get; set; }

    public Vector3 points { get; set; }

    public float speeds_point { get; set; }

    public float speeds { get; set; }

    public bool xrot { get; set; }

    public bool yrot { get; set; }

    public bool zrot { get; set; }

    /// <summary>The axes are those of the world, not the object's own.</summary>
    public bool world { get; set; }

    protected override void Update()
    {
        if (_obj.IsAlive() && points != Vector3.Zero)
        {
            var (centre, turn) = (_obj.Position, About(Vector3.Normalize(points), speeds_point));
            gameObject.Position = centre + Vector3.Transform(gameObject.Position - centre, turn);
            gameObject.Rotation = turn * gameObject.Rotation;
        }
        foreach (var (isOn, axis) in ((bool, Vector3)[])[(xrot, Vector3.UnitX), (yrot, Vector3.UnitY), (zrot, Vector3.UnitZ)])
            if (isOn)
                gameObject.Rotation = world ? About(axis, speeds) * gameObject.Rotation : gameObject.Rotation * About(axis, speeds);
    }

    static Quaternion About(Vector3 axis, float speed) => Quaternion.CreateFromAxisAngle(axis, speed * Time.Delta * MathF.PI / 180);
}
