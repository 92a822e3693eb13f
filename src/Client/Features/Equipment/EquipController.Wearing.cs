/*
 * Puts equipment on, takes it off and dismantles it, for the ordinary and the ancient set alike.
 * SetLordEquip, OffLordEquip and their ancient twins only choose the Outfit; Wear, TakeOff and
 * Decompose do the work with it. A change is requested first, and the player's data is altered in
 * the reply, after which Tell refreshes the lord's buffs and shows the difference. Dismantling
 * ends in _EquipDecompose, which removes the piece from the bag's record, so a worn piece has to
 * go through TakeOff before it.
 */
namespace Crownmere;

/// <remarks>Putting equipment on, taking it off, and taking it apart in the forge.</remarks>
public sealed partial class EquipController
{
    const float TipSeconds = 2;

    /// <summary>Whether a piece may be worn; not while the smith works on it.</summary>
    /// <param name="msgKey">Why not.</param>
    public bool CheckEquipCanSet(string equip_idu, out string msgKey)
    {
        // The forging data counts only when the smith has work, so that is tested before the ids
        // are compared.
        var canSet = !GetBuildForgingData(out var made) || made.Idu != equip_idu;
        msgKey = canSet ? "" : "msg_Forging_cant_wear";
        return canSet;
    }

    public bool CheckEquipCanSet(LordEquipData equip) => CheckEquipCanSet(equip.Idu ?? "", out _);

    public void SetLordEquip(string equip_idu, UIEventCallback? cb, bool show_message) => Wear(s_general, equip_idu, cb, show_message);

    public void SetLordAncientEquip(string equip_idu, UIEventCallback? cb, bool show_message) =>
        Wear(s_ancient, equip_idu, cb, show_message);

    public void OffLordEquip(int position, string eq_idu, UIEventCallback? cb) => TakeOff(s_general, position, eq_idu, cb);

    public void OffLordAncientEquip(int position, string eq_idu, UIEventCallback? cb) => TakeOff(s_ancient, position, eq_idu, cb);

    /// <summary>Takes a piece apart. One that is strengthened can hand its strength on first, and a strong one must.</summary>
    /// <param name="pos">Where it is worn; -1 when it lies in the bag.</param>
    public void EquipDecompose(int pos, string idu, UIEventCallback? cb, LordEquipData equipData, bool show_message)
    {
        // Comes before any question, so that nobody is asked about a step the forge can't take.
        if (!CanDecompose(show_message))
            return;
        // Silent calls and pieces at level 0 skip the offer to hand strength on. With messages on,
        // a plain question still follows, as show_message becomes Decompose's ask.
        if (!show_message || equipData.eq_lv == 0)
        {
            Decompose(s_general, pos, idu, cb, show_message);
            return;
        }
        // From this level on, the box gets no callback for dismantling, only the one that opens
        // the screen for changing levels. With a limit of 10, level 9 could still be dismantled
        // here and level 10 could not.
        var isStrong = equipData.eq_lv >= ConfigManager.rules.GetInt("eq_resolve");
        UIEquipDecomposeMessageBox.Show(Localization.Get("Forging_disassemble_tips1"),
            Localization.Get(isStrong ? "destroyYourEqiDesc2" : "destroyYourEqiDesc1", equipData.eq_lv),
            _ => UILordEquipOperation.Show(LordEquipViewType.ChangeLv, equipData),
            isStrong ? null : _ => Decompose(s_general, pos, idu, cb, false), isStrong);
    }

    public void AncientEquipDecompose(int pos, string idu, UIEventCallback? cb, bool show_message)
    {
        if (CanDecompose(show_message))
            Decompose(s_ancient, pos, idu, cb, show_message);
    }

    /// <summary>Takes a piece of the bag apart at once.</summary>
    /// <param name="back">Runs when the smith has refused it.</param>
    public void _EquipDecompose(string idu, UIEventCallback? cb, Action? back = null) =>
        Ask("ItemAction.equipDecompose", JsonTree.Create("equip_idu", idu), info =>
        {
            // The yield is taken from the reply before the piece leaves the bag's record and the
            // caller hears of it.
            ZemItemController.FlowAddItem(info.GetSubJsonTreeList("syncItem"));
            RemoveEquipFromEquipBagData(idu);
            cb?.Invoke(info);
        }, back);

