/*
 * Lists the shared chests in three states: opened when there is a reward, waiting when there is
 * none and the time lies ahead, and expired otherwise. Show fetches the gifts before the window
 * opens, and OnShow draws them. Taking, removing, a finished countdown and a risen mail count lead
 * to ViewAgain, which fetches again and redraws through ShowGifts. That method also renews
 * m_waiting, against which later counts are compared.
 */
namespace Crownmere;

/// <summary>The chests that allies share with the player. Each waits for a while to be opened.</summary>
public sealed class UIStrongestUnionGift : XUI
{
    /// <summary>The packs of diamonds that the rules name, by their rows.</summary>
    const int Packs = 6;

    /// <summary>How many of the chests that show can be opened.</summary>
    int m_waiting;

    public UIStrongestUnionGift() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => Alliance.GetUnionGiftView(static gifts => UIMgr.instance.ShowUI("StrongestUnionGiftUI", gifts));

    public override void OnStart()
    {
        xButton("takeBtn").SetListener(_ => Mails.GetAllUnionGift(ViewAgain));
        xButton("clearBtn").SetListener(_ => Mails.DelAllUnionGift(ViewAgain));
        xButton("StoreValueBtn").SetListener(static _ => UIStoredValueNew.Show());
        xButton("RuleBtn").SetListener(static _ =>
            UIRule.Show((int)UIRule.RULE_TYPE.UNION_GIF_RULE, Rules(), "word_ruleDescription"));
        PlayerEvents.SetEventListener("update_union_mail_num", this, OnNewCounts);
    }

    public override void OnShow(XEvent e) => ShowGifts(e.ps);

    /// <summary>An ally has shared another chest, or one was in a pack that the player has just bought.</summary>
    void OnNewCounts(XEvent e)
    {
        // With 3 chests waiting on screen, a count of 4 fetches the list again, while 2 doesn't:
        // taking or removing one here already ends in ViewAgain.
        if (IsActive() && Mails.GetMailRedNumByType(MAIL_RED_TYPE.UNION_GIFT) > m_waiting)
            ViewAgain();
    }

    /// <summary>Asks anew and shows what there is now.</summary>
    void ViewAgain() => Alliance.GetUnionGiftView(WhileOpen(ShowGifts));

    void ShowGifts(JsonTree data)
    {
        // False sorts before true, so waiting chests come first. The sort is stable and keeps the
        // given order within both groups.
        var gifts = Read(data).OrderBy(static gift => !IsWaiting(gift.Gift)).ToList();
        xWidget<XList>("list").Fill(gifts, (row, gift) => ShowGift(row, gift.Id, gift.Gift));
        m_waiting = gifts.Count(static gift => IsWaiting(gift.Gift));
        xButton("takeBtn").IsEnabled = m_waiting > 0;
        // Anything not waiting can be cleared, whether opened or expired. With no gifts at all, 0
        // < 0 leaves this button disabled like the other.
        xButton("clearBtn").IsEnabled = m_waiting < gifts.Count;
    }

    void ShowGift(GameObject row, string id, JsonTree gift)
    {
        var box = ConfigManager.GetConfig("item", gift.GetString("item")) ?? new();
        var (reward, left) = (Reward(gift), gift.GetInt("time") - Now);
        // These two are never both true, since waiting demands an empty reward. Both false means
        // that the chest has expired.
        var (isOpen, waits) = (reward.Count > 0, IsWaiting(gift));
        row.Name = id;
        row.GetWidget<Sprite>("icon").SetSpriteName(box.GetString("iconName"));
        row.GetWidget<Label>("name").SetText(ZemItemController.GetItemName(box));
        row.GetWidget<Sprite>("icon").SetGrey(!isOpen && !waits);
        row.GetElement("countdown").SetActive(!isOpen);
        row.GetElement("sp").SetActive(waits);
        // When the time runs out the list is fetched again, so that the chest moves from the
        // waiting ones to the expired and both buttons above are set anew.
        if (waits)
            row.GetWidget<XCountdown>("time").StartCountdown(left, ViewAgain);
        else
            row.GetWidget<Label>("time").SetTextKey("word_Expired");
        XListEx.UpdateReward(row.GetWidget<XList>("rewards"), reward);
        row.GetElement("take").SetActive(waits);
        // Removing is offered only once a chest no longer waits, so an unopened one can't be
        // thrown away while it is still good.
        row.GetElement("remove").SetActive(!waits);
        row.GetElement("take").SetListener(_ => Mails.GetUnionGift(id, ViewAgain));
        row.GetElement("remove").SetListener(_ => Mails.DelUnionGift(id, ViewAgain));
    }

    /// <summary>The gifts by their ids; those of a list have their places for ids.</summary>
    static IEnumerable<(string Id, JsonTree Gift)> Read(JsonTree data) => data.GetSubJsonTree("data") is { } gifts
        ? gifts.GetKeys().Select(id => (id, gifts.GetSubJsonTree(id) ?? new()))
        : data.GetSubJsonTreeList("data").Select(static (gift, i) => (i.ToString(), gift));

    static JsonTree Reward(JsonTree gift) => gift.GetSubJsonTree("reward") ?? new();

    static bool IsWaiting(JsonTree gift) => Reward(gift).IsEmpty() && gift.GetInt("time") > Now;

    /// <summary>
    /// Joins the first text, an indented line for each pack that has a row in the table, and the
    /// texts 2 to 4. A missing row is skipped without leaving a gap.
    /// </summary>
    static string Rules()
    {
        List<string> lines = [Localization.Get("union_gift_tips1")];
        for (var i = 1; i <= Packs; i++)
            if (ConfigManager.GetConfig("payment_pc_h5", $"{i}") is { } pack)
                lines.Add("  " + Localization.Get("union_gift_tips13", XUtil.ToFormatString(pack.GetInt("diamond"), 1),
                    ZemItemController.GetItemName(
                        ConfigManager.GetConfig("item", JsonTreeEx.GetId(pack.GetSubJsonTree("item") ?? new()) ?? ""))));
        for (var i = 2; i <= 4; i++)
            lines.Add(Localization.Get($"union_gift_tips{i}"));
        return string.Join('\n', lines);
    }
}
