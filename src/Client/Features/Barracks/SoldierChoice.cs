namespace Crownmere;

/// <summary>Soldiers of one kind of whom the player chooses some. Its layout is the part "soldier_choice".</summary>
public sealed class SoldierChoice : XUIBehaviour
{
    public string Soldier { get; private set; } = "";

    public int Chosen => Amount.curNum;

    public int All => Amount.MaxNum;

    XNumSelectProcessBar Amount => xWidget<XNumSelectProcessBar>("XNumSelectProcessBar");

    /// <param name="changed">The player has chosen another number.</param>
    /// <param name="dismiss">Lets some of them go; none where nobody can.</param>
    /// <param name="isFixed">The number only tells, and nothing can be done.</param>
    public void Show(string soldier, int all, int chosen, Action changed, Action? dismiss, bool isFixed = false)
    {
        Soldier = soldier;
        xWidget<Sprite>("Icon").SetSpriteName("Rect" + soldier);
        xLabel("name").SetTextKey(ConfigManager.GetConfig("soldier", soldier)?.GetString("name"));
        Amount.SetNum(all, XNumSelectProcessBar.NumDisplayFormat.Num_MaxNum, () => changed());
        Amount.SetNum(chosen, false);
        Amount.IsFixed = isFixed;
        foreach (var part in Amount.gameObject.GetComponentsInChildren<Collider>(true))
            part.Enabled = !isFixed;
        foreach (var step in (ReadOnlySpan<string>)["Reduce", "Add"])
            xSubObject(step).SetActive(!isFixed);
        xSubObject("FireBtn").SetActive(dismiss is not null && !isFixed);
        xButton("FireBtn").SetListener(_ => dismiss?.Invoke());
    }

    /// <summary>How many of each kind the player wants, whoever comes later; null for everybody.</summary>
    public static JsonTree? ChosenInPart(List<SoldierChoice> rows)
    {
        if (rows.TrueForAll(static row => row.Chosen == row.All))
            return null;
        var some = new JsonTree();
        rows.ForEach(row => some[row.Soldier] = row.Chosen);
        return some;
    }

    /// <summary>As many of some soldiers as there is enough for, the first kinds first.</summary>
    /// <param name="isEnough">Whether what the player has is enough for so many of each kind.</param>
    public static JsonTree Within(IEnumerable<(string Id, long Count)> soldiers, Predicate<JsonTree> isEnough)
    {
        var chosen = new JsonTree();
        foreach (var (id, count) in soldiers)
        {
            var (least, most) = (0L, count);
            while (least < most)
            {
                var half = (least + most + 1) / 2;
                chosen[id] = half;
                (least, most) = isEnough(chosen) ? (half, most) : (least, half - 1);
            }
            chosen[id] = least;
        }
        return chosen;
    }

    /// <summary>Chooses as if the player had.</summary>
    public void Choose(int count) => Amount.SetNum(count);
}
