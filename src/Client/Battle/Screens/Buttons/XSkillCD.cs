namespace Crownmere;

/// <summary>The shade that runs off a skill while it recovers.</summary>
public sealed class XSkillCD : XUIBehaviour
{
    const float Nothing = 0.001f;

    float coldTime = 4;
    bool isColding;

    public Sprite? Cd => GetComponent<Sprite>();

    /// <summary>Runs off in so many seconds.</summary>
    public void CD(float time) => Begin(1, time, true);

    public void Init() => Begin(0, coldTime, false);

    protected override void Update()
    {
        base.Update();
        if (!isColding || Cd is not { } shade)
            return;
        shade.FillAmount -= Time.Delta / coldTime;
        if (shade.FillAmount <= Nothing)
            Init();
    }

    void Begin(float fill, float seconds, bool runs)
    {
        (coldTime, isColding) = (seconds, runs);
        if (Cd is { } shade)
            shade.FillAmount = fill;
    }
}
