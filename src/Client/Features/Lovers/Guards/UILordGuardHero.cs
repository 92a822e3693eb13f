/*
 * Looks up the unlocked hero whose id equals Lord.head and fills the window with his head, a text
 * naming the lover handed to Show, and the guard bonus, anew at each OnShow.
 */
namespace Crownmere;

/// <summary>The first lover's guard is the lord himself: the hero whose face he wears, and what that hero gains.</summary>
public sealed class UILordGuardHero : XUI
{
    public UILordGuardHero() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string loverName) => UIMgr.instance.ShowUI("LordGuardHeroUI", JsonTree.Create("loverName", loverName));

    public override void OnStart() => xButton("btnOK").SetListener(static _ => UILordHeroChange.Show());

    public override void OnShow(XEvent e) => UpdateUI();

    public void UpdateUI()
    {
        // Null when no unlocked hero has that id: the head is skipped then, but the text and
        // GuardBonus still follow.
        var hero = Heroes.SortUnLockHero().Find(static hero => hero.GetString("id") == Lord.head);
        if (hero is not null)
        {
            var head = xWidget<XHeroHead>("LordHead");
            head.SetHead(hero, true, false, "", false, false, false);
            head.LordState?.gameObject.SetActive(true);
            head.LordState.SetSpriteName("image_shouhu");
        }
        xLabel("Des").SetText(Localization.Get("msg_change_refuse2", viewData!.GetString("loverName")));
        GuardBonus.Show(this, hero);
    }
}
