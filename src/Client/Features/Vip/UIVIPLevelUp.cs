/*
 * Carries the old and the new level from the caller to OnShow in a small tree. Show opens the
 * screen at once, while ShowInQueue, which VIPController calls on a change of level, leaves the
 * moment to the queue.
 */
namespace Crownmere;

/// <summary>Announces a new VIP level. A tap anywhere closes it.</summary>
public sealed class UIVIPLevelUp : XUI
{
    public UIVIPLevelUp() => (m_modal, m_clickThrough) = (MODAL_TYPE.MODAL_WITH_DARK, true);

    public static void Show(int preVipLv, int curVipLv) => UIMgr.instance.ShowUI("VIPLevelUpUI", Levels(preVipLv, curVipLv));

    /// <summary>Waits for its turn among the pop-ups.</summary>
    public static void ShowInQueue(int preVipLv, int curVipLv) =>
        UIShowQueueMgr.instance!.ShowEach("VIPLevelUpUI", Levels(preVipLv, curVipLv));

    public override void OnShow(XEvent e)
    {
        xWidget<Sprite>("Lv1").SetLangSprite("image_dengji_LV");
        xWidget<Sprite>("Lv2").SetLangSprite("image_dengji_LV");
        xLabel("PreVIP").SetInt(e.ps.GetInt("lastLevel"));
        xLabel("CurrentVIP").SetInt(e.ps.GetInt("curLevel"));
        xLabel("CurrentVIPLevel").SetInt(e.ps.GetInt("curLevel"));
    }

    public override void OnClickScreen() => CloseUI();

    /// <summary>
    /// OnShow reads these two keys by name, so a key renamed here must be renamed there.
    /// </summary>
    static JsonTree Levels(int last, int current) => JsonTree.Create("lastLevel", last, "curLevel", current);
}
