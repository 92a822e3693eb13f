using System.Diagnostics.CodeAnalysis;

namespace Crownmere.Engine;

/// <summary>A thing that can be destroyed while others still hold a reference to it.</summary>
public interface IAlive
{
    bool Destroyed { get; }
}

public static class AliveExtensions
{
    /// <summary>The thing itself, or null when it is absent or destroyed. Keeps <c>?.</c> and <c>??</c> safe.</summary>
    public static T? Alive<T>(this T? thing) where T : class, IAlive => thing is { Destroyed: false } ? thing : null;

    public static bool IsAlive([NotNullWhen(true)] this IAlive? thing) => thing is { Destroyed: false };
}
