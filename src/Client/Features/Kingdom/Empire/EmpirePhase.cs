namespace Crownmere;

/// <summary>How far the war for the empire is, in words, with the seconds until that changes.</summary>
readonly record struct EmpirePhase(string Text, int Left)
{
    public static EmpirePhase Now
    {
        get
        {
            var (now, pre) = (Game.Now, WorldMap.GetEmpirePreTime());
            var (start, end) = (WorldMap.GetEmpireStartTime(), WorldMap.GetEmpireEndTime());
            return pre <= now && now < start ? new("emperorGloryCdOpen", start - now)
                : start <= now && now < end ? new("emperorGloryCdClose", end - now) : new("emperorGloryNoOpen", 0);
        }
    }

    /// <summary>Says it in the part "empire_time".</summary>
    /// <param name="then">Runs when the time is over.</param>
    public void Show(GameObject part, StdCallbackFunc then)
    {
        part.GetWidget<Label>("label_time_des").SetTextKey(Text);
        foreach (var name in (ReadOnlySpan<string>)["remain_icon", "label_time"])
            part.GetElement(name).SetActive(Left > 0);
        var clock = part.GetWidget<XCountdown>("label_time");
        clock.StopCountDown();
        if (Left > 0)
            clock.StartCountdown(Left, XCountdown.MODE.D_H_M_S, then, isResetLabelColor: false);
        part.GetElement("words").LayRow(Pivot.Left);
    }
}
