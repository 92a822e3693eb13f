namespace Crownmere;

/// <summary>Keeps a label at a hero's name, in the colour of his quality.</summary>
public sealed class XHeroNameLabel : XUIBehaviour
{
    public JsonTree? hero { get; set; }

    public bool showQuality { get; set; } = true;

    protected override void Update()
    {
        if (hero is null || GetComponent<Label>() is not { } label)
            return;
        label.SetText(HeroCaption.Name(hero) + (showQuality ? $" ({HeroCaption.Quality(hero, out _)})" : ""));
        label.Color = XColorTable.QualityToColor(hero.GetInt("quality"));
    }
}
