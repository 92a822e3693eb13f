namespace Crownmere;

/// <summary>
/// Builds the objects of one scene at the top level of the world. A feature adds its own under the scene's name:
/// <c>BuiltIn.Add("zhucheng", () => new Scene(CityScene.Build))</c>.
/// </summary>
public sealed record Scene(Action Build)
{
    /// <summary>Destroys the present scene and builds this one. What is marked to persist stays.</summary>
    public void Enter()
    {
        foreach (var root in World.Roots.ToArray())
            if (!root.Persistent)
                root.DestroyNow();
        Build();
    }
}

/// <summary>The scene without anything, in which others are unpacked.</summary>
sealed class EmptyScene : IBuiltIns
{
    public void Add() => BuiltIn.Add<Scene>("Empty", () => new(() => { }));
}
