using System.Collections;

namespace Crownmere;

/// <summary>A round of fields on which dice lead a figure. The layout is the part "dice_ring".</summary>
public sealed class DiceRing : XUIBehaviour
{
    const int Across = 7, Down = 6, Side = 80, Rolls = 6;

    Routine? m_walk;

    public bool IsWalking => m_walk is { Done: false };

    GameObject Figure => xSubObject("figure");

    /// <summary>Lays the fields out, the first in the corner at the top left.</summary>
    /// <param name="fields">A row with its "reward" for each. The one without is the gate.</param>
    /// <param name="place">Where the figure stands, from 0.</param>
    public void Show(JsonTree fields, int place)
    {
        StopRoutine(m_walk);
        m_walk = null;
        var list = xWidget<XList>("fields");
        list.Fill(fields.Values.OfType<JsonTree>(), static (cell, field) =>
        {
            var reward = JsonTree.ToID_CountArray(field.GetTree("reward"));
            cell.GetElement("vb").SetActive(reward.Count > 0);
            cell.GetElement("gate").SetActive(reward.Count == 0);
            if (reward is [var thing, ..])
                cell.GetWidget<XZemViewBox>("vb").SetItem(thing.id, thing.count);
        });
        foreach (var (i, field) in list.Index())
            field.gameObject.LocalPosition = PlaceOf(i);
        Figure.LocalPosition = PlaceOf(place);
    }

    /// <summary>Throws the dice one after the other and leads the figure on.</summary>
    public void Walk(int place, List<int> dice, Action then) => m_walk = StartRoutine(Go(place, dice, then));

    static Vector3 PlaceOf(int field)
    {
        var right = Across - 1;
        var bottom = Across + Down - 2;
        var left = 2 * Across + Down - 3;
        var (column, row) = field <= right ? (field, 0) : field <= bottom ? (right, field - right)
            : field <= left ? (left - field, Down - 1) : (0, left + Down - 1 - field);
        return new((column - (Across - 1) / 2f) * Side, ((Down - 1) / 2f - row) * Side, 0);
    }

    IEnumerator Go(int place, List<int> dice, Action then)
    {
        // Many throws are over quickly.
        var (turn, step) = dice.Count > 1 ? (0.02f, 0.04f) : (0.07f, 0.17f);
        foreach (var die in dice)
        {
            for (var i = 0; i < Rolls; i++)
            {
                ShowDie(GlobalManager.random.Next(6) + 1);
                yield return new WaitSeconds(turn);
            }
            ShowDie(die);
            for (var i = 0; i < die; i++)
            {
                place = (place + 1) % xWidget<XList>("fields").count;
                TweenPosition.Begin(Figure, step, PlaceOf(place));
                yield return new WaitSeconds(step);
            }
        }
        then();
    }

    void ShowDie(int value) => xWidget<Sprite>("die").SetSpriteName($"icon_Dice{value}@Cream");
}
