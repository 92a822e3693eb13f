namespace Crownmere;

/// <summary>
/// Holds the parts of one kind of object in typed fields. A screen or widget on an object named "X" gets the class "SkinX",
/// if there is one, when it starts.
/// </summary>
public class BaseSkin
{
    static readonly Dictionary<string, Type> s_skins = typeof(BaseSkin).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(BaseSkin))).ToDictionary(type => type.Name);

    /// <summary>Finds the parts of the object that the behaviour sits on.</summary>
    public virtual void OnStart(XUIBehaviour mb) { }

    internal static BaseSkin? Create(string objectName) =>
        s_skins.TryGetValue("Skin" + objectName, out var type) ? (BaseSkin?)Activator.CreateInstance(type) : null;
}
