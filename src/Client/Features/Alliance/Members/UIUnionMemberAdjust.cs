/*
 * Lets the player pick a post by its tab and sends it for the member in "playerCfg". OnShow
 * selects the present post, and the button turns the current tab's name back into a post through
 * s_posts.
 */
namespace Crownmere;

/// <summary>Gives a member another post.</summary>
public sealed class UIUnionMemberAdjust : XUI
{
    /// <summary>The posts that can be given, by their tabs.</summary>
    static readonly (string Tab, UNION_MEMBER_POST Post)[] s_posts =
    [
        ("Member", UNION_MEMBER_POST.MEMBER), ("Elite", UNION_MEMBER_POST.ELITE), ("Manager", UNION_MEMBER_POST.MANAGER),
        ("DeputyLeader", UNION_MEMBER_POST.DEPUTY_LEADER),
    ];

    public UIUnionMemberAdjust() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Posts => xWidget<UIToggleEx>("toggle");

    public static void Show(JsonTree playerCfg) =>
        UIMgr.instance.ShowUI("UnionMemberAdjustUI", JsonTree.Create("playerCfg", playerCfg));

    public override void OnStart()
    {
        // First throws when nothing matches, so the name of each tab object must occur in s_posts.
        // The post is sent as its number, written as text.
        xButton("AdjustGradeBtn").SetListener(_ => Alliance.SetGrade(
            ((int)s_posts.First(post => post.Tab == Posts.currentTab?.gameObject.Name).Post)
            .ToString(),
            viewData!.GetString("playerCfg.uid"), WhileOpen(_ =>
            {
                CloseUI();
                // The pop-up of his castle still names his old post.
                UIMgr.instance.CloseUI("PlayerCastleUI");
            })));
    }

    public override void OnShow(XEvent e)
    {
        // A status that is not among the posts to give falls back to the first entry, MEMBER, for
        // both the tab and the label.
        var present = s_posts.FirstOrDefault(post => (int)post.Post == e.ps.GetInt("playerCfg.status"), s_posts[0]);
        Posts.SetTab(present.Tab, false);
        xLabel("PlayerGrade").SetText(Localization.Get("Maincity_1_19", Markup.Escape(e.ps.GetString("playerCfg.name")),
            ZemUnionController.GetUnionGradeTitleName((int)present.Post)));
    }
}
