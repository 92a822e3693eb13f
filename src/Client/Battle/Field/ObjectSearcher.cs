namespace Crownmere;

/// <summary>Finds the units that a skill or an effect reaches, in the order in which it hits them.</summary>
public static class ObjectSearcher
{
    public static List<GameObject> FindXObjects(FindParam p) => FindXObjects(p, out _);

    /// <summary>Also gives the searched cells, shrunk to the units found.</summary>
    public static List<GameObject> FindXObjects(FindParam p, out XXXZZ xxzz) => throw new NotImplementedException();

    /// <summary>The units in a box around a place, in random order when a number of them is wanted.</summary>
    public static List<GameObject> FindXObjectsByRect(string attackerCamp, TARGET_CAMP targetCamp, Vector3 refPos, int width, int length,
        Predicate<GameObject>? pred, int num, GameObject? self) =>
        FindXObjectsByRect2(attackerCamp, targetCamp, refPos, width, length, pred, num, self, out _);

    public static List<GameObject> FindXObjectsByRect2(string attackerCamp, TARGET_CAMP targetCamp, Vector3 refPos, int width, int length,
        Predicate<GameObject>? pred, int num, GameObject? self, out XXXZZ xxzz) => throw new NotImplementedException();

    /// <summary>Only the cells that a search would look at.</summary>
    public static void GetXXZZ(FindParam.DISTANCES_TYPE distanceType, Vector3 attackerPos, Vector3 refPos, string attackerCamp,
        TARGET_CAMP targetCamp, int near, int far, out XXXZZ xxzz) => throw new NotImplementedException();
}
