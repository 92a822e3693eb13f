namespace Crownmere;

/// <summary>How many letters and alliance notices wait, as the server counts them.</summary>
public sealed partial class ZemEmailController : XActorBehaviour
{
    // Kinds of counts: letters, and what happens in the alliance.
    static readonly int[] s_mails = [3, 4, 5, 10, 12, 14], s_alliance = [6, 7, 8, 9];

    readonly Dictionary<int, int> mailReds = [];

    public int mailRedNum => s_mails.Sum(GetMailRedNumByType);

    public int unionMailRedNum => s_alliance.Sum(GetMailRedNumByType);

    public override void OnStart()
    {
        base.OnStart();
        gameObject.GetComponent<ZemMsgDispatch>()?.RegisterHandler(ZemMsgNo.ACK_SYS_NOTICE_RED_TIP, this, OnRedView);
    }

    public int GetMailRedNumByType(int type) => mailReds.GetValueOrDefault(type);

    void OnRedView(XEvent e)
    {
        foreach (var count in e.ps.GetSubJsonTreeList("redTip"))
            mailReds[count.GetInt("k")] = count.GetInt("v");
        PlayerEvents.FireEvent("update_mail_num");
        PlayerEvents.FireEvent("update_union_mail_num");
    }
}

public static partial class Game
{
    public static ZemEmailController Mails => GlobalManager.main_actor.GetZemEmailController();
}

public static partial class GameObjectComponentEx
{
    public static ZemEmailController GetZemEmailController(this GameObject go) => go.GetComponent<ZemEmailController>()!;
}
