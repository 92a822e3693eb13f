namespace Crownmere;

/// <remarks>Making better pieces out of those that the lord has: what it takes, the request, and the red dots that tell of it.</remarks>
public sealed partial class EquipController
{
    /// <summary>How the smith is paid: his time with gold, or all at once with diamonds.</summary>
    public const int WithGold = 1, WithDiamonds = 2;

    const string StillBusy = "msg_code_301";
    const int Qualities = 6, LeastConditions = 4;

    /// <summary>Whether the smith could begin now.</summary>
    /// <param name="msg">Why not.</param>
    /// <param name="type"><see cref="WithGold"/> or <see cref="WithDiamonds"/>.</param>
    /// <param name="is_upgrade">The piece becomes the next of its line; otherwise it is made anew.</param>
    /// <param name="is_checkRed">Whether there is an idle forge doesn't matter.</param>
    public bool CheckEquipCanUpgrade(string equip_id, out string msg, int type, bool is_upgrade, bool is_checkRed)
    {
        msg = equip_id == "" ? "" : WhyNot(equip_id, type, is_upgrade, is_checkRed);
        return equip_id != "" && msg == "";
    }

    public bool CheckEquipAdvanceRed(string equipId) => CheckEquipCanUpgrade(equipId, out _, WithGold, true, true);

    /// <summary>What a kind is made of or, for an upgrade, the next of its line.</summary>
    public static JsonTree? GetEquipAdvanceCfg(string equip_id, bool is_upgrade) =>
        AdvanceRow(is_upgrade ? AdvanceRow(equip_id)?.GetString("advance_eq_id") ?? "" : equip_id);

    /// <summary>Whether the lord has each of four materials and then the piece before: 1 no, 2 yes, 0 not needed.</summary>
    public static List<int> GetConditionState(string equip_id)
    {
        if (AdvanceRow(equip_id) is not { } row)
            return [];
        var state = row.GetTree("need_item")
            .Select(static need => Bag.GetItemCount64(need.Key) < Convert.ToInt64(need.Value) ? 1 : 2).ToList();
        while (state.Count < LeastConditions)
            state.Add(0);
        if (row.GetString("pre_eq_id") is { Length: > 0 } before)
            state.Add(Gear.HasEquip(before) ? 2 : 1);
        return state;
    }

    public void EquipUpgrade(int type, string id, UIEventCallback? cb, EquipTypeEnum equip_type, bool show_message) =>
        EquipUpgradeByIdu(type, id, GetEquipIdu(id), cb, equip_type, show_message);

    /// <summary>
    /// Lets the smith make the next of its line out of a piece. A worn one is taken off first, and put on again when he doesn't keep it.
    /// </summary>
    public void EquipUpgradeByIdu(int type, string id, string? idu, UIEventCallback? cb, EquipTypeEnum equip_type, bool show_message)
    {
        if (!CheckEquipCanUpgrade(id, out var refusal, type, true, false))
        {
            if (show_message)
                UIMgr.instance.ShowMessage(refusal);
            return;
        }
        var outfit = equip_type == EquipTypeEnum.Ancient ? s_ancient : s_general;
        var place = Position(outfit, idu);
        if (place < 0)
        {
            __EquipUpgradeByIdu(type, id, idu, cb, show_message);
            return;
        }
        var begin = Agreement.AfterQuestion(
            () => __EquipUpgradeByIdu(type, id, idu, cb, show_message, () => Wear(outfit, idu!, null, false)));
        UIMgr.instance.ShowOKCancelMessageBox("Forging_takeOff_tips1", () => TakeOff(outfit, place, idu!, _ => begin()));
    }

    /// <param name="back">Runs when the smith doesn't keep the piece: it is done at once, or he was refused.</param>
    public void __EquipUpgradeByIdu(int type, string id, string? idu, UIEventCallback? cb, bool show_message, Action? back = null)
    {
        if (string.IsNullOrEmpty(idu))
            GlobalManager.LogException(new ArgumentException("idu == null"));
        else
            Ask("ItemAction.equipUpgrade", JsonTree.Create("type", type, "equip_idu", idu), (error, info) =>
            {
                if (IsRefused(error, info))
                {
                    back?.Invoke();
                    return;
                }
                if (type == WithDiamonds && show_message)
                    UIMgr.instance.ShowMessage("word_elevationS");
                SetEquipForgeDataToBuild(NextOfLine, idu, id, info.GetInt("end_time"));
                if (info.GetInt("end_time") <= Now)
                    back?.Invoke();
                cb?.Invoke(info);
            });
    }

