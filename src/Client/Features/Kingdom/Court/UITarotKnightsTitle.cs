/*
 * Shows the knights and their king, and lets the king give out titles. Show fetches the view first
 * and puts player_info into it, so the same tree serves OnShow as titles and as the lord already
 * chosen. Appoint gives that lord the title, or opens a way to choose one. After a change Renew
 * fetches the view again and redraws it, while player_info stays as it was.
 */
namespace Crownmere;

/// <summary>The knights of the kingdom, and the king who dubs them as long as he leads his alliance.</summary>
public sealed class UITarotKnightsTitle : KnightTitles
{
    /// <summary>"uid" and "name" of the lord who shall be a knight; null to choose one.</summary>
    JsonTree? player_info;

    /// <summary>
    /// Both must hold: a king who no longer leads his alliance is no ruler here, nor is a leader
    /// whose uidk isn't the one under King.
    /// </summary>
    protected override bool IsRuler => Alliance.status == (int)UNION_MEMBER_POST.LEADER && Titles.GetString(King + ".uidk") == Lord.uidk;

    public static void Show(JsonTree? player_info = null) => ZemActivityController.TarotKnightsTitleView(view =>
    {
        view["player_info"] = player_info;
        UIMgr.instance.ShowUI("TarotKnightsTitleUI", view);
    });

    public override void OnShow(XEvent e)
    {
        player_info = e.ps.GetSubJsonTree("player_info");
        ShowAll(e.ps);
    }

    /// <summary>
    /// For a chosen lord who is a knight already, no request goes out.
    /// </summary>
    protected override void Appoint(string title)
    {
        if (player_info is null && Alliance.isJoinUnion)
            UIStrongestUnionMember.Show("tarotKnights", Alliance.gid, int.Parse(title),
                WhileOpen(_ => Renew()), JsonTree.Create("title_list", Titles));
        else if (player_info is null)
        {
            UIMgr.instance.ShowMessage("clan_power24");
            UIStrongestUnionJoin.Show(false);
        }
        else if (!IsKnight(player_info.GetString("uid")))
            Activities.SetTarotKnightsTitle(player_info.GetString("uid"), title, WhileOpen(_ =>
            {
                UIMgr.instance.ShowMessage(Localization.Get("nominate_tips5", Markup.Escape(player_info.GetString("name")), NameOf(title)));
                Renew();
            }));
    }

    protected override void OnRemoved() => Renew();

    void Renew() => ZemActivityController.TarotKnightsTitleView(WhileOpen(ShowAll));

    void ShowAll(JsonTree view)
    {
        ShowTitles(view);
        // An entry with an empty uidk counts as no king, just like a missing or empty one.
        Ruler.Show(this, Titles.GetSubJsonTree(King) is { Count: > 0 } king && king.GetString("uidk") != "" ? king : null,
            Localization.Get("kingdom_title_1"),
            "tarot_knights_title_" + King, WorldMap.GetTarotKnightsTitleBuffStr(King, Tints.Better, Tints.Worse, false));
    }
}
