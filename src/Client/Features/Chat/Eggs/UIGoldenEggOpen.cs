/*
 * Shows an egg with its sender and the time left, and a button to open it. Show gets the egg
 * through Chat.GetEggInfo and keeps it in the screen's data along with channel and message id,
 * which the button hands to Chat.GetGoldEgg.
 */
namespace Crownmere;

/// <summary>An egg that the player can still open.</summary>
public sealed class UIGoldenEggOpen : XUI
{
    public UIGoldenEggOpen() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    JsonTree Egg => viewData!.GetTree("data.egg_info");

    public static void Show(string giftId, ChatType tp, string msg_id) => Chat.GetEggInfo(giftId, info =>
        UIMgr.instance.ShowUI("GoldenEggOpenUI", JsonTree.Create("tp", (int)tp, "msg_id", msg_id, "data", info)));

    public override void OnStart() =>
        xButton("BtnOpen").SetListener(_ => Chat.GetGoldEgg((ChatType)viewData!.GetInt("tp"), viewData.GetString("msg_id"), Egg, CloseUI));

    public override void OnClickScreen() => CloseUI();

    protected override void Refresh()
    {
        xLabel("LabItemName").SetText(ZemItemController.GetItemName(Egg.GetString("item")));
        UIGoldenEgg.ShowLord(gameObject, "HeadSender", "XNameSender", Egg.GetTree($"uidk.{Egg.GetString("sendUidk")}"));
        ShowTimeLeft(xWidget<XCountdown>("LabTimer"), Egg, Refresh);
    }

    /// <summary>
    /// When the time is up, the callback draws the screen again, and this method then takes the
    /// branch below and writes that the egg has expired.
    /// </summary>
    internal static void ShowTimeLeft(XCountdown clock, JsonTree egg, StdCallbackFunc over)
    {
        // With a deadline of 100, a Now of 99 leaves 1 and the clock runs; at 100 nothing is left.
        if (egg.GetInt("deadLine") - Now is >= 1 and var left)
        {
            clock.StartCountdown(left, over);
            return;
        }
        // A countdown started earlier on this label would otherwise go on and write over the text.
        clock.StopCountDown();
        clock.Label.SetText(Localization.Get("word_Expired"));
    }
}
