namespace Crownmere;

/// <summary>Keeps a label at a hero's quality, in its colour.</summary>
public sealed class XHeroQualityLabel : XUIBehaviour
{
    public JsonTree? hero { get; set; }

    protected override void Update()
    {
        if (hero is null || GetComponent<Label>() is not { } label)
            return;
        label.SetText(HeroCaption.Quality(hero, out var color));
        label.Color = color;
    }
}
