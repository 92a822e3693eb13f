/*
 * Ties buttons to small effects: stamping, sliding and pulsing act on the same seal, and Burst
 * throws coins. A touch gesture on the picture scales it. OnStart sets all of this up, and nothing
 * runs on each frame.
 */
namespace Crownmere;

/// <summary>Small motions at work.</summary>
public sealed class UIGalleryMotion : XUI
{
    const int Coins = 8;

    GameObject m_seal = null!;

    public override void OnStart()
    {
        m_seal = xSubObject("seal");
        xWidget<XMove>("arrow").Open();
        xWidget<XSpriteTexture>("march").SetTextureBySpriteName("icon_ChevronDoubleRight@Blood");
        xButton("stamp").SetListener(_ => UIMgr.StampEffect(m_seal));
        xButton("slide").SetListener(_ => UIMgr.SlideOutEffect(m_seal, UIMgr.UISlideType.LEFT_TO_RIGHT));
        xButton("pulse").SetListener(_ => UIMgr.ShowUIWidgetScaleAnimation(m_seal, 1.3f, 0.4f));
        xButton("burst").SetListener(_ => Burst());
        var picture = xSubObject("picture");
        // The gesture reports one number, which is used for all axes, so the picture keeps its
        // proportions.
        xWidget<XTouchScale>("picture").SetCb(new(this, ps => picture.LocalScale = new(ps.GetFloat("scale"))));
    }

    /// <summary>Throws coins out of the chest, which are gone when they have landed.</summary>
    void Burst()
    {
        var from = xSubObject("coins");
        var coins = Enumerable.Range(0, Coins).Select(_ => Layouts.Find(uiName)!.Templates["coin"].Build(from)).ToList();
        // The callback discards everything below "coins", so that object must hold nothing but the
        // thrown coins.
        HudMgr.BatchThrow(coins, 60, 0.14f, Coins, 0.7f, from.DiscardChildren);
    }
}
