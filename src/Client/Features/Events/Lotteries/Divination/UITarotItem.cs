using System.Collections;

namespace Crownmere;

/// <summary>
/// A card of the divination, which shows what it brings or its back with the price, and turns over. The layout is the part "tarot_card".
/// </summary>
public sealed class UITarotItem : XUIBehaviour
{
    /// <summary>Edge-on, so that the other face can be shown.</summary>
    static readonly Vector3 s_edge = new(0, 90, 0);

    static readonly string[] s_fronts = ["vb", "Question", "Multiple", "FxBigReward"];

    Vector3 m_place, m_angles;
    Routine? m_motion;

    /// <summary>How long half a turn takes, and one move, in seconds.</summary>
    public float flipTime { get; set; } = 0.1f;

    public float moveTime { get; set; } = 0.1f;

    /// <summary>Remembers where the card lies.</summary>
    public void Init(float flip, float move)
    {
        (flipTime, moveTime) = (flip, move);
        (m_place, m_angles) = (gameObject.LocalPosition, gameObject.LocalAngles);
        Reset();
    }

    /// <summary>Stops what the card is doing, and puts it back.</summary>
    public void Reset()
    {
        m_motion?.Stop();
        m_motion = null;
        foreach (var tween in gameObject.GetComponents<Tween>())
            tween.Enabled = false;
        (gameObject.LocalPosition, gameObject.LocalAngles) = (m_place, m_angles);
        xSubObject("FxFlip").SetActive(false);
    }

    /// <summary>What a click does; null for nothing.</summary>
    public void SetTap(Action? tap) => gameObject.SetListener(_ => tap?.Invoke());

    /// <summary>Shows a thing, a question mark or both.</summary>
    /// <param name="itemId">Empty for none.</param>
    public void ShowForward(string itemId, long itemNum, bool showBigReward = false, bool showQuestionMark = false)
    {
        ShowFace(true);
        if (itemId != "")
            xWidget<XZemViewBox>("vb").SetItem(itemId, itemNum);
        ShowOnly([itemId != "", showQuestionMark, false, showBigReward]);
    }

    /// <summary>Shows by how much the card multiplies the next one.</summary>
    public void ShowForward(string multiple)
    {
        ShowFace(true);
        xLabel("Multiple").SetText(multiple);
        ShowOnly([false, false, true, false]);
    }

    public void ShowBack(bool showFree, string num)
    {
        ShowFace(false);
        xSubObject("Free").SetActive(showFree);
        xSubObject("Stones").SetActive(!showFree);
        xLabel("StoneNum").SetText(num);
    }

    /// <summary>The price has changed; a card that shows none takes no notice.</summary>
    public void ChangeNum(string num)
    {
        if (xSubObject("Back").Active && xSubObject("Stones").Active)
            xLabel("StoneNum").SetText(num);
    }

    /// <summary>Turns the card over.</summary>
    /// <param name="half">Runs when the card stands on its edge; it shows the other face.</param>
    public void FlipItemTween(Action? half, Action? finish, bool showFlipEffect)
    {
        Reset();
        m_motion = StartRoutine(Run());

        IEnumerator Run()
        {
            yield return StartRoutine(Flip(half));
            xSubObject("FxFlip").SetActive(showFlipEffect);
            finish?.Invoke();
        }
    }

    /// <summary>Turns the card face down, and takes it to a point where all cards meet, and back.</summary>
    /// <param name="target">In the world.</param>
    /// <param name="price">What stands on its back.</param>
    public void ShuffleTween(Vector3 target, string price, Action? then)
    {
        Reset();
        xSubObject("FxBigReward").SetActive(false);
        m_motion = StartRoutine(Run());

        IEnumerator Run()
        {
            yield return StartRoutine(Flip(() => ShowBack(false, price)));
            var home = gameObject.Position;
            foreach (var place in new[] { target, home })
            {
                var move = TweenPosition.Begin(gameObject, moveTime, place, inWorld: true);
                while (move.IsPlaying)
                    yield return null;
            }
            then?.Invoke();
        }
    }

    IEnumerator Flip(Action? half)
    {
        foreach (var angles in new[] { m_angles + s_edge, m_angles })
        {
            var turn = TweenRotation.Begin(gameObject, flipTime, angles);
            while (turn.IsPlaying)
                yield return null;
            if (angles != m_angles)
                half?.Invoke();
        }
    }

    void ShowFace(bool isFront)
    {
        xSubObject("Forward").SetActive(isFront);
        xSubObject("Back").SetActive(!isFront);
    }

    void ShowOnly(ReadOnlySpan<bool> shown)
    {
        for (var i = 0; i < s_fronts.Length; i++)
            xSubObject(s_fronts[i]).SetActive(shown[i]);
    }
}
