namespace Crownmere;

/// <remarks>
/// What the player does with his mails. After each answer the mails kept here are as the server has them, so screens draw them anew
/// without asking. A selection of mails has their ids as a list under each category's number.
/// </remarks>
public sealed partial class ZemEmailController
{
    /// <summary>A mail was changed by itself, and perhaps the row that it shares, or gifts were taken out of many.</summary>
    public const string Changed = "update_combine_mail";

    const int Letter = 1, Letters = (int)EnumEmailType.OwnEmail;

    /// <summary>Asks for a whole mail.</summary>
    public void ReadMail(int type, string mailId, UIEventCallback? cb) =>
        Ask("MailAction.readMail", Mail(type, mailId), cb);

    /// <summary>Asks for a report that another lord has shown in the chat.</summary>
    public void ReadMailByChat(string fuidk, string mailId, UIEventCallback? cb) =>
        Ask("ChatAction.getBattleContent", JsonTree.Create("fuidk", fuidk, "battle_id", mailId), cb);

    /// <summary>Sends the answers to a survey of three questions, joined by commas.</summary>
    public void GetSurveyItemMailReward(int type, string item, string mailId, UIEventCallback? cb) =>
        Answer("MailAction.getSurveyItemMailReward", JsonTree.Create("type", type, "item", item, "mail", mailId), cb);

    /// <summary>Sends the answers to a survey: for each question its "id" and, in "con", what was chosen or written.</summary>
    public void GetSurveyQuestionMailReward(int type, List<JsonTree> s, string mailId, UIEventCallback? cb) =>
        Answer("MailAction.getSurveyQuestionMailReward",
            JsonTree.Create("type", type, "mail", mailId, "item", JsonTree.Create("item", s)), cb);

    /// <summary>Takes the gift out of one mail.</summary>
    public void GetMailReward(int type, string mailId, UIEventCallback? cb) => Ask("MailAction.getMailReward", Mail(type, mailId), info =>
    {
        if (GetHaveMail(type, mailId) is { } mail)
            SetMailState(mail, 1, 0);
        else if (FindInRow(type, mailId) is { Row: { } row, Mail: { } one })
        {
            SetMailState(one, -1, 0);
            SetMailState(row, -1, GetMailListReward(row.GetSubJsonTreeList("mail_list")) ? 1 : 0);
        }
        ShowRewards(info.GetSubJsonTree("reward"));
        cb?.Invoke(info);
        PlayerEvents.FireEvent(Changed);
    });

    /// <summary>Takes the gifts out of many mails of a category.</summary>
    /// <param name="needRewardSelect">Leaves out those that hold none; else these are marked as read.</param>
    public void GetMultiMailReward(int mailType, List<string> gifts, UIEventCallback? cb, bool needRewardSelect)
    {
        var ids = GetAllSelectEmailId($"{mailType}", gifts, needRewardSelect ? HasGift : null);
        if (ids.Count == 0)
            return;
        Ask("MailAction.getMultiMailReward", JsonTree.Create("type", mailType, "mail", string.Join(',', ids)), info =>
        {
            foreach (var id in gifts)
            {
                if (GetHaveMail(mailType, id) is not { } mail || MailKinds.IsSurvey(mail))
                    continue;
                SetMailState(mail, 1, 0);
                foreach (var one in mail.GetSubJsonTreeList("mail_list"))
                    SetMailState(one, -1, 0);
            }
            if (info.GetInt("had_survey") == 1)
                UIMgr.instance.ShowMessage("mail_itemNeedDesc5");
            ShowRewards(info.GetSubJsonTree("getreward_arr"));
            cb?.Invoke(info);
            PlayerEvents.FireEvent(Changed);
        });
    }

    /// <summary>Throws a selection away.</summary>
    public void DelMail(JsonTree? mail_json, UIEventCallback? cb)
    {
        var selected = GetAllSelectEmail(mail_json, null);
        if (mail_json is null || selected!.Keys.All(type => selected.GetStringList(type).Count == 0))
            return;
        Ask("MailAction.delMail", JsonTree.Create("mail_json", selected), info =>
        {
            foreach (var type in mail_json.Keys)
                foreach (var id in mail_json.GetStringList(type))
                    GetLocalMailData(int.Parse(type))?.Remove(id);
            cb?.Invoke(info);
        });
    }

