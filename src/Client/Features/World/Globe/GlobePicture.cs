namespace Crownmere;

/// <summary>Draws all globes that are in sight: the flat skin is bent around each one, patch by patch.</summary>
public sealed class GlobePicture : Widget
{
    const int Columns = 40, Rows = 20;

    /// <summary>The light's picture is made for a disc of this size.</summary>
    const float DiscOfLight = 300, MarginOfLight = 40;

    SpritePicture? m_skin, m_light;

    /// <summary>The globes, the farthest first: their place from the camera, and how they are turned.</summary>
    internal List<(Vector3 Place, Quaternion Turn)> Globes { get; } = [];

    protected override void Fill(QuadMaker quads)
    {
        m_skin ??= new(GlobeArt.Skin, GlobeArt.Width, GlobeArt.Height);
        m_light ??= new(GlobeArt.Light, 2 * DiscOfLight, 2 * DiscOfLight);
        if (quads.Find(m_skin) is not { } skin || quads.Find(m_light) is not { } light)
            return;
        foreach (var (place, turn) in Globes)
        {
            Bend(quads, skin, place, turn);
            var middle = GlobeShape.Project(place);
            var half = GlobeShape.DiscRadius(place.Length()) * (DiscOfLight + MarginOfLight) / DiscOfLight;
            quads.Add(light, middle.X - half, middle.Y - half, middle.X + half, middle.Y + half, 0, 0, 1, 1);
        }
    }

    static void Bend(QuadMaker quads, Region skin, Vector3 place, Quaternion turn)
    {
        var toCamera = -Vector3.UnitZ;
        // What lies beyond the edge of the disc can't be seen.
        var edge = GlobeShape.Radius / place.Length();
        Span<Vector2> above = stackalloc Vector2[Columns + 1], below = stackalloc Vector2[Columns + 1];
        Span<bool> seenAbove = stackalloc bool[Columns + 1], seenBelow = stackalloc bool[Columns + 1];
        for (var row = 0; row <= Rows; row++)
        {
            for (var column = 0; column <= Columns; column++)
            {
                var way = Vector3.Transform(GlobeArt.Way((float)column / Columns, (float)row / Rows), turn);
                var facing = Vector3.Dot(way, toCamera);
                seenBelow[column] = facing > edge;
                if (facing < edge)
                    way = edge * toCamera + MathF.Sqrt(1 - edge * edge) * Vector3.Normalize(way - facing * toCamera);
                below[column] = GlobeShape.Project(place, way);
            }
            for (var column = 0; row > 0 && column < Columns; column++)
                if (seenAbove[column] || seenAbove[column + 1] || seenBelow[column] || seenBelow[column + 1])
                    quads.Add(skin, above[column], above[column + 1], below[column + 1], below[column],
                        (float)column / Columns, (row - 1f) / Rows, (column + 1f) / Columns, (float)row / Rows);
            below.CopyTo(above);
            seenBelow.CopyTo(seenAbove);
        }
    }
}