    public void CheckEquipCanAdvance() => CheckForge(s_general, false);

    public void CheckAncientEquipCanAdvance() => CheckForge(s_ancient, true);

    public void CheckAllEquipCanAdvance()
    {
        CheckEquipCanAdvance();
        CheckAncientEquipCanAdvance();
    }

    string WhyNot(string id, int type, bool is_upgrade, bool is_checkRed)
    {
        if (!is_checkRed && City.GetBuildIduById(EnumBuildName.Blacksmith) == "")
            return "msg_forging_tips1";
        if (!is_checkRed && GetBuildForgingData(out _))
            return "msg_Forging_Queue_Full";
        var next = AdvanceRow(id)?.GetString("advance_eq_id") ?? "";
        if (is_upgrade && next != "" && CheckCanEquipForging(next) is > 0 and var better)
            return "msg_Inadequate_Equ_" + better;
        if (is_upgrade && !HasEquip(id))
            return "msg_Inadequate_Equ";
        if (!is_upgrade && CheckCanEquipForging(id) > 0)
            return "msg_Inadequate_Equ_lv1";
        if (GetEquipAdvanceCfg(id, is_upgrade) is not { } row)
            return "Next Config Not Found Id:" + id;
        if (Lord.lordLv < row.GetInt("lord_lv"))
            return "msg_code_102";
        if (!Bag.HasAll(row.GetTree("need_item")))
            return "notice_material_short";
        return type == WithGold && Lord.GetRes("G") < row.GetInt64("consume_g.G") ? "msg_code_3" : "";
    }

    /// <summary>Lights what the smith could do for one set: by piece, and by place, quality and line.</summary>
    void CheckForge(Outfit outfit, bool isAncient)
    {
        if (!Features.CheckFeatureIsUnlock(EnumBuildName.Blacksmith) || City.GetBuildIduById(EnumBuildName.Blacksmith) == "")
            return;
        var isBusy = GetBuildForgingData(out _);
        var (kinds, lit) = (new HashSet<int>(), new HashSet<(int Kind, int Place, int Quality)>());
        Mark($"{outfit.Node}.can_advance.idu", Pieces(outfit.Worn));
        Mark($"{outfit.Forge}can_advance.idu", Pieces(Stored).Where(piece => CheckIsAncientEq(piece.Id) == isAncient));
        foreach (var made in GetAllLordEquipInCfg().Values
            .Where(static made => made.Quality == 1 && KindRow(made.EquipKind).GetInt("show") != 0))
        {
            kinds.Add((int)made.EquipKind);
            if (!isBusy && CheckEquipCanUpgrade(made.Id, out _, WithGold, false, true))
                lit.Add(((int)made.EquipKind, made.Site, 0));
        }
        for (var place = 1; place <= GearRules.Places; place++)
        {
            foreach (var kind in kinds)
                Light($"kt.{kind}", $"ktq.{kind}", place, quality => lit.Contains((kind, place, quality)));
            Light("t", "tq", place, quality => lit.Any(one => one.Place == place && one.Quality == quality));
            Guide.SetHandleState($"{outfit.Forge}can_advance.site.{place}", lit.Any(one => one.Place == place && one.Quality > 0));
        }

        void Mark(string family, IEnumerable<LordEquipData> pieces)
        {
            var ready = new HashSet<string>();
            foreach (var piece in pieces)
            {
                kinds.Add((int)piece.EquipKind);
                if (isBusy || !CheckEquipAdvanceRed(piece.Id))
                    continue;
                ready.Add(piece.Idu!);
                lit.Add(((int)piece.EquipKind, piece.Site, piece.Quality));
            }
            // A piece that was put on or taken off leaves no dot where it was.
            Guide.SetHandleStates(family, ready);
        }

        void Light(string made, string advanced, int place, Func<int, bool> isLit)
        {
            Guide.SetHandleState($"{outfit.Forge}can_forge.{made}.{place}", isLit(0));
            for (var quality = 1; quality <= Qualities; quality++)
                Guide.SetHandleState($"{outfit.Forge}can_advance.{advanced}.{place}.{quality}", isLit(quality));
        }
    }
}
