/*
 * Shows models, masked pictures and a screen mask with a hole. OnStart loads two textures once,
 * while OnShow fills the lists of models and masks again at each showing and leaves the hole to
 * ShowHole one frame later.
 */
namespace Crownmere;

/// <summary>Model previews and masked pictures at work.</summary>
public sealed class UIGalleryModels : XUI
{
    /// <summary>
    /// Path serves as the caption and as the model to load; Ride is handed to the previewer with
    /// it.
    /// </summary>
    static readonly (string Path, string Ride)[] s_models =
        [("captain", ""), ("captain_2", ""), ("ranger", "wolf"), ("sage", ""), ("ogre", ""), ("drake", "")];

    static readonly string[] s_masks = ["hero_circle_mask", "item_frame_mask", "sequip_mask", "fragment_mask"];

    public override void OnStart()
    {
        xWidget<AutoFillScreenTexture>("back").SetTexture(ResourceManager.LoadTexture("texture/start_land"));
        xWidget<AutoSizeTexture>("natural").Texture = ResourceManager.LoadTexture("texture/item_chest_royal");
    }

    public override void OnShow(XEvent e)
    {
        xWidget<XList>("heroes").Fill(s_models, static (card, model) =>
        {
            card.GetWidget<Label>("name").SetText(model.Path);
            card.GetWidget<XModelPreviewer>("view").PreviewModel(model.Path, 1, model.Ride);
        });
        // The same portrait goes under each mask, so the cards differ only in their outline.
        xWidget<XList>("masks").Fill(s_masks, static (card, mask) =>
        {
            var picture = card.GetWidget<XTextureWithMask>("Icon");
            picture.SetTextureBySpriteName("portrait_sylwen");
            picture.SetMaskTexture("texture/mask/" + mask);
        });
        NextFrame(_ => ShowHole());
    }

    void ShowHole()
    {
        // The point lies 120 to the left of "show" in that object's own space. The mask wants
        // world coordinates, and only X and Y of them.
        var at = xSubObject("show").ToWorld(new(-120, 0, 0));
        xWidget<XTextureWithScreenMask>("mask").SetMaskCenter(new(at.X, at.Y), 60, 40);
    }
}
