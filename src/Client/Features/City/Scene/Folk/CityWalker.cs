namespace Crownmere;

/// <summary>
/// Lets one of the small people walk through the city. His pictures turn with his way, and he passes behind what stands further
/// down and in front of what stands further up.
/// </summary>
public sealed class CityWalker : Component
{
    const float StepSeconds = 0.11f;

    readonly Queue<Vector2> m_way = [];
    string[] m_pictures = [];
    Action? m_arrived;
    float m_steps;

    /// <summary>Whose pictures to show, such as "infantry".</summary>
    public string Who
    {
        get;
        set
        {
            field = value;
            m_pictures = [.. Enumerable.Range(0, 2 * CityFolk.Steps + 1).Select(number => $"{value}_walk_{number:00}")];
        }
    } = "";

    /// <summary>Units of the map in a second.</summary>
    public float Speed { get; set; } = 40;

    public Vector2 Place => new(gameObject.LocalPosition.X, gameObject.LocalPosition.Y);

    protected override void Update()
    {
        if (!m_way.TryPeek(out var to))
            return;
        var way = to - Place;
        var step = Speed * Time.Delta;
        m_steps += Time.Delta / StepSeconds;
        if (way.Length() > step)
        {
            PutAt(Place + Vector2.Normalize(way) * step);
            Turn(way);
            return;
        }
        PutAt(to);
        m_way.Dequeue();
        if (m_way.Count == 0)
            Stand();
    }

    public void PutAt(Vector2 place)
    {
        gameObject.LocalPosition = new(place, 0);
        Sprite.Depth = XMainCityMap.DepthAt(place);
    }

    /// <summary>Walks from point to point and then calls back.</summary>
    public void Walk(IEnumerable<Vector2> points, Action? arrived)
    {
        m_way.Clear();
        foreach (var point in points)
            m_way.Enqueue(point);
        m_arrived = arrived;
    }

    void Stand()
    {
        m_steps = 0;
        Sprite.SpriteName = m_pictures[CityFolk.Steps + 1];
        var arrived = m_arrived;
        m_arrived = null;
        arrived?.Invoke();
    }

    Sprite Sprite => field ??= gameObject.GetComponentInChildren<Sprite>()!;

    void Turn(Vector2 way)
    {
        Sprite.Flip = way.X > 0 ? Flip.Horizontally : Flip.None;
        var first = way.Y > 0 ? 1 : CityFolk.Steps + 1;
        Sprite.SpriteName = m_pictures[first + (int)m_steps % CityFolk.Steps];
    }
}
