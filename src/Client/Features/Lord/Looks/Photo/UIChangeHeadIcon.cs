/*
 * Takes a picture through three steps: PhotoMgr gives a texture, UIChangePhoto cuts it and hands
 * the square to GetNewHead, and Upload encodes and sends it. The steps share m_tex, where null
 * means that there is nothing to send; Refresh sets the buttons from it and from Lord.lordHeadVer.
 * Sending and taking away both end in Keep, which stores the answered p_head and closes the
 * window.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>The lord's own photo: chosen from his pictures, cut to a square and sent, or taken away again.</summary>
public sealed class UIChangeHeadIcon : XUI
{
    /// <summary>The square that waits to be sent.</summary>
    SKImage? m_tex;

    public UIChangeHeadIcon() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    PictureBox headImg => xWidget<PictureBox>("headImg");

    public static void Show() => UIMgr.instance.ShowUI("ChangeHeadIconUI");

    public override void OnStart()
    {
        foreach (var choose in (ReadOnlySpan<string>)["frame", "galleryBtn"])
            xButton(choose).SetListener(_ => PhotoMgr.OpenGallery(picture =>
            {
                // The gallery may answer long after the tap, so a picture that comes when the
                // window is gone or hidden is dropped.
                if (this.IsAlive() && IsActive())
                    UIChangePhoto.Show(picture, GetNewHead);
            }));
        xButton("tipsBtn").SetListener(static _ => UITip.ShowTextTip(Localization.Get("avator_notice"))); // sic
        xButton("okBtn").SetListener(_ => Upload());
        xButton("cancelBtn").SetListener(_ =>
        {
            if (Lord.lordHeadVer < 1)
                UIMgr.instance.ShowMessage("photo_none");
            else
                GlobalManager.main_actor.GetZemPropController().CancelHeadIcon(Keep);
        });
    }

    public override void OnShow(XEvent e)
    {
        m_tex = null;
        headImg.Texture = null;
        Refresh();
        if (Lord.lordHeadVer >= 1)
            StartRoutine(ZemPropController.GetPlayerHead(Lord.uidk, $"{Lord.lordHeadVer}", photo =>
            {
                // The stored photo can arrive after the player has cut a new one. The new square
                // wins, or the preview would show one picture while okBtn sends another.
                if (m_tex is not null || photo is null)
                    return;
                headImg.Texture = photo;
                Refresh();
            }));
    }

    protected override void Refresh()
    {
        xSubObject("empty").SetActive(headImg.Texture is null);
        xSubObject("okBtn").SetPossible(m_tex is not null);
        xSubObject("cancelBtn").SetPossible(Lord.lordHeadVer >= 1);
    }

    void GetNewHead(SKImage tex)
    {
        m_tex = tex;
        headImg.Texture = Texture.Of("photo", tex);
        Refresh();
    }

    void Upload()
    {
        const int Quality = 90;
        if (m_tex is null)
        {
            UIMgr.instance.ShowMessage("photo_choose_first");
            return;
        }
        using var data = m_tex.Encode(SKEncodedImageFormat.Jpeg, Quality);
        GlobalManager.main_actor.GetZemPropController().UploadHeadIcon(data.ToArray(), Keep);
    }

    void Keep(JsonTree info)
    {
        // Stored before the check below, so the new value counts even if the window was closed
        // meanwhile.
        Player.UpdatePropertySet(new() { ["lord.p_head"] = info.GetInt("p_head") });
        if (this.IsAlive() && IsActive())
            CloseUI();
    }
}
