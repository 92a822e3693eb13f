namespace Crownmere;

/// <summary>The player's mail: the mails of each category, as the server last listed them, and what can be asked for them.</summary>
public sealed partial class ZemEmailController : XActorBehaviour
{
    const int Collected = (int)EnumEmailType.CollectEmail;

    static readonly Dictionary<int, string> s_names = new()
    {
        [0] = "SystemEmail", [6] = "BattleEmail", [1] = "OwnEmail", [7] = "CollectEmail", [5] = "GMEmail", [8] = "UnionEmail",
    };

    /// <summary>Under each category's number its mails by their ids.</summary>
    JsonTree m_mail_all_data = new();

    public override void OnStart()
    {
        ClearMailData();
        UpdateUnionRed(Player.GetSubJsonTree("group.tipNum"));
        gameObject.GetComponent<ZemMsgDispatch>()?.RegisterHandler(ZemMsgNo.ACK_SYS_NOTICE_RED_TIP, this, OnRedView);
    }

    public static string? GetEmailTypeKey(int type) => s_names.GetValueOrDefault(type);

    /// <summary>The category among whose mails those of another one stand.</summary>
    public static int GetEmailType(int type) => (EnumEmailType)type switch
    {
        EnumEmailType.GMEmail => (int)EnumEmailType.SystemEmail,
        EnumEmailType.UnionBattleEmail => (int)EnumEmailType.UnionEmail,
        _ => type,
    };

    /// <summary>Asks for the mails of a category anew. The callback gets the reply, whose "mail" is what this controller keeps.</summary>
    public void GetMailInfo(int type, int start, UIEventCallback? cb) =>
        Ask("MailAction.getMailInfo", JsonTree.Create("type", type, "start", start), info =>
        {
            // An empty list is news as well: the last mail is gone.
            m_mail_all_data[info.GetString("mail_type", $"{type}")!] = info.GetSubJsonTree("mail") ?? new();
            cb?.Invoke(info);
        });

    /// <summary>Hands out the mails of a category, asking for them only when none are known.</summary>
    public void GetMailTypeAllData(int type, UIEventCallback? cb, bool useNew)
    {
        if (!useNew && GetLocalMailData(type) is { Count: > 0 } known)
            cb?.Invoke(known);
        else
            GetMailInfo(type, 1, _ => cb?.Invoke(GetLocalMailData(type) ?? new()));
    }

    public JsonTree? GetLocalMailData(int type) => m_mail_all_data.GetSubJsonTree($"{type}");

    /// <summary>A mail that has a row of its own.</summary>
    public JsonTree? GetHaveMail(int type, string mailId) => GetLocalMailData(type)?.GetSubJsonTree(mailId);

    /// <summary>A mail, also one of several that share a row.</summary>
    public JsonTree? GetMailData(int type, string mailId) => GetHaveMail(type, mailId) ?? FindInRow(type, mailId).Mail;

    public bool CheckHaveMail(int type, string mailId) => GetMailData(type, mailId) is not null;

    public bool CheckHaveMail(int type, string mailId, out bool haveReward)
    {
        var mail = GetMailData(type, mailId);
        haveReward = mail?.GetInt("reward_fn") == 1;
        return mail is not null;
    }

    public bool CheckMailCollectionState(int type, string mailId) => type == Collected && CheckHaveMail(Collected, mailId);

    public bool AddMail(int type, string mailId, JsonTree? mailInfo)
    {
        if (mailInfo is null || mailId.Length == 0 || GetLocalMailData(type) is not { } mails || mails.ContainsKey(mailId))
            return false;
        mails[mailId] = mailInfo;
        return true;
    }

    public bool RemoveMail(int type, string mailId) => GetLocalMailData(type)?.Remove(mailId) == true;

    /// <param name="fn">1 marks the mail as read; -1 changes nothing.</param>
    /// <param name="reward_fn">0 marks its gift as taken; -1 changes nothing.</param>
    public static void SetMailState(JsonTree? mailInfo, int fn, int reward_fn)
    {
        if (fn != -1)
            mailInfo?.SetInt("fn", fn);
        if (reward_fn != -1)
            mailInfo?.SetInt("reward_fn", reward_fn);
    }

    public void ClearMailData() =>
        m_mail_all_data = new() { ["0"] = new JsonTree(), ["1"] = new JsonTree(), ["6"] = new JsonTree(), ["7"] = new JsonTree() };

    /// <summary>Finds a mail that shares a row with others, and that row.</summary>
    (JsonTree? Row, JsonTree? Mail) FindInRow(int type, string mailId)
    {
        foreach (var row in GetLocalMailData(type)?.Values.OfType<JsonTree>() ?? [])
            if (row.GetSubJsonTreeList("mail_list").Find(mail => mail.GetString("mid") == mailId) is { } found)
                return (row, found);
        return default;
    }
}

public static partial class Game
{
    public static ZemEmailController Mails => GlobalManager.main_actor.GetComponent<ZemEmailController>()!;
}
