namespace Crownmere;

/// <summary>Places its children in ranks, each a little aside of the one before.</summary>
public sealed class XSoldierSquare : Component
{
    /// <summary>Children in a rank.</summary>
    public int col;

    public float paddingX, paddingY;

    /// <summary>How far each rank is moved aside, and each file up.</summary>
    public float rowStair, colStair;

    public void Adjust()
    {
        for (var i = 0; i < gameObject.Children.Count; i++)
        {
            var (r, c) = Math.DivRem(i, Math.Max(1, col));
            gameObject.Children[i].LocalPosition = new(paddingX * c + rowStair * r, paddingY * r + colStair * c, 0);
        }
    }
}
