namespace Crownmere;

/// <summary>The base of pages that show one mail: it can be thrown away, and kept among the collected ones.</summary>
public abstract class MailReader : XUI
{
    const int Kept = (int)EnumEmailType.CollectEmail;

    protected MailReader() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    protected string mailId { get; private set; } = "";

    /// <summary>The category in which the mail lies. It changes when the player keeps the mail, or no longer does.</summary>
    protected int m_mailtype { get; private set; }

    protected bool isCollect => m_mailtype == Kept;

    /// <summary>The star of a mail that is kept, or isn't.</summary>
    public static string Star(bool isKept) => isKept ? "icon_Star@Gold" : "icon_StarOutline@Stone";

    /// <summary>Who throws away what he wanted to keep is asked first.</summary>
    public static void AskToRemove(Action remove) => UIMgr.instance.ShowMessageBox(
        Localization.Get("confirmDeleteAllEamil"), MessageBoxMode.CUSTOM_CLOSE, ["word_ok"], _ => remove()); // sic

    /// <summary>The button of a gift says whether it still waits.</summary>
    public static void SetTakeBtnEnable(Button takeBtn, bool isEnable)
    {
        takeBtn.IsEnabled = isEnable;
        takeBtn.SetTextKey(isEnable ? "word_receive" : "word_aReceive");
    }

    public static void PlayTaken() => UIMgr.instance.PlaySound("sound/click_finish", "Voice_Building_Task2");

    public override void OnStart()
    {
        xSubObject("RemoveEmailBtn").SetListener(_ => Remove());
        xSubObject("CollectEmailBtn").SetListener(_ => Collect());
    }

    public override void OnShow(XEvent e)
    {
        (mailId, m_mailtype) = (e.ps.GetString("mailId"), e.ps.GetInt("mailType"));
        UpdateCollectBtnState();
    }

    protected static JsonTree Arguments(string mailId, int mailType, JsonTree mail) =>
        JsonTree.Create("mailId", mailId, "mailType", mailType, "data", mail);

    protected void TakeGift(Button takeBtn) => Mails.GetMailReward(m_mailtype, mailId, WhileOpen(_ =>
    {
        PlayTaken();
        SetTakeBtnEnable(takeBtn, false);
    }));

    /// <summary>Leaves the post for a place on the world map.</summary>
    protected Action WayTo(MapPlace place) => () =>
    {
        ClosePost();
        UIWorldMap.ShowAndMove(place.X, place.Y, k: place.Kingdom);
    };

    protected void ClosePost()
    {
        CloseUI();
        CloseLists();
    }

    /// <summary>Closes the lists of mails behind an open one.</summary>
    public static void CloseLists()
    {
        UIMgr.instance.CloseUI("EmailUI");
        UIMgr.instance.CloseUI("EmailMainUI");
    }

    void Remove()
    {
        if (Mails.CheckHaveMail(m_mailtype, mailId, out var hasGift) && hasGift)
            UIMgr.instance.ShowRequest("mail_function_385");
        else if (isCollect)
            AskToRemove(Delete);
        else
            Delete();

        void Delete() => Mails.DelMailId($"{m_mailtype}", mailId, _ =>
        {
            OnMoved();
            CloseUI();
        });
    }

    /// <summary>The mail was thrown away, is kept from now on, or no longer is.</summary>
    protected virtual void OnMoved() { }

    void Collect()
    {
        if (isCollect)
            Mails.CancelCollect(mailId, mail => Follow(mail.GetInt("type") is >= 0 and var home ? home : m_mailtype));
        else
            Mails.DoCollectEmail(m_mailtype, mailId, _ =>
            {
                Follow(Kept);
                UIMgr.instance.ShowMessage("mail_function_3");
            });
    }

    void Follow(int category)
    {
        m_mailtype = category;
        UpdateCollectBtnState();
        OnMoved();
    }

    void UpdateCollectBtnState() => xWidget<Sprite>("CollectEmailBtn").SetSpriteName(Star(isCollect));
}
