namespace Crownmere;

/// <summary>
/// Gems. They lie in the bag like other items until they are set into the sockets of the lord's equipment, and four of a level make
/// one of the next. This class asks the server for that and books in the player's data what it has done.
/// </summary>
public sealed partial class GemController : XActorBehaviour
{
    public const int GEM_MAX_LV = GemRules.HighestLevel, GEM_MAX_POS = GemRules.Sockets;

    public override void OnStart()
    {
        foreach (var path in (ReadOnlySpan<string>)["bagView.item_list", "lord.equip_on"])
            Player.SetPropertyChangeEventListenerNextFrameOnce(path, nameof(CheckLordGemRed), this, CheckLordGemRed);
        PlayerEvents.SetEventListener("ui_guide_point.RedPointOpenState", this, CheckLordGemRed);
    }

    /// <summary>Makes gems of the next level.</summary>
    /// <param name="num">How many are used up.</param>
    public void GemCompose(int num, string gemId, UIEventCallback? cb, bool show_message)
    {
        var held = Bag.GetItemCount(gemId);
        if (held < GemRules.Ratio || num > held)
        {
            if (show_message)
                UIMgr.instance.ShowMessage("Maincity_135");
            return;
        }
        Ask("GemAction.gemCompose", JsonTree.Create("gemBefNum", num, "gemBef", gemId), info =>
        {
            Bag.RemoveItemData(gemId, num);
            Receive(info.GetSubJsonTree("gemAft"), show_message);
            cb?.Invoke(info);
        });
    }

    /// <summary>
    /// Makes gems of any higher level. The caller puts them into the bag with <see cref="Receive"/>.
    /// </summary>
    public void GemCompose(string gemBef, int gemAftLv, int gemAftNum, int gemPreLv, UIEventCallback? cb) =>
        Ask("GemAction.gemCompose", JsonTree.Create("gemBef", gemBef, "gemAftLv", gemAftLv, "gemAftNum", gemAftNum), info =>
        {
            Bag.RemoveItemData(gemBef, gemAftNum * GemRules.Price(gemAftLv - gemPreLv));
            cb?.Invoke(info);
        });

    /// <param name="type"><see cref="GemRules.SetIn"/> or <see cref="GemRules.TakeOut"/>, as a text.</param>
    /// <param name="position">The socket; empty for the first free one.</param>
    public void GemSet(string type, string position, string gem, string equip_idu, UIEventCallback? cb, bool show_message)
    {
        var isSet = type == $"{GemRules.SetIn}";
        if (isSet && position == "")
            position = $"{AutoSeleceGemSetPostion(equip_idu)}";
        if (position == "0")
        {
            if (show_message)
                UIMgr.instance.ShowMessage("word_slotFull");
            return;
        }
        var request = JsonTree.Create("type", type, "position", position, "gem", gem, "equip_idu", equip_idu);
        Ask("GemAction.gemSet", request, info =>
        {
            if (isSet)
                GemInsetData(position, gem, equip_idu);
            else
                GemTakeOffData(position, gem, equip_idu);
            Bag.SetItemData(gem, Bag.GetItemCount(gem) + (isSet ? -1 : 1));
            if (show_message)
                UIMgr.instance.ShowMessage(isSet ? "GEM_tips2" : "GEM_tips3");
            if (Gear.GetEquipOnPosition(equip_idu) != -1)
                Guide.SetHandleState("lord.quickEquip", true);
            cb?.Invoke(info);
        });
    }

    /// <summary>Takes all gems out of a piece.</summary>
    /// <param name="gems">Those that are in it.</param>
    public void EquipRemoveAllGem(string equip_idu, List<string> gems, UIEventCallback? cb) =>
        Ask("GemAction.gemSet", JsonTree.Create("type", GemRules.TakeOut, "gem", "", "equip_idu", equip_idu), info =>
        {
            Player.UpdatePropertySet(new() { [Place(equip_idu)] = new JsonTree() });
            foreach (var gem in gems)
                Bag.AddItemData(gem, 1);
            cb?.Invoke(info);
        });