    public void DelMailId(string type, string mailId, UIEventCallback? cb)
    {
        if (mailId.Length == 0)
            return;
        Ask("MailAction.delMail", JsonTree.Create("mail_json", JsonTree.Create(type, new List<string> { mailId })), info =>
        {
            if (!RemoveMail(int.Parse(type), mailId))
                TakeOutOfRow(int.Parse(type), mailId);
            cb?.Invoke(info);
            PlayerEvents.FireEvent(Changed);
        });
    }

    /// <summary>Marks a selection as read.</summary>
    public void AllMailRead(JsonTree? mail_json, UIEventCallback? cb)
    {
        if (mail_json is not { Count: > 0 })
            return;
        Ask("MailAction.SetAllMailRead", JsonTree.Create("mail_json", GetAllSelectEmail(mail_json, IsUnread)), info =>
        {
            foreach (var type in mail_json.Keys)
                foreach (var id in mail_json.GetStringList(type))
                    SetMailState(GetHaveMail(int.Parse(type), id), 1, -1);
            cb?.Invoke(info);
        });
    }

    /// <summary>Puts a mail among those that the player keeps.</summary>
    public void DoCollectEmail(int type, string mailId, UIEventCallback? cb) => GetMailTypeAllData(Collected, _ =>
    {
        if (CheckHaveMail(Collected, mailId))
        {
            UIMgr.instance.ShowMessage("msg_had_collet"); // sic
            return;
        }
        Ask("MailAction.doCollect", Mail(type, mailId), info =>
        {
            Move(type, Collected, mailId);
            cb?.Invoke(info);
            PlayerEvents.FireEvent(Changed);
        });
    }, false);

    /// <summary>Puts a kept mail back. The callback gets its category as "type", or -1 when the mail isn't known.</summary>
    public void CancelCollect(string mailId, UIEventCallback? cb) => GetMailTypeAllData(Collected, _ =>
        Ask("MailAction.cancelCollect", JsonTree.Create("mail", mailId), info =>
        {
            UIMgr.instance.ShowMessage("cancelSucc");
            var type = (GetHaveMail(Collected, mailId) ?? FindInRow(Collected, mailId).Row)?.GetInt("type") ?? -1;
            Move(Collected, type, mailId);
            if (cb is not null)
            {
                // A reply without data is shared and can't be written to.
                var answer = info.Clone();
                answer.SetInt("type", type);
                cb(answer);
            }
            PlayerEvents.FireEvent(Changed);
        }), false);

    /// <summary>Opens the letters between the player and another lord, be they kept or not, or begins the first one.</summary>
    public void OpenPersonEmail(string user_uidk, string user_name, string user_gshortname)
    {
        GetMailTypeAllData(Collected, kept =>
        {
            if (!ReadPersonEmail(user_uidk, kept, Collected))
                // He may just have written the first one, and old letters go when there are too many.
                GetMailTypeAllData(Letters, own =>
                {
                    if (!ReadPersonEmail(user_uidk, own, Letters))
                        UIReadPersonEmail.Show("", null,
                            JsonTree.Create("uidk", user_uidk, "name", user_name, "gshortname", user_gshortname), Letters);
                }, true);
        }, false);
    }

    /// <summary>The letters with a lord, if there are any among some mails.</summary>
    internal static JsonTree? TalkWith(string uidk, JsonTree mails) => mails.Values.OfType<JsonTree>().FirstOrDefault(mail =>
        mail.GetInt("tp") == Letter && (mail.GetString("sender") == uidk || mail.GetString("receiver") == uidk));

    /// <summary>Opens the letters with a lord if there are any.</summary>
    bool ReadPersonEmail(string user_uidk, JsonTree us, int mailType)
    {
        if (TalkWith(user_uidk, us) is not { } found)
            return false;
        ReadMail(mailType, found.GetString("id"), static letter =>
        {
            if (letter.GetInt("tp") == Letter)
                UIReadPersonEmail.Show("", letter, null, Letters);
        });
        return true;
    }

    public void DelUnionGift(string index, StdCallbackFunc? callback) =>
        Ask("GroupAction.delGiftOne", JsonTree.Create("index", index), _ => callback?.Invoke());

