namespace Crownmere;

/// <summary>The player's soldiers at home in a list, each kind with an amount to choose, and a limit for all together.</summary>
public sealed class SoldierAmounts(XList list, Func<int> limit, Action changed, Action? refused = null)
{
    public List<(string Id, XNumSelectProcessBar Amount)> Rows =>
        [.. list.Select(static row => (row.gameObject.Name, row.gameObject.GetWidget<XNumSelectProcessBar>("amount")))];

    public int Total => Rows.Sum(static row => row.Amount.curNum);

    /// <summary>How many of each kind are chosen, by their ids.</summary>
    public Dictionary<string, int> Chosen => Rows.ToDictionary(static row => row.Id, static row => row.Amount.curNum);

    /// <summary>Chooses as many of each kind as before, as far as they are still there.</summary>
    public void Choose(Dictionary<string, int> chosen) => Rows.ForEach(row => row.Amount.SetNum(chosen.GetValueOrDefault(row.Id), false));

    /// <summary>Shows who is at home now, with nobody chosen, and tells whether anybody is.</summary>
    /// <param name="most">How many of a kind can be chosen, where that isn't just those at home.</param>
    public bool Show(Func<JsonTree, int>? most = null)
    {
        most ??= static kind => kind.GetInt("curnum");
        var soldiers = Soldiers.GetSoldierListSort().Where(kind => most(kind) > 0).ToList();
        list.Fill(soldiers, (row, one) =>
        {
            var amount = Name(row, one.GetString("soldier_id"));
            amount.SetNum(most(one), XNumSelectProcessBar.NumDisplayFormat.Num_MaxNum, () => KeepLimit(amount));
            amount.SetNum(0, false);
        });
        return soldiers.Count > 0;
    }

    /// <summary>Shows an army that can't be changed: how many of each, by their ids.</summary>
    public void ShowFixed(JsonTree army) => list.Fill(army.GetKeys(), (row, id) =>
    {
        var (amount, count) = (Name(row, id), army.GetInt(id));
        amount.SetNum(count, XNumSelectProcessBar.NumDisplayFormat.Num, () => amount.SetNum(count, false));
        amount.SetNum(count, false);
    });

    static XNumSelectProcessBar Name(GameObject row, string id)
    {
        row.Name = id;
        row.GetWidget<Sprite>("SoldierIcon").SetSpriteName("Mini" + id);
        row.GetWidget<Label>("SoldierName").SetTextKey("arms_name_" + id);
        return row.GetWidget<XNumSelectProcessBar>("amount");
    }

    /// <summary>The kind that was changed last gives way when too many are chosen.</summary>
    void KeepLimit(XNumSelectProcessBar last)
    {
        if (Total - limit() is > 0 and var tooMany)
        {
            last.SetNum(last.curNum - tooMany, false);
            refused?.Invoke();
        }
        changed();
    }
}
