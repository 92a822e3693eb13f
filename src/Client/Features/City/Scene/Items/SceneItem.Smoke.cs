namespace Crownmere;

/// <remarks>Smoke from the chimneys of a building.</remarks>
public abstract partial class SceneItem
{
    const float PuffSize = 15, Thickness = 0.75f;

    /// <summary>Lights the fires of the building that shows now.</summary>
    void ShowSmoke(string picture)
    {
        var chimneys = gameObject.GetElement("chimneys");
        chimneys.DiscardChildren();
        foreach (var (at, size, color) in CityBuildings.Chimneys(picture))
        {
            var smoke = GlobalManager.CreatePrefab(chimneys, "chimney_smoke")!.GetComponent<Particles>()!;
            smoke.gameObject.LocalPosition = new(at, 0);
            smoke.Size = PuffSize * size;
            smoke.StartColor = ((Color)color) with { A = Thickness };
            smoke.EndColor = smoke.StartColor with { A = 0 };
        }
    }
}
