namespace Crownmere;

/// <summary>What is counted for the player's red dots.</summary>
public enum MAIL_RED_TYPE
{
    SYSTEM_MAIL = 3,
    PERSONAL_MAIL = 4,
    BATTLE_MAIL = 5,
    UNION_HELP = 6,
    UNION_GIFT = 7,
    UNION_JOIN = 8,
    UNION_MESSAGE = 9,
    COLLECT_MAIL = 10,
    UNION_MAIL = 12,
    IMPEACH = 13,
    UnionBattleEmail = 14,
    /// <summary>The help desk has answered.</summary>
    GM_AIHELP = 15,
}

/// <remarks>How many mails and alliance notices wait, as the server counts them.</remarks>
public sealed partial class ZemEmailController
{
    const string HelpDesk = "MORE.problemFeedback";
    const int MayAdmit = 8;

    static readonly int[] s_mails = [3, 4, 5, 10, 12, 14], s_alliance = [6, 7, 8, 9];

    readonly Dictionary<int, int> mailReds = [];

    public int mailRedNum => s_mails.Sum(GetMailRedNumByType);

    public int unionMailRedNum => s_alliance.Sum(GetMailRedNumByType);

    /// <summary>The player shall be shown the way to the shop on the web.</summary>
    public bool hasWebShopGuide { get; set; }

    /// <summary>He has followed the link in such a mail since his log-in.</summary>
    public bool isClick318Mail { get; set; }

    /// <summary>The setting that keeps that he was shown the way.</summary>
    public string WebShopGuideKey => "WebShopGuideKey_" + Player.GetString("lord.uidk");

    public int ccp_shop_mail => Player.GetInt("ccp_shop_mail");

    public int GetMailRedNumByType(int type) => mailReds.GetValueOrDefault(type);

    /// <summary>Takes in the alliance's counts: "help", "gift", "join" and "message".</summary>
    public void UpdateUnionRed(JsonTree? tipNum)
    {
        var counts = new Dictionary<int, int>();
        foreach (var name in tipNum?.GetKeys() ?? [])
        {
            // Only who may let others in hears that they knock.
            if (name == "join" && Player.GetInt("group.status") < MayAdmit)
                continue;
            counts[name switch { "help" => 6, "gift" => 7, "join" => 8, "message" => 9, _ => 0 }] = tipNum!.GetInt(name);
        }
        if (Take(counts).Count > 0)
            PlayerEvents.FireEvent("update_union_mail_num");
    }

    public void ChangeMailRedNum(int type, int deltaNum)
    {
        if (deltaNum != 0)
            Tell(Take(new() { [type] = GetMailRedNumByType(type) + deltaNum }));
    }

    public void ClearRedByType(int type)
    {
        if (!s_mails.Contains(type) && !s_alliance.Contains(type) && type != (int)MAIL_RED_TYPE.GM_AIHELP || !mailReds.Remove(type))
            return;
        PlayerEvents.FireEvent(s_alliance.Contains(type) ? "update_union_mail_num" : "update_mail_num");
    }

    /// <summary>Tells the server that the player has seen what the help desk wrote.</summary>
    public void ClearServerRedState(int type) =>
        Ask("ClientAction2.gmRedPointInfo", JsonTree.Create("type", type, "uidk", Player.GetString("lord.uidk")), _ =>
        {
            Guide.SetHandleState(HelpDesk, false);
            ClearRedByType((int)MAIL_RED_TYPE.GM_AIHELP);
        });

    void OnRedView(XEvent e)
    {
        var counts = new Dictionary<int, int>();
        foreach (var count in e.ps.GetSubJsonTreeList("redTip"))
            counts[count.GetInt("k")] = count.GetInt("v");
        Tell(Take(counts));
    }

    /// <summary>Keeps new counts and gives the kinds that have changed.</summary>
    List<int> Take(Dictionary<int, int> counts)
    {
        var changed = counts.Keys.Where(type => !mailReds.TryGetValue(type, out var known) || known != counts[type]).ToList();
        foreach (var type in changed)
            mailReds[type] = counts[type];
        return changed;
    }

    void Tell(List<int> changed)
    {
        if (changed.Contains((int)MAIL_RED_TYPE.GM_AIHELP))
            Guide.SetHandleState(HelpDesk, GetMailRedNumByType((int)MAIL_RED_TYPE.GM_AIHELP) > 0);
        // What calls the player to his family looks at the offers of marriage too.
        if (changed.Contains(LoverController.Proposals))
            Player.FirePropertyChangeEvent("ladyInfo");
        if (changed.Exists(s_mails.Contains))
            PlayerEvents.FireEvent("update_mail_num");
        if (changed.Exists(s_alliance.Contains))
            PlayerEvents.FireEvent("update_union_mail_num");
    }
}
