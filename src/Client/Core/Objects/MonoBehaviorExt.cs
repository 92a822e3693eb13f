using System.Collections;

namespace Crownmere;

/// <summary>Routines with a result, and several routines side by side.</summary>
public static class MonoBehaviorExt
{
    public static Coroutine<T> StartCoroutine<T>(this Component obj, IEnumerator coroutine) => new(obj, coroutine);

    /// <summary>Steps that advance all routines of a list once a frame until the last has ended or one fails.</summary>
    public static IEnumerator WaitMulti(List<IEnumerator> l)
    {
        while (Advance(l))
            yield return null;
    }

    static bool Advance(List<IEnumerator> routines)
    {
        try
        {
            for (var i = routines.Count - 1; i >= 0; i--)
            {
                if (!routines[i].MoveNext())
                    routines.RemoveAt(i);
            }
            return routines.Count > 0;
        }
        catch (Exception ex)
        {
            GlobalManager.LogException(ex);
            return false;
        }
    }
}
