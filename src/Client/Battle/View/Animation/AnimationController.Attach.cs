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

    public GameObject? attach_hitpoint => CheckFindAttach(ATTACH_HIT_POINT_NAME);

    public GameObject? attach_top => CheckFindAttach(ATTACH_TOP_NAME);

    public GameObject? attach_bottom => CheckFindAttach(ATTACH_BOTTOM_NAME);

    public GameObject? CheckFindAttach(ATTACH_POINT point) => CheckFindAttach(point.ToString());

    /// <summary>The point of that name, or the one at the feet when the unit lacks it.</summary>
    public GameObject? CheckFindAttach(string attachName) => throw new NotImplementedException();

    public void ClearAttachCache() => throw new NotImplementedException();
}
