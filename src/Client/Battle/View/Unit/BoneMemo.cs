/*
 * Building a memo copies the local pose of an object and, through one memo for each child, of the
 * whole tree below; Restore writes these values back.
 */
namespace Crownmere;

/// <summary>Remembers how an object and everything below it stand, and puts them back.</summary>
public sealed class BoneMemo
{
    readonly GameObject transform;
    readonly Vector3 localPosition, localScale;
    readonly Quaternion localRotation;
    readonly List<BoneMemo> children;

    public BoneMemo(GameObject transform)
    {
        this.transform = transform;
        name = transform.Name;
        localPosition = transform.LocalPosition;
        localRotation = transform.LocalRotation;
        localScale = transform.LocalScale;
        // The children are listed only now, so Restore leaves the local pose of one attached later
        // as it is.
        children = [.. transform.Children.Select(static child => new BoneMemo(child))];
    }

    public string name { get; }

    public void Restore()
    {
        (transform.LocalPosition, transform.LocalRotation, transform.LocalScale) = (localPosition, localRotation, localScale);
        children.ForEach(static child => child.Restore());
    }
}
