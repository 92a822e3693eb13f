/*
 * Leads on to other windows and changes nothing itself. The name and nickname buttons open
 * UIResetLordGenius with different arguments, and the photo button leads somewhere only while
 * pic_unlock isn't 0. Refresh sets that button and the guide points, and runs again on the guide
 * event that OnStart listens to.
 */
namespace Crownmere;

/// <summary>Who the lord is: leads to his new name, nickname, sex and photo.</summary>
public sealed class UIChangeLordName : XUI
{
    public UIChangeLordName() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("ChangeLordNameUI");

    public override void OnStart()
    {
        xButton("ChangeName").SetListener(static _ => UIResetLordGenius.Show("CN1", "changeName", null, 1));
        xButton("ChangeNickName").SetListener(static _ => UIResetLordGenius.Show("CN2", "changeNickName", null, 1));
        xButton("ChangeGender").SetListener(static _ => UIGenderChange.Show(-1));
        Guide.SetEventListener("lord.change_name", this, _ => Refresh());
    }

    protected override void Refresh()
    {
        xSubObject("ChangeName").SetGuidePoint(Guide.IsNeedHandle("lord.change_name.CN1"));
        xSubObject("ChangeNickName").SetGuidePoint(Guide.IsNeedHandle("lord.change_name.CN2"));
        xButton("ChangeLordHead").LeadTo(Player.GetInt("pic_unlock") != 0 ? ChangePhoto : null);
        xWidget<UIGridEx>("Info").Reposition();
    }

    void ChangePhoto()
    {
        var needed = ConfigManager.rules.GetInt("frame_vip");
        // Checked before asking, so a low level costs no request: with frame_vip at 5, level 4
        // gets the message and level 5 goes on.
        if (Lord.vip_level < needed)
            UIMgr.instance.ShowMessage(Localization.Get("VIP_unlocked_lv", needed));
        else
            Ask("LordAction.canUploadAvatar", null, WhileOpen(_ =>
            {
                CloseUI();
                UIChangeHeadIcon.Show();
            }));
    }
}
