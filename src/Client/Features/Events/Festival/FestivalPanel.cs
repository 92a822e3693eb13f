namespace Crownmere;

/// <summary>
/// A part of the festival in its hub. All have the theme's picture, a sentence and the time that is left: the part "festival_head".
/// </summary>
/// <param name="part">The name of its tab.</param>
public abstract class FestivalPanel(string part) : XView
{
    protected UIFestivalActivity? Hub => gameObject.GetComponentInParent<UIFestivalActivity>();

    /// <param name="data">The times of the festival.</param>
    public override void UpdateUI(JsonTree data)
    {
        base.UpdateUI(data);
        FestivalActivityController.UpdateThemeBG(xWidget<Sprite>("TextureBg"), part);
        FestivalActivityController.UpdateActivityDes(xLabel("PromptDes"), part);
        xWidget<XTimeInfo>("XTimeInfo").StartCountdown(data.GetInt("end_time"), data.GetInt("prize_time"), played: ShowStage);
    }

    /// <summary>Shows what the player has in his bag for this part, and what he can do with it.</summary>
    internal virtual void ShowGoods() { }

    /// <summary>
    /// Shows what can still be done, also when play ends under the player's eyes. He stays where he is, and sees what he has begun.
    /// </summary>
    protected virtual void ShowStage() => ShowGoods();

    protected void Leave() => Hub?.CloseUI();

    /// <summary>Shows an answer only while this part is still in sight.</summary>
    protected UIEventCallback WhileShown(Action show) => _ =>
    {
        if (this.IsAlive() && gameObject.Active)
            show();
    };

    /// <summary>Treats, with a button that leads to where they are sold, or else found: not every festival sells any.</summary>
    protected void ShowTreats(long count)
    {
        xWidget<Sprite>("ResInfo/Vb").SetSpriteName(ZemItemController.GetItemIcon(FestivalActivityController.Treat));
        xLabel("ResInfo/LblNum").SetText(XUtil.ToFormatString(count, 1));
        var source = ((string[])["LimitedGift", "FestivalTask"]).FirstOrDefault(UIFestivalActivity.IsOpen);
        xButton("ResInfo/BtnAdd").LeadTo(source is null ? null : () => Hub?.SetToggle(source));
    }
}
