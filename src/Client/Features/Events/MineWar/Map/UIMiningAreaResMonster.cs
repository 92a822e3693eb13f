namespace Crownmere;

/// <summary>The minerals that have burst out at a mine. Carts fetch them one by one.</summary>
public sealed class UIMiningAreaResMonster : XUI
{
    JsonTree data = JsonTree.Empty;
    string tp = "";
    int mineralNum;

    /// <param name="data">The mine's cell.</param>
    /// <param name="tp">The kind of task that the minerals are.</param>
    /// <param name="mineralId">The next one.</param>
    /// <param name="mineralNum">How much that is.</param>
    public static void Show(JsonTree data, string tp, string mineralId, int mineralNum) => UIMgr.instance.ShowUI("MiningAreaResMonsterUI",
        JsonTree.Create("data", data, "tp", tp, "mineralId", mineralId, "mineralNum", mineralNum));

    public override void OnStart()
    {
        WorldController.Watch(this, () => (data.GetInt("k"), data.GetInt("x"), data.GetInt("y")), () =>
            UIMgr.instance.ShowNews(this, nameof(Renew), Renew));
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(0, Localization.Get("wold_diggings_kj_tips"), "word_ruleDescription"));
        xButton("ReceiveBtn").SetListener(_ =>
        {
            WorldMap.ReqMarchOut(new(data.GetInt("k"), data.GetInt("x"), data.GetInt("y"), MARCH_TP.MARCH_TP_MINE_MINERAL)
            {
                TaskParam = JsonTree.Create("task_id", "0", "task_tp", tp).ToString(),
            });
            CloseUI();
        });
    }

    public override void OnShow(XEvent e)
    {
        (data, tp, mineralNum) = (e.ps.GetTree("data"), e.ps.GetString("tp"), e.ps.GetInt("mineralNum"));
        UpdateUI();
    }

    /// <summary>Others fetch them too. With the last one the page goes.</summary>
    void Renew()
    {
        data = WorldMap.GetMapGridData(data.GetInt("k"), data.GetInt("x"), data.GetInt("y")) ?? JsonTree.Empty;
        var minerals = Minerals.Of(data);
        if (minerals.Left == 0)
        {
            CloseUI();
            return;
        }
        (tp, mineralNum) = (minerals.Kind, minerals.NextAmount);
        UpdateUI();
    }

    public void UpdateUI()
    {
        var box = xWidget<XZemViewBox>("vb");
        box.showCount = false;
        box.SetItem("MINE_SPAR", mineralNum);
        xLabel("amount").SetText($"×{mineralNum:N0}");
        xLabel("title").SetText($"{Localization.Get("wold_diggings_kj")} {Minerals.Of(data).Count}");
    }
}
