using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Crownmere;

/// <summary>Lets steps run other steps inside themselves and take their result.</summary>
static class RoutineEx
{
    /// <summary>
    /// Goes one step on. True when the steps have given their result, else pass <see cref="IEnumerator.Current"/> on:
    /// <c>while (!steps.Result(out T? result)) yield return steps.Current;</c>
    /// </summary>
    public static bool Result<T>(this IEnumerator steps, [NotNullWhen(true)] out T? result) where T : class
    {
        if (!steps.MoveNext())
            throw new InvalidOperationException($"These steps ended without a {typeof(T).Name}.");
        result = steps.Current as T;
        return result is not null;
    }
}
