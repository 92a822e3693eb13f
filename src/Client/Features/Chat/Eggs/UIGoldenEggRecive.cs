/*
 * Lists the eggs in the chat that the player hasn't taken yet, each with its sender, a clock and a
 * button that opens it on the spot. Refresh takes the list from Chat and runs on showing, on the
 * button, on a new day and when a clock runs out. Taking an egg changes just its row and the count
 * of the day, without a new list.
 */
namespace Crownmere;

/// <summary>The eggs of which the player can still have a share.</summary>
public sealed class UIGoldenEggRecive : XUI // sic
{
    public UIGoldenEggRecive() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void ShowUI() => UIMgr.instance.ShowUI("GoldenEggReciveUI");

    public override void OnStart()
    {
        xButton("btnRefresh").SetListener(_ => Refresh());
        RefreshOn(NewDay);
    }

    public override void OnShow(XEvent e)
    {
        Refresh();
    }

    protected override void Refresh()
    {
        var eggs = Chat.GetUnclaimedGoldEggList(true);
        xWidget<EmptyState>("nonReward").Show(eggs.Count == 0);
        xWidget<XList>("rewardList").Fill(eggs, ShowEgg);
        // The count of the day belongs to one kind of egg: that of the last egg in the list, or
        // the diamond egg when the list is empty and has no last one.
        ShowLimit(eggs.Count == 0 ? ChatController.DiamondEgg : ChatController.CardOf(eggs[^1]).GetString("item"));
    }

    void ShowEgg(GameObject row, JsonTree line)
    {
        var egg = ChatController.CardOf(line);
        var head = row.GetWidget<XLordHeadIcon>("LordHeadNew");
        var button = row.GetWidget<Button>("btn");
        // The player's own egg is drawn with his present head from Lord, others with what their
        // chat line says.
        if (line.GetString("uid") == Lord.uidk)
            head.SetHead2(Lord.head, Lord.uidk, line.GetInt("pHead"), Lord.headBox, Lord.lordHeadSkinId);
        else
            head.SetHead2(line.GetString("head"), line.GetString("uid"), line.GetInt("pHead"),
                line.GetString("headBox"), line.GetString("lordShow"));
        row.GetWidget<Label>("lab_name").SetText(XChatItemPlayer.SenderName(line));
        UIGoldenEggOpen.ShowTimeLeft(row.GetWidget<XCountdown>("lab_t"), egg, Refresh);
        // Enabled each time, because the callback below disables the button and the row may be
        // filled again with another egg.
        button.IsEnabled = true;
        row.GetWidget<Label>("btn/Label").SetText(Localization.Get("egg_open"));
        button.SetListener(_ => Chat.GetGoldEgg((ChatType)line.GetInt("channel"), line.GetString("msgId"), egg, () =>
        {
            button.IsEnabled = false;
            row.GetWidget<Label>("btn/Label").SetText(Localization.Get("word_aReceive"));
            // The count is drawn anew for the kind just taken, which may differ from the one that
            // Refresh chose.
            ShowLimit(egg.GetString("item"));
        }));
    }

    void ShowLimit(string item) => xLabel("hangupTime/time").SetText($"{Tints.Plain}{Chat.EggsToday(item)}[-]");
}
