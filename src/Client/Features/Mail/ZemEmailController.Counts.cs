namespace Crownmere;

/// <remarks>How many mails and alliance notices wait, as the server counts them.</remarks>
public sealed partial class ZemEmailController
{
    const string HelpDesk = "MORE.problemFeedback";
    const int MayAdmit = 8;

    static readonly MAIL_RED_TYPE[] s_mails = [.. MailCategories.Counts.Values];

    static readonly MAIL_RED_TYPE[] s_alliance =
        [MAIL_RED_TYPE.UNION_HELP, MAIL_RED_TYPE.UNION_GIFT, MAIL_RED_TYPE.UNION_JOIN, MAIL_RED_TYPE.UNION_MESSAGE];

    readonly Dictionary<MAIL_RED_TYPE, int> mailReds = [];

    public int mailRedNum => s_mails.Sum(GetMailRedNumByType);

    public int unionMailRedNum => s_alliance.Sum(GetMailRedNumByType);

    /// <summary>The player shall be shown the way to the shop on the web.</summary>
    public bool hasWebShopGuide { get; set; }

    /// <summary>He has followed the link in such a mail since his log-in.</summary>
    public bool isClick318Mail { get; set; }

    /// <summary>The setting that keeps that he was shown the way.</summary>
    public string WebShopGuideKey => "WebShopGuideKey_" + Player.GetString("lord.uidk");

    public int ccp_shop_mail => Player.GetInt("ccp_shop_mail");

    public int GetMailRedNumByType(MAIL_RED_TYPE type) => mailReds.GetValueOrDefault(type);

    /// <summary>Whoever has no alliance any more has nothing to see to for it.</summary>
    public void ClearAllianceCounts()
    {
        foreach (var count in s_alliance)
            ClearRedByType(count);
    }

    /// <summary>Takes in the alliance's counts: "help", "gift", "join" and "message".</summary>
    public void UpdateUnionRed(JsonTree? tipNum)
    {
        var counts = new Dictionary<MAIL_RED_TYPE, int>();
        foreach (var name in tipNum?.GetKeys() ?? [])
        {
            // Only who may let others in hears that they knock.
            if (name == "join" && Player.GetInt("group.status") < MayAdmit)
                continue;
            counts[name switch
            {
                "help" => MAIL_RED_TYPE.UNION_HELP,
                "gift" => MAIL_RED_TYPE.UNION_GIFT,
                "join" => MAIL_RED_TYPE.UNION_JOIN,
                "message" => MAIL_RED_TYPE.UNION_MESSAGE,
                _ => default,
            }] = tipNum!.GetInt(name);
        }
        if (Take(counts).Count > 0)
            PlayerEvents.FireEvent("update_union_mail_num");
    }

    public void ChangeMailRedNum(MAIL_RED_TYPE type, int deltaNum)
    {
        if (deltaNum != 0)
            Tell(Take(new() { [type] = GetMailRedNumByType(type) + deltaNum }));
    }

    public void ClearRedByType(MAIL_RED_TYPE type)
    {
        if (!s_mails.Contains(type) && !s_alliance.Contains(type) && type != MAIL_RED_TYPE.GM_AIHELP || !mailReds.Remove(type))
            return;
        PlayerEvents.FireEvent(s_alliance.Contains(type) ? "update_union_mail_num" : "update_mail_num");
    }

    /// <summary>Tells the server that the player has seen what the help desk wrote.</summary>
    public void ClearServerRedState(int type) =>
        Ask("ClientAction2.gmRedPointInfo", JsonTree.Create("type", type, "uidk", Player.GetString("lord.uidk")), _ =>
        {
            Guide.SetHandleState(HelpDesk, false);
            ClearRedByType(MAIL_RED_TYPE.GM_AIHELP);
        });

    void OnRedView(XEvent e)
    {
        var counts = new Dictionary<MAIL_RED_TYPE, int>();
        foreach (var count in e.ps.GetSubJsonTreeList("redTip"))
            counts[(MAIL_RED_TYPE)count.GetInt("k")] = count.GetInt("v");
        Tell(Take(counts));
    }

    /// <summary>Keeps new counts and gives the kinds that have changed.</summary>
    List<MAIL_RED_TYPE> Take(Dictionary<MAIL_RED_TYPE, int> counts)
    {
        var changed = counts.Keys.Where(type => !mailReds.TryGetValue(type, out var known) || known != counts[type]).ToList();
        foreach (var type in changed)
            mailReds[type] = counts[type];
        return changed;
    }

    void Tell(List<MAIL_RED_TYPE> changed)
    {
        if (changed.Contains(MAIL_RED_TYPE.GM_AIHELP))
            Guide.SetHandleState(HelpDesk, GetMailRedNumByType(MAIL_RED_TYPE.GM_AIHELP) > 0);
        // What calls the player to his family looks at the offers of marriage too.
        if (changed.Contains(MAIL_RED_TYPE.MARRIAGE_OFFER))
            Player.FirePropertyChangeEvent(LoverController.Offers);
        if (changed.Exists(s_mails.Contains))
            PlayerEvents.FireEvent("update_mail_num");
        if (changed.Exists(s_alliance.Contains))
            PlayerEvents.FireEvent("update_union_mail_num");
    }
}
