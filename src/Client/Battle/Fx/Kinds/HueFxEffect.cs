using SkiaSharp;

namespace Crownmere;

/// <summary>Colours a unit as long as it lasts.</summary>
public sealed class HueFxEffect : FxEffect
{
    /// <summary>So much of the colour lies over a face. More would hide who that is.</summary>
    const byte OnFace = 60;

    GameObject? m_hero;

    public override void Init(JsonTree ps)
    {
        base.Init(ps);
        m_hero = ps.GetGameObject("src_object");
        if (m_hero is null)
            OnPlayOver();
        else
            Tint(XColorTable.NameToColor(ps.GetString("color1")).ToSkia().WithAlpha(OnFace));
    }

    public override void Dispose()
    {
        Tint(SKColors.White);
        m_hero = null;
        base.Dispose();
    }

    void Tint(SKColor color)
    {
        foreach (var figure in m_hero.Alive()?.GetComponentsInChildren<FigureModel>() ?? [])
            figure.Tint = color;
    }
}