    /// <param name="item">Boxes and how many of each.</param>
    public static void BuyGemBox(JsonTree item, UIEventCallback? cb) => Ask("ShopAction.buy", JsonTree.Create("item", item), cb);

    /// <summary>The first open and empty socket of a piece; 0 when there is none.</summary>
    public static int AutoSeleceGemSetPostion(string equip_idu) // sic
    {
        var piece = Gear.GetEquipByIdu(equip_idu);
        return piece.IsEmpty() ? 0 : Enumerable.Range(1, GEM_MAX_POS).FirstOrDefault(socket =>
            piece.GemData.GetString($"{socket}") == "" && EquipController.CheckEquipGemIsUnlock(piece, socket));
    }

    /// <summary>The higher gems that all held ones of a kind could make one of, the highest first.</summary>
    public static List<string> GetCurGemCanCompliseHighGem(string cur_gem_id) // sic
    {
        if (Row(cur_gem_id) is null)
        {
            GlobalManager.LogError("error GetCurGemCanCompliseHighGem " + cur_gem_id);
            return [];
        }
        var (level, held) = (GetLvById(cur_gem_id), Bag.GetItemCount(cur_gem_id));
        return [.. Enumerable.Range(level + 1, GEM_MAX_LV - level).Reverse()
            .Where(higher => held >= GemRules.Price(higher - level)).Select(higher => GemRules.AtLevel(cur_gem_id, higher))];
    }

    public void GemInsetData(string position, string gemID, string equipIdu) =>
        Player.UpdatePropertySet(new() { [$"{Place(equipIdu)}.{position}"] = gemID });

    public void GemTakeOffData(string position, string gemID, string equipIdu) =>
        Player.UpdatePropertySet(new() { [$"{Place(equipIdu)}.{position}"] = null });

    /// <summary>Puts new gems into the bag.</summary>
    internal static void Receive(JsonTree? gems, bool show)
    {
        foreach (var gem in gems?.GetKeys() ?? [])
            Bag.AddItemData(gem, gems!.GetInt(gem));
        if (show)
            UITaskReward.ShowGetRewardsFlowToTopLeft(gems);
    }

    static string Place(string idu) =>
        (Gear.GetEquipOnPosition(idu) is not -1 and var worn ? $"lord.equip_on.{worn}" : $"lord.equip_bag.{idu}") + ".gem";

    /// <summary>Red dots for gems that can become better, and for worn pieces that could have more of them.</summary>
    void CheckLordGemRed(XEvent e)
    {
        var hasForge = City.CheckBuilding(EnumBuildName.Blacksmith);
        var held = hasForge && Features.CheckFeatureIsUnlock("GEM") && Guide.GetGemRedOpenState() ? Held() : [];
        Guide.SetHandleState("lord.gem.synthetic", held.Exists(CanCompose));
        // What isn't worn any more has no dot.
        Guide.CleanHandleState("lord.gem.inlay");
        if (!hasForge || !Features.CheckFeatureIsUnlock(EnumBuildName.Blacksmith))
            return;
        foreach (var piece in Gear.GetLordEquipOn(ELordEquipType.ALL))
            Guide.SetHandleState($"lord.gem.inlay.{piece.Idu}", CheckEquipInlayRed(held.Count > 0, piece));
    }

    static bool CheckEquipInlayRed(bool haveGem, LordEquipData equip) =>
        haveGem && Enumerable.Range(1, GemRules.ByQuality).Any(socket =>
            equip.GemData.GetString($"{socket}") == "" && EquipController.CheckEquipGemIsUnlock(socket, equip.Quality));
}

public static partial class Game
{
    public static GemController Gems => GlobalManager.main_actor.GetComponent<GemController>()!;
}
