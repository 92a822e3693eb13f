/*
 * Shows a row for each entry of the festival_task table, with a button that leads to where treats
 * are found, and the count so far. ShowStage refills the rows, as their buttons depend on
 * IsPlayed; the count is redrawn alone when the player's festival_task data changes.
 */
namespace Crownmere;

/// <summary>Where treats are found during the festival, and how many were found today.</summary>
public sealed class XFestivalTask() : FestivalPanel("FestivalTask")
{
    public override void OnStart() =>
        Player.SetPropertyChangeEventListener(FestivalActivityController.View + ".festival_task", this, _ => ShowFound());

    public override void UpdateUI(JsonTree data)
    {
        base.UpdateUI(data);
        xWidget<XZemViewBox>("ItemVb").SetItem(FestivalActivityController.Treat, 0);
        ShowFound();
        ShowStage();
    }

    /// <summary>Nothing more is found there when play is over.</summary>
    protected override void ShowStage() =>
        xWidget<XList>("TreasureHuntList").Fill(ConfigManager.GetTable("festival_task").Values.OfType<JsonTree>(),
            (cell, way) =>
            {
                cell.GetWidget<Label>("taskDesc").SetTextKey(way.GetString("task_key"));
                cell.GetWidget<Label>("taskProgress").SetText(Localization.Get(way.GetString("task_desc"), way.GetInt("num")));
                cell.GetWidget<Sprite>("vb").SetSpriteName(way.GetString("task_pic"));
                cell.GetElement("TakeBtn").SetActive(FestivalActivityController.IsPlayed);
                // The table's number is cast to Deed as it stands, so the column must hold values
                // of Deed.
                cell.GetWidget<Button>("TakeBtn").SetListener(_ => TaskManager.Lead((Deed)way.GetInt("deed"), Leave));
            });

    /// <summary>
    /// The text takes max_egg first and count_egg second, from two different branches of the data.
    /// </summary>
    void ShowFound() => xLabel("LblItemNum").SetText(Localization.Get("wold_Easter_li6",
        FestivalActivityController.Data("festival_task").GetInt("max_egg"), FestivalActivityController.Data("times").GetInt("count_egg")));
}
