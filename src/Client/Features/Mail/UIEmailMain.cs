namespace Crownmere;

/// <summary>The post: a way to each category of mails, with the number of unread ones.</summary>
public sealed class UIEmailMain : XUI
{
    public UIEmailMain() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>How many mails of a category wait to be read.</summary>
    public static int UnreadOf(int type) =>
        Mails.GetMailRedNumByType(MailCategories.Counts.GetValueOrDefault((EnumEmailType)type));

    public static void Show() => UIMgr.instance.ShowUI("EmailMainUI");

    public override void OnStart()
    {
        foreach (var category in MailCategories.Counts.Keys)
            xSubObject($"{category}").SetListener(_ => GetMailData((int)category));
        // The old map knows no alliance mail.
        xSubObject("UnionEmail").SetActive(GlobalManager.IS_NEW_MAP);
        xWidget<UIGridEx>("Container").Reposition();
        PlayerEvents.SetEventListener("update_mail_num", this, OnCounts);
    }

    public override void OnShow(XEvent e)
    {
        UpdateRed();
        if (Mails.ccp_shop_mail == 1 && PlayerPrefs.GetInt(Mails.WebShopGuideKey) == 0)
            Mails.GetMailInfo((int)EnumEmailType.SystemEmail, 1, WhileOpen(LookForWebShop));
        else if (Mails.hasWebShopGuide)
            PointAtSystemMail();
    }

    /// <summary>Fetches the mails of a category and shows them.</summary>
    public static void GetMailData(int type) => Mails.GetMailInfo(type, 1, _ => UIEmail.Show(type));

    public void UpdateRed()
    {
        foreach (var (category, count) in MailCategories.Counts)
            xSubObject($"{category}").SetGuideCount(Mails.GetMailRedNumByType(count));
        xLabel("News").SetText(Localization.Get(Mails.mailRedNum > 0 ? "mail_news" : "mail_no_news", Mails.mailRedNum));
    }

    void OnCounts(XEvent e)
    {
        if (IsActive())
            UpdateRed();
    }

    void LookForWebShop(JsonTree reply)
    {
        Mails.hasWebShopGuide |= reply.GetSubJsonTree("mail")?.Values.OfType<JsonTree>()
            .Any(static mail => MailKinds.Of(mail) == MailKind.WebShop) == true;
        if (Mails.hasWebShopGuide)
            PointAtSystemMail();
    }

    void PointAtSystemMail() => ArrowManager.ShowArrowAtObj(xSubObject("SystemEmail"));
}
