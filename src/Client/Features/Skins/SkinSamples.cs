/*
 * Opens the screens for skins with fixed skins and levels, each under a name that may add a
 * variant after the screen's own. Where a screen is to follow the player's skins, it is opened
 * from the answer of Skins.SkinView.
 */
namespace Crownmere;

/// <summary>Skins and frames, as a lord late in the game has them.</summary>
sealed class SkinSamples : ISamples
{
    /// <summary>
    /// Builds a new dictionary at each reading; nothing opens until an action is called.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["MarchSkinUI"] = static () => UIMarchSkin.Show(enItemType.CastleSkin, "3"),
        ["MarchSkinUI army"] = static () => UIMarchSkin.Show(enItemType.MarchSkin, "2"),
        ["MarchSkinUI signature"] = static () => UIMarchSkin.Show(enItemType.SignSkin, "4"),
        ["MarchSkinUI frames"] = static () => UIMarchSkin.Show(enItemType.LORD_HEAD_FRAME, "15"),
        ["MarchFragmentUI"] = static () => UIMarchFragment.Show(enItemType.CastleSkin, "4"),
        ["MarchSkinTransmogrificationUI"] = static () => Skins.SkinView(enItemType.CastleSkin, static _ =>
            UIMarchSkinTransmogrification.Show(enItemType.CastleSkin, null)),
        ["SkinPaymentUI"] = static () => UISkinPayment.Show("20202"),
        ["SkinPaymentUI army"] = static () => UISkinPayment.Show("20203"),
        ["SkinPaymentUI signature"] = static () => UISkinPayment.Show("20205"),
        ["SkinUpgrageUI"] = static () => Skins.SkinView(enItemType.MarchSkin, static _ =>
            UISkinUpgrage.Show(2, enItemType.MarchSkin, 1, 5, null)),
        ["SkinUpgrageUI best"] = static () => UISkinUpgrage.Show(5, enItemType.CastleSkin, 1, 5, null),
        ["MarchSkinBuffDetailUI"] = static () =>
        {
            // Unfold needs the component of the opened screen, so it waits in the callback.
            UIMarchSkinBuffDetail.Show();
            Samples.Then("MarchSkinBuffDetailUI", static screen => Unfold(screen.GetComponent<UIMarchSkinBuffDetail>()!));
        },
        ["MarchSkinFilterUI"] = static () =>
        {
            var (boosts, times) = (new List<string>(), new List<SkinTimeFx>());
            MarchSkinController.SetBoostsFxList(enItemType.CastleSkin, boosts);
            MarchSkinController.SetTimeFxList(times);
            // Leaves out the first boost, so the list must hold at least one.
            UIMarchSkinFilter.Show(enItemType.CastleSkin, boosts[1..], times, static (_, _) => { });
        },
    };

    static void Unfold(UIMarchSkinBuffDetail screen)
    {
        // SetOpenState ignores a group that is unfolded already, so running this twice neither
        // folds it nor asks for its data again.
        foreach (var kind in (ReadOnlySpan<enItemType>)[enItemType.CastleSkin, enItemType.MarchSkin, enItemType.LORD_HEAD_FRAME])
            screen.SetOpenState(kind, true);
    }
}
