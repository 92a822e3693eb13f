using SkiaSharp;

namespace Crownmere;

/// <summary>Colours a unit as long as it lasts.</summary>
public sealed class HueFxEffect : FxEffect
{
    /// <summary>So much of the colour lies over a face. More would hide who that is.</summary>
    const byte OnFace = 60;

    GameObject? m_hero;
    SKColor m_color;

    List<FigureModel> Figures => m_hero.Alive()?.GetComponentsInChildren<FigureModel>() ?? [];

    public override void Init(JsonTree ps)
    {
        base.Init(ps);
        m_hero = ps.GetGameObject("src_object");
        m_color = XColorTable.NameToColor(ps.GetString("color1")).ToSkia().WithAlpha(OnFace);
        if (m_hero is null)
            OnPlayOver();
        foreach (var figure in Figures)
            figure.Tints.Add(m_color);
    }

    public override void Dispose()
    {
        foreach (var figure in Figures)
            figure.Tints.Remove(m_color);
        m_hero = null;
        base.Dispose();
    }
}
