namespace Crownmere;

/// <summary>The player gives up soldiers or traps of one kind for good: he chooses how many, and is asked once more.</summary>
public abstract class Dismissal : XUI
{
    protected Dismissal() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>Where his data tell how many there are.</summary>
    protected abstract string Place { get; }

    protected int Count => Player.GetInt(Place);

    XNumSelectProcessBar Amount => xWidget<XNumSelectProcessBar>("NumSelectBar");

    public override void OnStart() => RefreshOn("soldier_list", "wall_data.traps_list", "churchView", "icuSoliderView");

    /// <param name="none">Text key for whoever has chosen none.</param>
    /// <param name="question">Text key; it names how many of what.</param>
    protected void Wire(string button, string none, string question, Action<int> dismiss) => xButton(button).SetListener(_ =>
    {
        var count = Amount.curNum;
        if (count < 1)
            UIMgr.instance.ShowMessage(none);
        else
            UIMgr.instance.ShowOKCancelMessageBox(
                Localization.Get(question, XUtil.ToFormatString(count, 1), xLabel("Name").Text), () => dismiss(count));
    });

    /// <summary>Begins with one of a kind, by its row in the table "soldier".</summary>
    protected void Begin(string kind)
    {
        xWidget<Sprite>("Icon").SetSpriteName("Rect" + kind);
        xLabel("Name").SetTextKey("arms_name_" + kind);
        ShowCount(1);
    }

    /// <summary>Some may be gone by now. What the player has chosen stays, as far as there are still so many.</summary>
    protected override void Refresh() => ShowCount(Amount.curNum);

    void ShowCount(int chosen)
    {
        xLabel("Num").SetText($"{Localization.Get("word_number")}: {XUtil.ToFormatString(Count, 1)}");
        Amount.SetNum(Count, XNumSelectProcessBar.NumDisplayFormat.Num);
        Amount.SetNum(chosen);
    }
}
