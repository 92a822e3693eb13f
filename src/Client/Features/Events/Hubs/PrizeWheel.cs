using System.Collections;

namespace Crownmere;

/// <summary>
/// A wheel with twelve prizes, which stops with the one under its pointer that the player gets. The layout is the part "prize_wheel".
/// </summary>
public sealed class PrizeWheel : XUIBehaviour
{
    const int Slots = 12, FullTurn = 360;
    const float HitSeconds = 0.5f;

    /// <summary>How often it goes round before it stops.</summary>
    public int Turns { get; set; } = 3;

    /// <summary>How long that takes.</summary>
    public float Seconds { get; set; } = 2.5f;

    /// <summary>Shows the first thing of each prize, from the pointer on, and puts the wheel back.</summary>
    public void Show(IEnumerable<JsonTree?> prizes)
    {
        Reset();
        foreach (var (slot, prize) in prizes.Take(Slots).Index())
            if (JsonTree.ToID_CountArray(prize ?? JsonTree.Empty) is [var (id, count), ..])
                xWidget<XZemViewBox2>($"Rewards/{slot}/vb").SetItem(id, count);
    }

    /// <summary>Puts the wheel back to its first prize, and forgets what was drawn.</summary>
    public void Reset()
    {
        if (xSubObject("Turnplate").GetComponent<TweenRotation>() is { } turning)
            turning.Enabled = false;
        xSubObject("Turnplate").LocalAngles = default;
        for (var slot = 0; slot < Slots; slot++)
            xSubObject($"Rewards/{slot}/times").SetActive(false);
    }

    /// <summary>Turns the wheel until a prize is under the pointer. Screens wait for it: <c>yield return wheel.TurnTo(3);</c></summary>
    public Routine TurnTo(int slot) => StartRoutine(Turning(slot));

    /// <summary>Lets a prize leap up that was drawn.</summary>
    /// <param name="times">How often it was, by now; 0 tells nothing.</param>
    public void Hit(int slot, int times = 0)
    {
        // A number that isn't on the wheel has nothing to show.
        if (slot is < 0 or >= Slots)
            return;
        UIMgr.ShowUIWidgetScaleAnimation(xSubObject($"Rewards/{slot}"), 1.4f, HitSeconds);
        xSubObject($"Rewards/{slot}/times").SetActive(times > 0);
        xLabel($"Rewards/{slot}/times/value").SetText($"×{times}");
    }

    IEnumerator Turning(int slot)
    {
        UIMgr.instance.PlaySound("sound/sound_turn_turnplate");
        var plate = xSubObject("Turnplate");
        plate.LocalAngles = new(0, 0, (plate.LocalAngles.Z % FullTurn + FullTurn) % FullTurn);
        TweenRotation.Begin(plate, Seconds, new(0, 0, slot * FullTurn / Slots - Turns * FullTurn)).Ease = Ease.EaseInOut;
        yield return new WaitSeconds(Seconds);
    }
}
