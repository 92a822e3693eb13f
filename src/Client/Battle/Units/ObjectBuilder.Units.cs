using System.Collections;

namespace Crownmere;

/// <remarks>The fighters of battles: the two sides, and the heroes and monsters who fight for them.</remarks>
public sealed partial class ObjectBuilder
{
    public static ObjectBuilder instance { get; private set; } = null!;

    protected override void Awake() => instance = this;

    /// <summary>The object of one side: its data, its news and its formation.</summary>
    public static GameObject CreateEmptyActor(ACTOR_LIFE life, JsonTree props) => throw new NotImplementedException();

    /// <summary>Makes a fighter at once, such as one who is summoned; none when that fails.</summary>
    public static GameObject? CreateXObject(GameObject master, JsonTree heroProp, Vector3 pos, Quaternion orient) =>
        throw new NotImplementedException();

    public static IEnumerator CreateXObjectAsync(GameObject master, JsonTree ps) =>
        CreateXObjectAsync(master, ps, Vector3.Zero, Quaternion.Identity);

    /// <summary>Steps that end with the new fighter.</summary>
    public static IEnumerator CreateXObjectAsync(GameObject master, JsonTree heroProp, Vector3 pos, Quaternion orient) =>
        throw new NotImplementedException();

    public static IEnumerator CreateMonsterAsync(GameObject master, JsonTree prop) =>
        CreateMonsterAsync(master, prop, Vector3.Zero, Quaternion.Identity);

    /// <summary>Steps that end with the new monster, whose values are worked out from its table row first.</summary>
    public static IEnumerator CreateMonsterAsync(GameObject master, JsonTree prop, Vector3 pos, Quaternion orient) =>
        throw new NotImplementedException();

    public static IEnumerator CreateXObjectsAsync(GameObject master, List<JsonTree> pss) =>
        new WaitForCreateXObjects(master, pss).GetEnumerator();

    /// <summary>Makes a unit that only shows what a record of a battle tells.</summary>
    public static GameObject CreateXViewObject(GameObject master, JsonTree heroProp, Vector3 pos, Quaternion orient) =>
        throw new NotImplementedException();

    public static IEnumerator CreateXViewObjectAsync(GameObject master, JsonTree ps) =>
        CreateXViewObjectAsync(master, ps, Vector3.Zero, Quaternion.Identity);

    public static IEnumerator CreateXViewObjectAsync(GameObject master, JsonTree heroProp, Vector3 pos, Quaternion orient) =>
        throw new NotImplementedException();

    public static GameObject? LoadXObjectResource(JsonTree ps, Vector3 pos, Quaternion orient) => throw new NotImplementedException();

    /// <summary>Steps that end with the unit's model, on its mount if it rides.</summary>
    public static IEnumerator LoadXObjectResourceAsync(JsonTree ps, Vector3 pos, Quaternion orient) => throw new NotImplementedException();

    /// <summary>Works out a monster's values and skills from its table row, its level and the strength of its wave.</summary>
    public static void CalMonsterProp(JsonTree prop) => throw new NotImplementedException();

    public static void DestroyXObject(GameObject go) => go.Destroy();

    /// <summary>Names the templates that every battle needs.</summary>
    public static void GetPreLoadResource(Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads) => throw new NotImplementedException();
}
