namespace Crownmere;

/// <summary>A globe with the kingdoms of one war zone, or some of them.</summary>
/// <param name="id">Its place in the ring of globes.</param>
/// <param name="servers">The records of its kingdoms.</param>
/// <param name="name">The label over the whole globe.</param>
sealed class PreviewerEarth(int id, IReadOnlyList<JsonTree> servers, GameObject name)
{
    /// <summary>Degrees between neighbours in the ring, and its radius.</summary>
    const float SpaceAngle = 18, SpaceRadius = 31.1127f;

    /// <summary>Close by, neighbours stand so much farther apart: out of sight rather than cut off.</summary>
    const float ApartNearby = 1.4f;

    /// <summary>A globe stands before the camera when the ring is turned so far, less its own share.</summary>
    const float Front = 45;

    readonly Dictionary<int, GameObject> m_labels = [];

    public int Id => id;

    public string WarZone => servers[0].GetString("cross_zone");

    /// <summary>How far the ring must be turned to bring this globe to the front.</summary>
    public float Angle => Front - SpaceAngle * id;

    /// <summary>How the globe itself is turned.</summary>
    public Quaternion Turn { get; set; } = Quaternion.Identity;

    public List<int> Kingdoms { get; } = [.. servers.Select(static server => server.GetInt("kid"))];

    public GameObject Name => name;

    /// <summary>Where its middle lies from the camera.</summary>
    /// <param name="ring">How far the ring is turned.</param>
    /// <param name="zoom">Where the camera stands.</param>
    /// <param name="nearness">From 0 for the view of all globes to 1 for that of a single one.</param>
    public Vector3 Place(float ring, float zoom, float nearness)
    {
        var radius = SpaceRadius * Maths.Lerp(1, ApartNearby, nearness);
        var (sin, cos) = MathF.SinCos((ring + SpaceAngle * id) * MathF.PI / 180);
        var (frontSin, frontCos) = MathF.SinCos(Front * MathF.PI / 180);
        return new(radius * (frontCos - cos), radius * (frontSin - sin), -zoom);
    }

    /// <summary>The way from the globe's middle to a kingdom.</summary>
    public Vector3 WayTo(int kid) => Vector3.Transform(GlobeShape.Anchors[Kingdoms.IndexOf(kid)], Turn);

    public JsonTree ServerOf(int kid) => servers[Kingdoms.IndexOf(kid)];

    public void ShowEarthUI(bool isShown, Vector3 place)
    {
        name.SetActive(isShown);
        name.LocalPosition = new(GlobeShape.Project(place), 0);
    }

    /// <summary>Names the kingdoms on the side that can be seen. Towards the edge they fade.</summary>
    /// <param name="place">Where the globe is.</param>
    /// <param name="scale">How large the labels are.</param>
    /// <param name="fieldAngle">So far from the camera's way a kingdom shows its name.</param>
    /// <param name="transAngle">From here on it fades.</param>
    /// <param name="make">Makes a kingdom's label.</param>
    public void ShowKingdomUI(Vector3 place, float scale, float fieldAngle, float transAngle, Func<int, GameObject> make)
    {
        foreach (var kid in Kingdoms)
        {
            var (way, label) = (WayTo(kid), m_labels.GetValueOrDefault(kid));
            var angle = GlobeShape.Angle(way, -Vector3.UnitZ);
            if (angle >= fieldAngle)
            {
                label?.SetActive(false);
                continue;
            }
            if (label is null)
                m_labels[kid] = label = make(kid);
            label.SetActive(true);
            label.LocalPosition = new(GlobeShape.Project(place, way), 0);
            label.LocalScale = new(scale, scale, 1);
            label.GetComponent<Widget>()!.Alpha = FadeAt(angle, fieldAngle, transAngle);
        }
    }

    public void HideKingdoms()
    {
        foreach (var label in m_labels.Values)
            label.SetActive(false);
    }

    /// <summary>The label of a kingdom, if it has been seen.</summary>
    public GameObject? LabelOf(int kid) => m_labels.GetValueOrDefault(kid);

    public void Clear()
    {
        foreach (var label in m_labels.Values)
            label.Discard();
        m_labels.Clear();
        name.Discard();
    }

    internal static float FadeAt(float angle, float fieldAngle, float transAngle) =>
        angle < transAngle ? 1 : 1 - Math.Clamp((angle - transAngle) / (fieldAngle - transAngle), 0, 1);
}
