/*
 * Lists the rebel attacks that one mail row stands for, each with its place, outcome and losses.
 * Show hands over that row, and the overrides tell CombinedReports which key to read, how high a
 * row is and how to fill it.
 */
namespace Crownmere;

/// <summary>The reports of all attacks by rebels, with the losses of both sides.</summary>
public sealed class UIRebelCombineEmail : CombinedReports
{
    public static void Show(int mail_type, JsonTree rebel_mail) =>
        UIMgr.instance.ShowUI("RebelCombineEmailUI", JsonTree.Create("mail_type", mail_type, "mail", rebel_mail));

    protected override string Row => "rebel_mail";

    protected override int RowHeight => 330;

    protected override void ShowRow(GameObject row, JsonTree mail)
    {
        var (isWon, side) = (mail.GetInt("win") == 1, mail.GetInt("side"));
        row.GetWidget<Label>("Pos").SetText(Localization.Get("mail_function_52", MailText.Way(Markup.Escape(mail.GetString("pos")))));
        row.GetWidget<Sprite>("bgTexture").SetSpriteName(isWon ? "report_won" : "report_lost");
        row.GetWidget<Label>("StateDesc").SetTextKey(isWon ? "word_SucceedDefending" : "word_FailedDefending");
        // The side number marks one box with both flags: for side 2 that is the defenders' box,
        // fed from pk.2.
        LossBox.Show(row.GetElement("AtkInjuriesInfo"), mail.GetSubJsonTree("pk.1"), side == 1, side == 1);
        LossBox.Show(row.GetElement("DefInjuriesInfo"), mail.GetSubJsonTree("pk.2"), side == 2, side == 2);
    }
}
