/*
 * Shows the hunts gathered in the row "hunter_mail", each with its spoils and a button to take
 * them, and one more button to take everything. CombinedReports handles the list and its changes;
 * Refresh adds the header and ShowRow the content of a row.
 */
namespace Crownmere;

/// <summary>The reports of many hunts, with what each has brought.</summary>
public sealed class UIMonsterCombineEmail : CombinedReports
{
    public static void Show(int mail_type, JsonTree mail) =>
        UIMgr.instance.ShowUI("MonsterCombineEmailUI", JsonTree.Create("mail_type", mail_type, "mail", mail));

    public override void OnStart()
    {
        base.OnStart();
        xSubObject("BtnGetAll").SetListener(_ =>
            Mails.GetMultiMailReward(mail_type, [Row], WhileOpen(static _ => MailReader.PlayTaken()), true));
    }

    protected override string Row => "hunter_mail";

    protected override int RowHeight => 176;

    /// <summary>
    /// Runs on opening and again from OnChanged, so the button follows what is left to take. The
    /// first report is taken for the latest hunt, which relies on the order of mail_list.
    /// </summary>
    protected override void Refresh()
    {
        base.Refresh();
        xLabel("TimeLbl").SetText(mail_list is [var first, ..] ? Localization.Get("report_last_hunt", Time(first)) : "");
        xButton("BtnGetAll").IsEnabled = ZemEmailController.GetMailListReward(mail_list);
    }

    protected override void ShowRow(GameObject row, JsonTree mail)
    {
        var (rewards, isWon) = (mail.GetSubJsonTree("reward"), mail.GetInt("win") == 1);
        // A row shows either its spoils or, if there are none, the word for a hunt won or lost.
        var hasReward = rewards is { Count: > 0 };
        row.GetWidget<Label>("item_title").SetText(MailText.Line(mail.GetSubJsonTree("preview2")));
        row.GetWidget<Label>("Pos").SetText($"[u]{Markup.Escape(mail.GetString("pos"))}[/u]");
        row.GetElement("RewardInfo").SetActive(hasReward);
        row.GetElement("state").SetActive(!hasReward);
        row.GetWidget<Label>("state").SetText((isWon ? Tints.Better : Tints.Worse) + Localization.Get(isWon ? "mail_function_233"
            : "mail_function_116") + "[-]");
        XListEx.UpdateReward(row.GetWidget<XList>("ItemList"), rewards);
        row.GetWidget<ScrollView>("items").ResetPosition();
        var take = row.GetWidget<Button>("BtnGet");
        MailReader.SetTakeBtnEnable(take, mail.GetInt("reward_fn") == 1);
        // A single report is named by its own "mid", whereas BtnGetAll sends the id of the shared
        // row.
        take.SetListener(_ => Mails.GetMailReward(mail_type, mail.GetString("mid"), WhileOpen(static _ => MailReader.PlayTaken())));
    }
}
