namespace Crownmere;

/// <remarks>What the player does with several mails at once, and each row's check box and star.</remarks>
public sealed partial class UIEmail
{
    const int Kept = (int)EnumEmailType.CollectEmail, ServiceMail = 2, PraiseOfArena = 148, PraiseOfHunters = 149;
    const string RebelRow = "rebel_mail", HunterRow = "hunter_mail";

    /// <summary>A kind of mail whose gift isn't taken here, so it may go with it.</summary>
    const int Voucher = 99999;

    /// <summary>How long the rows below take to move up when one leaves.</summary>
    const float MoveSeconds = 0.15f;

    readonly List<string> selectEmailId = [];
    bool isAllSelect, isDeleteMoving;

    IEnumerable<JsonTree> Selected => m_mails.Where(mail => selectEmailId.Contains(mail.GetString("id")));

    void ShowCheck(GameObject row, string id)
    {
        row.GetElement("Check").SetActive(!IsStaffMail);
        row.GetElement("Checkmark").SetActive(selectEmailId.Contains(id));
        row.GetElement("Check").SetListener(_ =>
        {
            if (!selectEmailId.Remove(id))
                selectEmailId.Add(id);
            row.GetElement("Checkmark").SetActive(selectEmailId.Contains(id));
            UpdateButtons();
        });
    }

    /// <summary>Mails that share a row, and reports that are made anew each time, can't be kept.</summary>
    void ShowStar(GameObject row, JsonTree mail)
    {
        var isPassing = selectEmailType != Kept && mail.GetInt("type") == (int)EnumEmailType.BattleEmail && mail.GetInt("tp") is 8 or 9;
        row.GetElement("CollectBtn").SetActive(!IsStaffMail && !mail.ContainsKey("mail_list") && !isPassing);
        row.GetWidget<Sprite>("CollectBtn").SetSpriteName(MailReader.Star(selectEmailType == Kept));
        row.GetElement("CollectBtn").SetListener(_ =>
        {
            if (isDeleteMoving)
                return;
            if (selectEmailType == Kept)
                Mails.CancelCollect(mail.GetString("id"), _ => TakeOut(mail));
            else
                Mails.DoCollectEmail(selectEmailType, mail.GetString("id"), _ =>
                {
                    UIMgr.instance.ShowMessage("mail_function_3");
                    TakeOut(mail);
                });
        });
    }

    /// <summary>Lets a row vanish and the rows below move up.</summary>
    void TakeOut(JsonTree mail)
    {
        if (!IsActive() || !m_mails.Contains(mail))
            return;
        isDeleteMoving = true;
        List.Remove(m_mails.IndexOf(mail), MoveSeconds, () =>
        {
            isDeleteMoving = false;
            RefreshWithTicks();
        });
    }

    /// <summary>Whatever the player has ticked stays so when a mail comes in, or something happens to another one.</summary>
    void RefreshWithTicks()
    {
        if (isDeleteMoving)
            return;
        var ids = selectEmailId.ToList();
        ShowAll();
        selectEmailId.AddRange(ids.Intersect(Ids(m_mails)));
        isAllSelect = selectEmailId.Count == m_mails.Count && m_mails.Count > 0;
        List.UpdateAllShowElement();
        UpdateButtons();
    }

    void SelectAll()
    {
        if (isDeleteMoving)
            return;
        isAllSelect = !isAllSelect;
        selectEmailId.Clear();
        if (isAllSelect)
            selectEmailId.AddRange(m_mails.Select(static mail => mail.GetString("id")));
        List.UpdateAllShowElement();
        UpdateButtons();
    }

    void UpdateButtons()
    {
        var hasGift = Selected.Any(static mail => mail.GetInt("reward_fn") == 1);
        xWidget<Sprite>("AllSelectIcon/Mark").SetSpriteName(isAllSelect && m_mails.Count > 0 ? "check_on" : "check_off");
        // It takes the gifts of all mails, ticked or not.
        xButton("AllGift").IsEnabled = m_mails.Exists(static mail => HasGift(mail) && !MailKinds.IsSurvey(mail));
        xButton("AllSelect").IsEnabled = Selected.Any(static mail => mail.GetInt("fn") == 0);
        xButton("AllRemoave").IsEnabled = selectEmailId.Count > 0 && !hasGift;
    }

    void ReadSelected()
    {
        if (!isDeleteMoving && selectEmailId.Count > 0)
            Mails.AllMailRead(Selection(selectEmailId), WhileOpen(_ => ShowAll()));
    }

    void RemoveSelected()
    {
        if (isDeleteMoving)
            return;
        var ids = Ids(Selected.Where(static mail => !HasGift(mail)));
        if (m_mails.Count == 0)
            UIMgr.instance.ShowMessage("msg_code_502");
        else if (ids.Count > 0 && selectEmailType == Kept)
            MailReader.AskToRemove(Remove);
        else
            Remove();

        void Remove() => Mails.DelMail(Selection(ids), _ =>
        {
            UIMgr.instance.ShowMessage("msg_code_503");
            if (IsActive())
                ShowAll();
        });
    }

    /// <summary>Takes every gift of the category. What has none is marked as read.</summary>
    void TakeAll()
    {
        if (isDeleteMoving)
            return;
        var ids = Ids(m_mails.Where(static mail => HasGift(mail) || mail.GetInt("fn") == 0));
        if (ids.Count == 0)
            UIMgr.instance.ShowMessage(m_mails.Count == 0 ? "msg_code_502" : "starGaFes_wold2");
        else
            Mails.GetMultiMailReward(selectEmailType, ids, _ => selectEmailId.Clear(), false);
    }

    static bool HasGift(JsonTree mail) => mail.GetInt("reward_fn") == 1 && mail.GetInt("tp") != Voucher;

    static List<string> Ids(IEnumerable<JsonTree> mails) => [.. mails.Select(static mail => mail.GetString("id"))];

    JsonTree Selection(List<string> ids) => JsonTree.Create($"{selectEmailType}", ids.ToList());
}
