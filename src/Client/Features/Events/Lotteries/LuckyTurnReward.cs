using System.Collections;

namespace Crownmere;

/// <summary>
/// Twelve prizes in a ring, round which a light runs until it rests on the one that was drawn. The layout is the part "prize_ring".
/// </summary>
public sealed class LuckyTurnReward : XUIBehaviour
{
    public const int Cells = 12;

    const float Fade = 0.3f, Flicker = 0.3f, Dim = 100 / 255f;

    /// <summary>Whoever goes round with the light stands at the edge of a cell, so that its prize can be seen.</summary>
    static readonly Vector3 s_beside = new(-43, -14, 0);

    Routine? m_run;

    /// <summary>How long the light stays on a cell while it runs.</summary>
    public float waitTime { get; set; } = 0.1f;

    /// <summary>At which meeting with the prize it stops.</summary>
    public int minTurns { get; set; } = 2;

    /// <summary>How often the light flickers in the end.</summary>
    public int flickerNum { get; set; } = 4;

    /// <summary>The cell that is lit, from 0.</summary>
    public int curStep { get; private set; }

    public GameObject Cell(int step) => xSubObject($"{step + 1}");

    /// <summary>Puts the light on a cell, and ends its run.</summary>
    public void InitStep(int step)
    {
        StopRoutine(m_run);
        for (var i = 0; i < Cells; i++)
        {
            TweenAlpha.Begin(Trail(i), 0, 0);
            TweenAlpha.Begin(Light(i), 0, i == step ? 1 : 0);
        }
        curStep = step;
        Walk(0);
    }

    /// <summary>Lets the light run to a prize, meet it as often as it takes, and flicker there.</summary>
    public void Turn(int nextStep, StdCallbackFunc endCallBack)
    {
        // A prize that isn't on the board is handed out all the same.
        if (nextStep is < 0 or >= Cells)
        {
            endCallBack();
            return;
        }
        InitStep(curStep);
        var way = (nextStep - curStep - 1 + Cells) % Cells + 1 + Cells * (minTurns - 1);
        m_run = StartRoutine(Turning(way, endCallBack));
    }

    /// <summary>Lets the light run so many cells on. Screens wait for it.</summary>
    /// <param name="pause">How long it stays on a cell, by the part of the way that it has come.</param>
    public Routine Run(int steps, Func<float, float> pause)
    {
        InitStep(curStep);
        return m_run = StartRoutine(Running(steps, pause));
    }

    GameObject Light(int step) => Cell(step).GetElement("light");

    GameObject Trail(int step) => Cell(step).GetElement("trail");

    void Walk(float seconds)
    {
        if (gameObject.Find("walker") is { } walker)
            TweenPosition.Begin(walker, seconds, Cell(curStep).LocalPosition + s_beside);
    }

    IEnumerator Running(int steps, Func<float, float> pause)
    {
        for (var step = 0; step < steps; step++)
        {
            TweenAlpha.Begin(Light(curStep), 0, 0);
            TweenAlpha.Begin(Trail(curStep), 0, 1);
            TweenAlpha.Begin(Trail(curStep), Fade, 0);
            curStep = (curStep + 1) % Cells;
            TweenAlpha.Begin(Light(curStep), 0, 1);
            var rest = pause((float)step / steps);
            Walk(rest / 2);
            yield return new WaitSeconds(rest);
        }
    }

    IEnumerator Turning(int way, StdCallbackFunc endCallBack)
    {
        var steps = Running(way, _ => waitTime);
        while (steps.MoveNext())
            yield return steps.Current;
        for (var i = 0; i < flickerNum; i++)
        {
            TweenAlpha.Begin(Light(curStep), Flicker, i % 2 == 0 ? Dim : 1);
            yield return new WaitSeconds(Flicker);
        }
        endCallBack();
    }
}