    public void DelAllUnionGift(StdCallbackFunc? callback) => Ask("GroupAction.delGiftAll", new(), _ => callback?.Invoke());

    public void GetUnionGift(string index, StdCallbackFunc? callback) =>
        Ask("GroupAction.getGiftOne", JsonTree.Create("index", index), info =>
        {
            Bag.AddItemData(info.GetSubJsonTree("reward_list") ?? new(), true);
            callback?.Invoke();
        });

    public void GetAllUnionGift(StdCallbackFunc? callback) => Ask("GroupAction.getGiftAll", new(), info =>
    {
        ShowRewards(ZemItemController.GainsOf(info.GetSubJsonTreeList("syncItem")));
        callback?.Invoke();
    });

    /// <summary>The selected mails with each mail of a shared row in its place, and without those that the selector leaves out.</summary>
    public JsonTree? GetAllSelectEmail(JsonTree? mail_json, Predicate<JsonTree>? selector)
    {
        if (mail_json is not { Count: > 0 })
            return mail_json;
        var selected = new JsonTree();
        foreach (var type in mail_json.Keys)
            selected.SetStringList(type, GetAllSelectEmailId(type, mail_json.GetStringList(type), selector));
        return selected;
    }

    public List<string> GetAllSelectEmailId(string mailType, List<string> selectEmailId, Predicate<JsonTree>? selector)
    {
        var ids = new List<string>();
        foreach (var id in selectEmailId)
        {
            if (GetHaveMail(int.Parse(mailType), id) is not { Count: > 0 } mail)
                continue;
            var name = mail.ContainsKey("mail_list") ? "mid" : "id";
            var mails = name == "mid" ? mail.GetSubJsonTreeList("mail_list") : [mail];
            ids.AddRange(mails.Where(one => selector?.Invoke(one) != false).Select(one => one.GetString(name)));
        }
        return ids;
    }

    public static bool GetMailListReward(List<JsonTree>? mail_list) => mail_list?.Exists(HasGift) == true;

    public static void ShowRewards(JsonTree? itemList) => UITaskReward.ShowGetRewardsFlowToTopLeft(itemList);

    public void AddRewardData(JsonTree rewardCfg) => Bag.AddItemData(rewardCfg, false);

    static bool IsUnread(JsonTree mail) => mail.GetInt("fn") == 0;

    static bool HasGift(JsonTree mail) => mail.GetInt("reward_fn") == 1;

    static JsonTree Mail(int type, string mailId) => JsonTree.Create("type", type, "mail", mailId);

    void Answer(string action, JsonTree request, UIEventCallback? cb) => Ask(action, request, info =>
    {
        SetMailState(GetHaveMail(request.GetInt("type"), request.GetString("mail")), 1, 0);
        cb?.Invoke(info);
        PlayerEvents.FireEvent(Changed);
    });

    /// <summary>Moves a mail to another category, where it joins its like if it shared a row with them.</summary>
    void Move(int from, int to, string mailId)
    {
        if (GetHaveMail(from, mailId) is { } mail)
        {
            AddMail(to, mailId, mail);
            RemoveMail(from, mailId);
        }
        else if (TakeOutOfRow(from, mailId) is { Row: { } row, Mail: { } one } && GetLocalMailData(to) is { } mails)
        {
            var id = row.GetString("id");
            var home = mails.GetSubJsonTree(id);
            if (home is null)
            {
                mails[id] = home = row.Clone();
                home.Remove("mail_list");
            }
            var others = home.GetSubJsonTreeList("mail_list");
            if (!others.Exists(other => other.GetString("mid") == mailId))
                home.SetSubJsonTreeList("mail_list", [.. others, one]);
        }
    }

    /// <summary>Takes a mail out of the row that it shares; the last one takes the row with it.</summary>
    (JsonTree? Row, JsonTree? Mail) TakeOutOfRow(int type, string mailId)
    {
        var found = FindInRow(type, mailId);
        if (found is not { Row: { } row, Mail: { } mail })
            return found;
        var left = row.GetSubJsonTreeList("mail_list").FindAll(other => other != mail);
        row.SetSubJsonTreeList("mail_list", left);
        if (left.Count == 0)
            RemoveMail(type, row.GetString("id"));
        return found;
    }
}
