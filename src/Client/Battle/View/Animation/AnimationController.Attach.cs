namespace Crownmere;

/// <summary>Points of a unit's body where effects, bars and cameras hold on. The names are those of the objects.</summary>
public enum ATTACH_POINT
{
    Attach_HitPoint,
    Attach_Top,
    Attach_Bottom,
    Attach_Center,
    AP_WCP_1,
    AP_WCP_2,
    AP_BCP_1,
    AP_BCP_2,
}

/// <remarks>The points of the body.</remarks>
public sealed partial class AnimationController
{
    public const string ATTACH_HIT_POINT_NAME = "Attach_HitPoint", ATTACH_TOP_NAME = "Attach_Top",
        ATTACH_BOTTOM_NAME = "Attach_Bottom", ATTACH_CENTER_NAME = "Attach_Center";

    /// <summary>Height of a unit of scale 1.</summary>
    const float Tall = 1.8f;

    readonly Dictionary<string, GameObject> m_attachs = [];

    public GameObject? attach_hitpoint => CheckFindAttach(ATTACH_HIT_POINT_NAME);

    public GameObject? attach_top => CheckFindAttach(ATTACH_TOP_NAME);

    public GameObject? attach_bottom => CheckFindAttach(ATTACH_BOTTOM_NAME);

    public GameObject? CheckFindAttach(ATTACH_POINT point) => CheckFindAttach(point.ToString());

    /// <summary>The point of that name, or the one at the feet when the unit lacks it.</summary>
    public GameObject? CheckFindAttach(string attachName)
    {
        if (m_attachs.GetValueOrDefault(attachName).Alive() is { } known)
            return known;
        if (gameObject.FindSubObjectRecursive(attachName) is { } found)
            return m_attachs[attachName] = found;
        GlobalManager.LogError($"fail to find attach {attachName},{gameObject.GetPropController().GetString("id")}");
        return gameObject.FindSubObjectRecursive(ATTACH_BOTTOM_NAME);
    }

    public void ClearAttachCache() => m_attachs.Clear();

    /// <summary>Adds the points that the model doesn't bring itself.</summary>
    void InitAttachPoints()
    {
        var tall = Tall * gameObject.GetPropController().GetFloat("scale", 1);
        Add(ATTACH_TOP_NAME, tall);
        Add(ATTACH_HIT_POINT_NAME, (tall + tall) / 3);
        Add(ATTACH_BOTTOM_NAME, 0.1f);
        Add(ATTACH_CENTER_NAME, tall * 0.5f);

        void Add(string name, float height)
        {
            if (gameObject.FindSubObjectRecursive(name) is null)
                new GameObject(name, gameObject).Position = gameObject.Position + new Vector3(0, height, 0);
        }
    }
}
