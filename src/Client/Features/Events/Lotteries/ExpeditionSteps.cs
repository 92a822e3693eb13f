namespace Crownmere;

/// <summary>The buttons that go one step or ten on the heroes' expedition. The layout is the part "expedition_steps".</summary>
public sealed class ExpeditionSteps : XUIBehaviour
{
    JsonTree m_data = JsonTree.Empty;

    static JsonTree Rules => ConfigManager.rules;

    /// <param name="choose">What the player hears who hasn't chosen all his prizes.</param>
    /// <param name="mayStep">Whether nothing is under way.</param>
    /// <param name="then">Gets what a step has brought.</param>
    public void Init(string choose, Func<bool> mayStep, UIEventCallback then)
    {
        foreach (var (button, times) in (ReadOnlySpan<(string, int)>)[("one", 1), ("free", 1), ("many", EventSizes.Many)])
            xButton(button).SetListener(_ =>
            {
                if (mayStep())
                    Step(times, choose, then);
            });
        foreach (var (button, rule) in (ReadOnlySpan<(string, string)>)[("one", "heroevent_buy1"), ("many", "heroevent_buy2")])
        {
            var price = JsonTree.ToID_CountArray(Rules.GetTree(rule)).FirstOrDefault();
            xWidget<PriceTag>(button).Show(price.id, price.count);
        }
    }

    public void Show(JsonTree data)
    {
        m_data = data;
        xSubObject("one").SetActive(data.GetInt("free_roll") == 0);
        xSubObject("free").SetActive(data.GetInt("free_roll") > 0);
        xSubObject("free").SetGuidePoint(Guide.IsNeedHandle(ActivityController.FreeStep));
    }

    void Step(int times, string choose, UIEventCallback then)
    {
        var left = Rules.GetInt("heroevent_limit") - m_data.GetInt("day_roll");
        if (left < times)
            UIMgr.instance.ShowMessage(times == 1 ? "msg_code_1257" : "canntSixFourEight");
        else if (!IsSelectAllCell())
            UIMgr.instance.ShowMessage(choose);
        else
            Calendar.HeroicExpeditionRoll(then, times, m_data);
    }

    bool IsSelectAllCell() => ConfigManager.GetTable("lottery_heroevent").All(row =>
        row.Value is not JsonTree cell || cell.GetInt("tag") == 0 || m_data.GetSubJsonTree("user_change." + row.Key) is { Count: > 0 });
}