    void Wear(Outfit outfit, string idu, UIEventCallback? cb, bool show_message)
    {
        if (!CheckEquipCanSet(idu, out var refusal))
        {
            if (show_message)
                UIMgr.instance.ShowMessage(refusal);
            return;
        }
        Ask("LordAction.setLordEquip", JsonTree.Create("equip_idu", idu), info =>
        {
            // Looked up when the reply comes, as the bag may have changed since the request. If
            // the piece has no data there, nothing is altered and cb doesn't run.
            var piece = GetEquipByIduInBag(idu);
            if (piece.EquipJt is not { } values)
                return;
            // Read before PutOn, since the place holds the new piece afterwards and Tell needs the
            // old one to compare. For a bare place this is an empty piece, whose EquipJt is null.
            var before = GetEquipInContent((ELordEquipType)piece.Site, outfit.Worn).FirstOrDefault();
            PutOn(outfit, piece.Site, idu, before, values);
            RemoveEquipFromEquipBagData(idu);
            Tell(outfit, info, before.EquipJt, values);
            cb?.Invoke(info);
        });
    }

    /// <summary>
    /// The request names only the place and the set; idu serves to file the piece in the bag
    /// afterwards.
    /// </summary>
    void TakeOff(Outfit outfit, int position, string idu, UIEventCallback? cb) =>
        Ask("LordAction.offLordEquip", JsonTree.Create("position", position, "eq_type", outfit.Wire), info =>
        {
            var place = $"lord.{outfit.Worn}.{position}";
            // Fetched before the place is cleared, because the same values go into the bag and
            // into the comparison. Position 3 of the ordinary set, for example, is
            // "lord.equip_on.3".
            var piece = Player.GetSubJsonTree(place);
            Player.UpdatePropertySet(new() { [place] = null });
            SetEquipToEquipBagData(idu, piece);
            Tell(outfit, info, piece, null);
            cb?.Invoke(info);
        });

    /// <summary>Takes over what a change of clothes has done to the lord, and shows it.</summary>
    void Tell(Outfit outfit, JsonTree info, JsonTree? before, JsonTree? now)
    {
        var data = gameObject.GetZemPropController();
        data.UpdateBuffInfo(info.GetSubJsonTree("buff_info"));
        data.UpdateLordBuff(info.GetSubJsonTree("lord_buff"));
        if (outfit == s_general)
            Guide.SetHandleState("lord.quickEquip", true);
        UIFlowList.FlowTipList(Bag.GetCompareLordEquipPropStrList(before, now), time: TipSeconds);
        // A sword value of 0 in the reply leaves the lord's present one as it is.
        if (info.GetInt64("lord_sword") is not 0 and var sword)
            Lord.SetLordSword(sword);
    }

    static bool CanDecompose(bool show_message)
    {
        // The locked feature is tested first, then the missing building, so the first obstacle
        // gives the message.
        var refusal = !Features.CheckFeatureIsUnlock(EnumBuildName.Blacksmith) ? Features.GetUnlockTip(EnumBuildName.Blacksmith)
            : City.GetBuildIduById(EnumBuildName.Blacksmith) == "" ? Localization.Get("msg_forging_tips1") : "";
        if (refusal != "" && show_message)
            UIMgr.instance.ShowMessage(refusal);
        return refusal == "";
    }

    /// <summary>
    /// With ask set, this only opens a question and calls itself again without it on consent. A
    /// worn piece is taken off first and dismantled in the callback, when it already lies in the
    /// bag; if the smith refuses, Wear puts it on again without a message.
    /// </summary>
    void Decompose(Outfit outfit, int pos, string idu, UIEventCallback? cb, bool ask)
    {
        if (ask)
            UIMgr.instance.ShowOKCancelMessageBox(pos < 0 ? "Forging_disassemble_tips1" : "Forging_disassemble_tips2",
                () => Decompose(outfit, pos, idu, cb, false));
        else if (pos < 0)
            _EquipDecompose(idu, cb);
        else
            TakeOff(outfit, pos, idu, _ => _EquipDecompose(idu, cb, () => Wear(outfit, idu, null, false)));
    }
}
