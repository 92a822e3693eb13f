namespace Crownmere;

/// <summary>A curtain over the whole room. It parts to both sides, and nothing can be seen of what was behind it before.</summary>
public sealed class LoverCurtain : Widget
{
    const string Cloth = "lover_curtain";
    const float Overlap = 30;

    GameObject?[] m_halves = [null, null];

    /// <summary>Closes at once and opens in so many seconds; with 0 it only gets out of the way.</summary>
    public void Part(float seconds)
    {
        for (var i = 0; i < m_halves.Length; i++)
        {
            var half = m_halves[i] ??= Hang();
            half.SetActive(seconds > 0);
            var (side, wide) = (i * 2 - 1, Width / 2f + Overlap);
            var cloth = half.GetComponent<Widget>()!;
            (cloth.Width, cloth.Height) = ((int)wide, Height);
            half.LocalPosition = new(side * (wide / 2 - Overlap / 2), 0, 0);
            if (seconds > 0)
                TweenPosition.Begin(half, seconds, new(side * (wide * 1.5f + Overlap), 0, 0)).SetOnFinished(() => half.SetActive(false));
        }
    }

    GameObject Hang()
    {
        var half = new GameObject("half", gameObject) { Layer = gameObject.Layer };
        var cloth = half.AddComponent<Sprite>();
        (cloth.SpriteName, cloth.Depth) = (Cloth, Depth + 1);
        return half;
    }
}
