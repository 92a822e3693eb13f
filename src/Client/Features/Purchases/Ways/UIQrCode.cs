/*
 * Shows a payment page as a QR code beside its pack, with a button that opens the same page in
 * this device's browser. Paint also serves UIModesOfPayment, which draws its code without this
 * window.
 */
namespace Crownmere;

/// <summary>Shows the address of a payment as a code, which another device can read.</summary>
public sealed class UIQrCode : XUI
{
    public UIQrCode() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string Page => viewData!.GetString("cells");

    public static void Show(string page, JsonTree order) =>
        UIMgr.instance.ShowUI("QrCodeUI", JsonTree.Create("cells", page, "recharge_id", order.GetString("recharge_id")));

    public override void OnStart()
    {
        xButton("Open").SetListener(_ =>
        {
            GlobalManager.browser_paying = true;
            WebPages.Open(Page);
            CloseUI();
        });
    }

    public override void OnShow(XEvent e)
    {
        xWidget<PackOffer>("pack").Show(e.ps.GetString("recharge_id"));
        xWidget<PictureBox>("code").Texture = Paint(Page);
    }

    /// <summary>A text as a code.</summary>
    internal static Texture Paint(string text)
    {
        // Level L corrects the fewest errors and so needs the fewest modules for a long address.
        // The code is disposed of on return, after the texture was made from its matrix.
        using var code = QRCoder.QRCodeGenerator.GenerateQrCode(text, QRCoder.QRCodeGenerator.ECCLevel.L);
        return XUtil.CreateQrCodeTexture(code.ModuleMatrix, false, 10);
    }
}
