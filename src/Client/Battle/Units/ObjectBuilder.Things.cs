using System.Collections;

namespace Crownmere;

/// <remarks>What else appears on a battlefield: effects, graves, chests and mines.</remarks>
public sealed partial class ObjectBuilder
{
    /// <summary>Makes and starts the effect that "fx_id" names.</summary>
    public static GameObject? CreateFxEffect(JsonTree ps) => throw new NotImplementedException();

    /// <summary>An effect object of a kind that waits in the pool, or a new one.</summary>
    public static GameObject? __AllocateFxObject(string type, string fx_id) => throw new NotImplementedException();

    public static void DestroyFxEffect(string fxUID) => throw new NotImplementedException();

    public static GameObject? CreateCorpse(Vector3 pos) => throw new NotImplementedException();

    public static GameObject? CreateLandmine(Vector3 pos) => throw new NotImplementedException();

    /// <summary>Surrounds a sleeper with a sphere that wakes him when an enemy steps in.</summary>
    public static GameObject CreateSleepAlerter(GameObject xo) => throw new NotImplementedException();

    /// <summary>Steps that end with a new copy of a template.</summary>
    public static IEnumerator CreatePrefabAsync(GameObject? parent, string path, Vector3 pos, Quaternion orient) =>
        throw new NotImplementedException();
}
