namespace Crownmere;

/// <remarks>Where an effect is and whom it reaches.</remarks>
public partial class XObjectEffect
{
    /// <summary>The point of the unit's body that the row names, else the unit's own place.</summary>
    protected Vector3 BodyPoint => prop.GetString("bone") is { Length: > 0 } bone
        && master.GetAnimationController().CheckFindAttach(bone) is { } point ? point.Position : master.Position;

    /// <summary>The units in the box of the row's "radius", width and length in cells, around a place.</summary>
    protected List<GameObject> FindAround(Vector3 pos, TARGET_CAMP who, int most = 0)
    {
        var size = prop.GetIntList("radius");
        return ObjectSearcher.FindXObjectsByRect(master.GetCombatController().camp, who, pos, size[0], size[1], null, most, master);
    }
}
